namespace Client;

/// <summary>Helpers of host code that scripts do not reach.</summary>
public static partial class GameUtil
{
    const float TurnSpeed = 20;
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>The folder of the packaged bundles, ending in "/". On a phone it is an address inside the application's package.</summary>
    public static string AppContentPath => Device.Kind switch
    {
        DeviceKind.Android => $"jar:file://{Folders.Data}!/assets/{ABPathResolver.ABSaveDirName}/",
        DeviceKind.IPhone => $"{Folders.Data}/Raw/{ABPathResolver.ABSaveDirName}/",
        _ => $"{Folders.Packaged}/{ABPathResolver.ABSaveDirName}/",
    };

    public static Transform? FindChild(SceneObject? parent, string name, bool includeInactive) =>
        FindChild(parent.OrNull()?.Transform, name, includeInactive);

    /// <summary>By path, or else the first one below (or the parent itself) that has the name.</summary>
    public static Transform? FindChild(Transform? parent, string name, bool includeInactive)
    {
        if (parent.IsAlive())
            return parent.Find(name) ?? FindBelow(parent, name, includeInactive);
        LogUtil.LogWarning("GameUtil.FindChild--->The parent object cannot be null when find a child object." + name);
        return null;
    }

    static Transform? FindBelow(Transform parent, string name, bool includeInactive)
    {
        if (parent.Name == name)
            return parent;
        for (int i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.Child(i);
            if ((includeInactive || child.Object.Active) && FindBelow(child, name, includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>An object that holds others and outlives the scenes. One that has gone is found by its tag or made again.</summary>
    public static SceneObject LastingRoot(ref SceneObject? root, string tag)
    {
        if ((root = root.OrNull() ?? World.FindTag(tag)) != null)
            return root;
        root = new SceneObject(tag) { Tag = tag };
        root.KeepAcrossScenes();
        return root;
    }

    public static void DestroyAll(Dictionary<string, SceneObject> things)
    {
        foreach (var thing in things.Values.ToArray())
            thing.OrNull()?.DestroyNow();
        things.Clear();
    }

    /// <summary>Turns towards a target, never up or down.</summary>
    public static void LookAtTarget(Transform? me, Transform? target, bool smooth)
    {
        if (!me.IsAlive() || !target.IsAlive())
            return;
        var along = (target.Position - me.Position) with { Y = 0 };
        if (along == Vector3.Zero)
            return;
        var facing = Maths.Facing(along);
        me.Rotation = smooth ? Maths.Blend(me.Rotation, facing, Clock.Delta * TurnSpeed) : facing;
    }

    /// <summary>What is left of a building time: hours, minutes and seconds, or from a day on the two or three units that matter.</summary>
    public static string FormatBuildTime(float left)
    {
        int total = (int)MathF.Floor(left);
        int days = total / Day, hours = total % Day / Hour, minutes = total % Hour / Minute, seconds = total % Minute;
        if (days < 1)
            return $"{hours:00}:{minutes:00}:{seconds:00}";
        string rest = minutes < 1 ? seconds + "秒" : minutes + "分钟";
        return hours < 1 ? $"{days}天{rest}" : $"{days}天{hours}时{rest}";
    }
}
