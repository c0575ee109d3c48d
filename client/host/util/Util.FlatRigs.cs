namespace Client;

/// <summary>Figures of flat parts in windows.</summary>
static partial class Util
{
    /// <summary>Plays a movement of a figure of flat parts.</summary>
    /// <param name="playTimes">0 for ever.</param>
    /// <param name="luaFunction">Called once, when some movement has come to its end.</param>
    [LuaBound]
    public static void SetSkeletonAnimationName(SceneObject? go, string animation, int playTimes, LuaFunction? luaFunction)
    {
        if (go.OrNull()?.Get<FlatRig>() is not { } rig)
        {
            luaFunction?.Dispose();
            return;
        }
        if (luaFunction != null)
        {
            var waiting = luaFunction;
            rig.Completed += what =>
            {
                using var called = waiting;
                waiting = null;
                called?.Call(what);
            };
        }
        rig.Play(animation, playTimes);
    }

    /// <summary>How clear a figure of flat parts is drawn, from 0 to 1.</summary>
    [LuaBound]
    public static void SetSkeletonAnimationAlpha(SceneObject? go, float alpha) => go.OrNull()?.Get<FlatRig>()?.SetAlpha(alpha);

    /// <summary>A figure of flat parts stays as it is at this moment.</summary>
    [LuaBound]
    public static void StopSkeletonAnimation(SceneObject? go, string animName) => go.OrNull()?.Get<FlatRig>()?.Stop(animName);

    /// <summary>How fast a figure of flat parts moves; 1 as it was made.</summary>
    [LuaBound]
    public static void SetSkeletonAnimationTimescale(SceneObject? go, float timescale) => go.OrNull()?.Get<FlatRig>()?.Speed = timescale;

    /// <summary>Mirrors a figure of flat parts.</summary>
    [LuaBound]
    public static void SetSkeletonFlip(SceneObject? go, bool flipX, bool flipY)
    {
        if (go.OrNull()?.Get<FlatRig>() is { } rig)
            (rig.FlipX, rig.FlipY) = (flipX, flipY);
    }

    /// <summary>Lets go of the figure's movements; it stands still from then on.</summary>
    [LuaBound]
    public static void ClearSkeletonAnimationData(SceneObject? go)
    {
        if (go.OrNull()?.Get<FlatRig>() is not { } rig)
            return;
        if (rig.Figure != null)
            FlatRig.Forget(rig.Figure.Name);
        rig.Clear();
    }

    /// <summary>Lets go of what is kept ready for figures of flat parts.</summary>
    [LuaBound]
    public static void ClearAllSkeletonAnimationData() => FlatRig.Forget();
}
