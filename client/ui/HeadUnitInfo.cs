namespace Client;

/// <summary>The view over somebody's head.</summary>
public sealed partial class HeadUnitInfo : Component
{
    public UIComponent mainView { get; set; } = null!;

    public void StopArrowAnim() { }
}
