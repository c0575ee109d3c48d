namespace Client;

/// <summary>The school's name over its gate, and how high the school has risen.</summary>
[InContent, LuaBound]
public sealed class SolidSchoolNamePanel : Component
{
    const string Rise = "UI_fx_zongmendengji_shengji";
    const int HighestBoundary = 9;

    static SolidSchoolNamePanel() => App.OnReset(() => instance = null);

    public static SolidSchoolNamePanel? instance { get; private set; }

    public UIComponent? mainView { get; private set; }

    readonly Listeners listeners = new();
    UIText? textName;
    Transition? t0;
    Controller? c1;
    UIGraph? fxRender;
    SceneObject? fxGO;
    WorldPanel? panel;

    /// <param name="play">With the movement that the panel has for a new name.</param>
    public void SetSchoolName(string name, bool play)
    {
        if (play)
            t0?.Play();
        if (textName != null)
            textName.Text = name;
    }

    /// <summary>How high the school has risen, from 0.</summary>
    public void SetSchoolBoundary(int index)
    {
        if (c1 != null)
            c1.SelectedIndex = Math.Clamp(index, 0, HighestBoundary);
    }

    public void SetActive(bool isActive)
    {
        if (mainView is { IsDisposed: false })
            mainView.Visible = isActive;
    }

    /// <summary>Shows that the school has risen, until the next story has ended.</summary>
    public void PlaySchoolBoundaryFX()
    {
        listeners.End();
        listeners.On<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
        ModelLoad.Start("BuildABs/Effect/UI/" + Rise, Rise, () => this.IsAlive() && fxRender is { IsDisposed: false }, effect =>
        {
            fxGO.OrNull()?.DestroyNow();
            fxGO = effect;
            fxRender!.Wrapper = new ObjectWrapper(effect);
            (effect.Transform.LocalPosition, effect.Transform.LocalScale) = (new Vector3(24.1f, 4.6f, -300), new Vector3(75));
            effect.SetActive(true);
            CallLater(nameof(OnDelayShowSchoolBoundary), 1);
        });
    }

    /// <summary>Takes the panel's package anew.</summary>
    public void Awake()
    {
        instance = this;
        if (Object.Get<WorldPanel>() is not { } found || LuaHelper.GetPanelManager() is not { } panels)
            return;
        panel = found;
        panels.RemovePackage(found.Package);
        panels.AddPackageCharp(found.Package, _ => Fill(), isAsync: false);
    }

    protected override void OnCreated() => Awake();

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
        listeners.End();
        fxGO.OrNull()?.DestroyNow();
        mainView?.Dispose();
        if (!string.IsNullOrEmpty(panel?.Package))
            LuaHelper.GetPanelManager()?.RemovePackage(panel.Package);
        (mainView, textName, t0, c1, fxRender) = (null, null, null, null, null);
    }

    void Fill()
    {
        if (!panel.IsAlive())
            return;
        mainView = panel.Element;
        (textName, fxRender) = (mainView?.Child("textName") as UIText, mainView?.Child("fxRender") as UIGraph);
        (c1, t0) = (mainView?.ControllerOf("c1"), mainView?.TransitionOf("t0"));
    }

    [ByName]
    void OnDelayShowSchoolBoundary() => SetSchoolBoundary(Convert.ToInt32(Util.CallMethod("Game.GetSchoolBounaryLevel")?[0] ?? 0));

    void OnEndNewbieStory(int storyId)
    {
        listeners.End();
        fxGO.OrNull()?.DestroyNow();
        fxGO = null;
    }
}
