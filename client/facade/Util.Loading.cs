namespace Client;

/// <summary>Bridges between models, their clips and the windows that show them.</summary>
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

    /// <param name="shortName">Such as "attack_01".</param>
    [LuaBound]
    public static bool IsAnimState(Animator? anim, string? shortName, int layerIndex) =>
        anim.IsAlive() && anim.IsInState(GameUtil.GetAnimStateNameByShortName(shortName), layerIndex);

    [LuaBound]
    public static bool IsHasAnimClip(SceneObject? go, string clipName) => IsHasAnimClip(go.OrNull()?.Get<Animator>(), clipName);

    [LuaBound]
    public static bool IsHasAnimClip(Animator? animator, string clipName) => animator.OrNull()?.Controller?.ClipNames?.Contains(clipName) == true;

    /// <summary>Shows a picture of the web in an element.</summary>
    [LuaBound]
    public static void WWWLoadTexture(string url, UILoader loader) =>
        LuaHelper.GetNetManager()!.StartWWWLoadImg(url, (int)loader.Width, (int)loader.Height, picture =>
        {
            if (!loader.IsDisposed)
                loader.Texture = new UITexture(picture);
        });

    /// <summary>Two places of a window exchange what they show.</summary>
    [LuaBound]
    public static void SwapGoWrapper(UIGraph g1, UIGraph g2)
    {
        var (first, second) = (TakeOut(g1), TakeOut(g2));
        PutIn(g1, second);
        PutIn(g2, first);

        static SceneObject? TakeOut(UIGraph graph)
        {
            var shown = graph.Wrapper?.Target;
            if (shown != null)
                graph.Wrapper!.Target = null;
            return shown;
        }

        static void PutIn(UIGraph graph, SceneObject? shown)
        {
            if (graph.Wrapper is { } wrapper)
                wrapper.Target = shown;
            else if (shown != null)
                graph.Wrapper = new ObjectWrapper(shown);
        }
    }

    /// <summary>Whether an element has moved, however little.</summary>
    [LuaBound]
    public static bool IsUIPosChange(UIElement target, Vector2 pos) => target.ToRoot(Vector2.Zero) != pos;

    [LuaBound]
    public static bool IsUIInternalVisible(UIElement? obj) =>
        obj is { IsDisposed: false, InternalVisible: true } && obj.Display?.Object.ActiveInScene == true;

    /// <summary>Always goes there little by little.</summary>
    [LuaBound]
    public static void SetCameraZoom(int amount, bool isTween) => CameraController.Instance?.SetCameraZoom(amount, true);
}
