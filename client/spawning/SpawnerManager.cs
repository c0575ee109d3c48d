namespace Client;

/// <summary>Brings units into scenes.</summary>
[LuaBound]
public sealed partial class SpawnerManager : Manager
{
    /// <summary>Holds the people of the scene.</summary>
    public SceneObject? npcGroup { get; set; }

    /// <summary>The people of the scene by their uids.</summary>
    public Dictionary<string, NpcCombatCtrl> NpcCtrlsDict { get; } = [];

    /// <summary>Loads a unit's model below its object, out of sight. It is destroyed when the object has gone meanwhile.</summary>
    /// <param name="callback">Called once, with nothing when no model could be put there.</param>
    [LuaHidden]
    public void LoadPlayerModel(SceneObject parent, string resName, Action<SceneObject?>? callback) =>
        ResManager.LoadPrefabAsync("BuildABs/Model/" + resName, resName, loaded =>
        {
            var model = loaded as SceneObject;
            if (!parent.IsAlive())
            {
                model?.DestroyNow();
                model = null;
            }
            if (model != null)
            {
                model.Name = "Model";
                model.SetActive(true);
                model.Layer = parent.Layer;
                var place = model.Transform;
                place.SetParent(parent.Transform, keepWorld: false);
                (place.LocalEuler, place.LocalScale, place.LocalPosition) = (Vector3.Zero, Vector3.One, GameConst.preSpawnPos);
            }
            callback?.Invoke(model);
        });
}
