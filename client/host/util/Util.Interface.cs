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

    [LuaBound]
    public static void ClickCall(UIButton button, bool effect) => button.FireClick(effect);

    [LuaBound]
    public static void SetGearTween(Gear? gear, bool isTween)
    {
        if (gear != null)
            gear.Tween = isTween;
    }

    [LuaBound]
    public static void ToggleUISound(bool isOpen)
    {
        if (Stage.Current.Object.Get<SoundSource>() is { } source)
            source.Enabled = isOpen;
    }

    /// <summary>Fits another design size to the screen, when the way of fitting changes as well.</summary>
    [LuaBound]
    public static void SetContentScaleFactor(int width, int height, int matchMode)
    {
        var root = Stage.Current.Root;
        if (root.MatchMode != matchMode)
            root.SetContentScale(width, height, matchMode);
    }

    /// <summary>Shows or hides everything that stands above heads and buildings.</summary>
    public static void SetSceneHeadInfoActive(bool isActive)
    {
        if (isActive)
        {
            HeadBuildInfoMgr.Instance.ShowRoot();
            HeadUnitInfoMgr.Instance.ShowRoot();
        }
        else
        {
            HeadBuildInfoMgr.Instance.HideRoot();
            HeadUnitInfoMgr.Instance.HideRoot();
        }
    }

    /// <summary>The behaviour tree of an activity. Those from 40 on belong to the scripts.</summary>
    public static string AITypeToResName(E_AIType type) => type < E_AIType.SpecAI
        ? QVAIUtil.GetAIResName(type)
        : CallMethod("PlayerAIManager.GetAIResName", type)?[0]?.ToString() ?? "";
}
