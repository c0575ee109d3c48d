namespace Client;

/// <summary>Models and their clips.</summary>
static partial class Util
{
    /// <summary>Gives a model other clips.</summary>
    /// <param name="luaFunc">Gets the controller, or nothing when it cannot be had.</param>
    [LuaBound]
    public static void LoadAnimatorController(SceneObject? go, string overResName, LuaFunction? luaFunc)
    {
        if (!go.IsAlive())
        {
            luaFunc?.Dispose();
            return;
        }
        LuaHelper.GetResManager()!.LoadAssetAsync("BuildABs/AnimatorOverride/" + overResName, overResName, asset =>
        {
            using (luaFunc)
            {
                if (luaFunc == null || asset == null || go.OrNull()?.Get<Animator>() is not { } animator)
                {
                    luaFunc?.Call();
                    return;
                }
                animator.Controller = asset as AnimController;
                luaFunc.Call(animator.Controller);
            }
        });
    }

    /// <summary>Whether the animator is in a state; its name comes without the machine.</summary>
    /// <param name="shortName">Such as "attack_01".</param>
    /// <param name="layerIndex">There is only layer 0.</param>
    [LuaBound]
    public static bool IsAnimState(Animator? anim, string? shortName, int layerIndex) =>
        anim.IsAlive() && anim.IsInState(GameUtil.GetAnimStateNameByShortName(shortName), layerIndex);

    /// <summary>Whether the animator has a clip of this name to play.</summary>
    [LuaBound]
    public static bool IsHasAnimClip(SceneObject? go, string clipName) => GameUtil.IsHasAnimClip(go, clipName);

    [LuaBound]
    public static bool IsHasAnimClip(Animator? animator, string clipName) => GameUtil.IsHasAnimClip(animator, clipName);
}
