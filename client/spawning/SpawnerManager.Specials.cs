namespace Client;

// People whom the scripts place by name. Each name belongs to whoever was asked for last.
sealed partial class SpawnerManager
{
    readonly Dictionary<string, string> awaited = [];

    /// <summary>Clears the place of a name for somebody else. False when he stands there already, or is on his way.</summary>
    internal bool Awaits(string objName, string uuid)
    {
        if (awaited.TryGetValue(objName, out string? coming) && coming == uuid)
            return false;
        if (specNpcGroup.OrNull()?.Transform.Find(objName)?.Object is { } present)
        {
            if (present.Get<NpcCombatCtrl>()?.uuid == uuid)
                return false;
            present.DestroyNow();
        }
        awaited[objName] = uuid;
        return true;
    }

    /// <summary>His model cannot be had now. The next time it is tried again.</summary>
    internal void GiveUp(string objName, string uuid)
    {
        if (awaited.GetValueOrDefault(objName) == uuid)
            awaited.Remove(objName);
    }

    /// <summary>Takes in a model, or destroys it when nobody waits for it any more.</summary>
    internal bool Place(string objName, NpcData person, SceneObject model)
    {
        if (awaited.GetValueOrDefault(objName) != person.uid || !specNpcGroup.IsAlive())
        {
            model.DestroyNow();
            return false;
        }
        awaited.Remove(objName);
        model.Name = objName;
        var place = model.Transform;
        place.SetParent(specNpcGroup.Transform, keepWorld: false);
        (place.LocalScale, place.LocalPosition, place.LocalEuler) = (person.scale, person.position, person.rotation);
        model.SetActive(true);
        return true;
    }
}
