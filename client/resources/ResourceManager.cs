namespace Client;

/// <summary>Loads assets for scripts and scenes.</summary>
[LuaBound]
public sealed partial class ResourceManager : Manager
{
    public Shader? LoadShader(string shaderName) => Assets.Find<Shader>(shaderName);

    /// <summary>The callback gets an object of its own, or nothing when there is no such template.</summary>
    public void LoadPrefabAsync(string head, string asset, Action<EngineObject?>? callback) =>
        App.Post(() => callback?.Invoke(Assets.Find<SceneObject>(asset)?.Copy()));
}
