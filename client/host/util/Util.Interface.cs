namespace Client;

static partial class Util
{
    /// <summary>Lets an element cover the screen, wherever its parents stand.</summary>
    [LuaBound]
    public static void SetGObjectFullScreen(UIElement? element)
    {
        if (element == null)
            return;
        var root = Stage.Current.Root;
        element.Size = root.Size;
        element.X = element.Parent?.X ?? 0;
        float above = 0;
        for (var parent = element.Parent; parent != null && parent != root; parent = parent.Parent)
            above += parent.Y;
        element.Y = -above;
        element.Follow(root, Relation.Size);
    }

    /// <summary>Sets the colour filter that an element has.</summary>
    [LuaBound]
    public static void ChangGObjectFilter(UIElement? element, float brightness, float contrast, float saturation, float hue) =>
        element?.Filter?.Reset().Brightness(brightness).Contrast(contrast).Saturation(saturation).Hue(hue);

    /// <summary>Does what a click on the button does.</summary>
    [LuaBound]
    public static void ClickCall(UIButton button, bool effect) => button.FireClick(effect);

    /// <summary>Whether a change of page glides.</summary>
    [LuaBound]
    public static void SetGearTween(Gear? gear, bool isTween)
    {
        if (gear != null)
            gear.Tween = isTween;
    }

    /// <summary>Switches the sounds of the interface, such as clicks.</summary>
    [LuaBound]
    public static void ToggleUISound(bool isOpen)
    {
        if (Stage.Current.Object.Get<SoundSource>() is { } source)
            source.Enabled = isOpen;
    }

    /// <summary>Fits another design size to the screen, when the way of fitting changes as well.</summary>
    /// <param name="matchMode">As UIRoot.MatchMode.</param>
    [LuaBound]
    public static void SetContentScaleFactor(int width, int height, int matchMode)
    {
        var root = Stage.Current.Root;
        if (root.MatchMode != matchMode)
            root.SetContentScale(width, height, matchMode);
    }

    /// <summary>Shows a picture of the web in an element.</summary>
    [LuaBound]
    public static void WWWLoadTexture(string url, UILoader loader) =>
        LuaHelper.GetNetManager()!.StartWWWLoadImg(url, Math.Max((int)loader.Width, 1), Math.Max((int)loader.Height, 1), picture =>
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

    /// <summary>Whether an element is shown, and all that it stands in.</summary>
    [LuaBound]
    public static bool IsUIInternalVisible(UIElement? obj) =>
        obj is { IsDisposed: false, InternalVisible: true } && obj.Display?.Object.ActiveInScene == true;

    /// <summary>Hangs a component of the interface into the scene, below an object.</summary>
    [LuaBound]
    public static WorldPanel? Load3dUI(SceneObject? go, string packageName, string comName, Vector3 uiPos, Vector3 uiRot, Vector3 uiScale)
    {
        if (!go.IsAlive())
            return null;
        var holder = new SceneObject("UIPanel", go.Transform) { Layer = go.Layer };
        (holder.Transform.LocalPosition, holder.Transform.LocalScale, holder.Transform.LocalEuler) = (uiPos, uiScale, uiRot);
        var panel = holder.Add<WorldPanel>();
        (panel.Package, panel.ComponentName) = (packageName, comName);
        return panel;
    }
}
