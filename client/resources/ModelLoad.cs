namespace Client;

/// <summary>Loads a copy of a model for somebody who may be gone when it arrives.</summary>
public static class ModelLoad
{
    const string Folder = "BuildABs/Model/";

    /// <param name="name">Its name in the table of models.</param>
    public static void Start(string name, Func<bool> isWanted, Action<SceneObject> arrived, Action? missing = null, Action? ended = null) =>
        Start(Folder + name, name, isWanted, arrived, missing, ended);

    /// <param name="isWanted">Asked on arrival. If not, the copy is destroyed.</param>
    /// <param name="missing">The model cannot be had.</param>
    /// <param name="isAsync">Otherwise the copy is there when the call returns.</param>
    /// <param name="ended">Called on every way out, also when one of the others fails.</param>
    public static void Start(string bundle, string asset, Func<bool> isWanted, Action<SceneObject> arrived, Action? missing = null,
        Action? ended = null, bool isAsync = true)
    {
        var resources = LuaHelper.GetResManager()!;
        if (isAsync)
            resources.LoadPrefabAsync(bundle, asset, Receive);
        else
            resources.LoadPrefab(bundle, asset, Receive);

        void Receive(EngineObject? loaded)
        {
            try
            {
                if (loaded is not SceneObject model)
                    missing?.Invoke();
                else if (isWanted())
                    arrived(model);
                else
                    model.DestroyNow();
            }
            finally
            {
                ended?.Invoke();
            }
        }
    }
}
