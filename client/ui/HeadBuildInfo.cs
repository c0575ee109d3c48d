namespace Client;

/// <summary>The view over a building: its name, what it is doing, and the buttons of the layout editor.</summary>
public sealed partial class HeadBuildInfo : Component
{
    public void ResetHeadTrans(Transform? tran) { }

    public void InitInfo(string uid, BuildData buildData, float headOffset) { }

    public void Hide() { }

    public void HideName() { }

    public void EnableEditorMenu(string tipContent) { }

    public void DisableEditorMenu(bool isDestroy) { }

    public void PlayArrowAnim() { }
}
