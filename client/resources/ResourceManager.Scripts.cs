namespace Client;

// The same loads for scripts. A function is called at most once and then released; it gets nil for an asset that its
// bundle lacks or that is of another type, and is not called when there is no bundle.
public sealed partial class ResourceManager
{
    /// <summary>Loads something of a bundle within this call if it can, else in a later frame.</summary>
    [LuaBound]
    public void LoadAsset(string head, string asset, LuaFunction? function) => Load<EngineObject>(head, asset, function, E_LoadABAssetType.Asset, false);

    /// <summary>Loads an object template within this call if it can, else in a later frame.</summary>
    [LuaBound]
    public void LoadPrefab(string head, string asset, LuaFunction? function) => Load<SceneObject>(head, asset, function, E_LoadABAssetType.Prefab, false);

    /// <summary>Loads a picture within this call if it can, else in a later frame.</summary>
    [LuaBound]
    public void LoadTexture(string head, string asset, LuaFunction? function) => Load<Texture>(head, asset, function, E_LoadABAssetType.Texture, false);

    /// <summary>Loads a material within this call if it can, else in a later frame.</summary>
    [LuaBound]
    public void LoadMaterial(string head, string asset, LuaFunction? function) => Load<Material>(head, asset, function, E_LoadABAssetType.Material, false);

    /// <summary>Loads something of a bundle while the game goes on. The function gets it, or nothing.</summary>
    [LuaBound]
    public void LoadAssetAsync(string head, string asset, LuaFunction? function) => Load<EngineObject>(head, asset, function, E_LoadABAssetType.Asset, true);

    /// <summary>Loads a sound while the game goes on.</summary>
    [LuaBound]
    public void LoadAudioAsync(string head, string asset, LuaFunction? function) => Load<SoundClip>(head, asset, function, E_LoadABAssetType.Audio, true);

    /// <summary>Loads an object template while the game goes on. The function gets it, or nothing.</summary>
    [LuaBound]
    public void LoadPrefabAsync(string head, string asset, LuaFunction? function) => Load<SceneObject>(head, asset, function, E_LoadABAssetType.Prefab, true);

    /// <summary>Loads a picture while the game goes on.</summary>
    [LuaBound]
    public void LoadTextureAsync(string head, string asset, LuaFunction? function) => Load<Texture>(head, asset, function, E_LoadABAssetType.Texture, true);

    void Load<T>(string head, string asset, LuaFunction? function, E_LoadABAssetType type, bool isAsync) where T : EngineObject
    {
        QVResMgr.Load(head, new LoadRequest(asset, type, isAsync, loaded =>
        {
            if (function?.IsValid != true)
                return;
            try
            {
                function.Call(loaded as T);
            }
            finally
            {
                function.Dispose();
            }
        }, () => function?.Dispose()));
    }
}
