namespace Client;

/// <summary>Models of people.</summary>
public sealed partial class ObjectManager
{
    /// <summary>Puts a person's model below an object.</summary>
    [LuaHidden]
    public void LoadPlayerModel(SceneObject parent, PlayerData playerData, string resName, Action<SceneObject?>? callback) =>
        SpawnerMgr.LoadPlayerModel(parent, resName, model =>
        {
            if (model != null)
                model.Transform.LocalPosition = Vector3.Zero;
            callback?.Invoke(model);
        });
}
