namespace Client;

/// <summary>
/// The view over a building: its name, how long the work on it still takes, what can be done there, and the menu of the layout
/// editor. It lives on its own view, so hiding that stops its clocks and showing it starts them again. What people get wrong:
/// <see cref="Remove"/> clears it for the next building, so ask <see cref="HeadBuildInfoMgr"/> for it each time.
/// </summary>
[InContent, LuaBound]
public sealed partial class HeadBuildInfo : Component
{
    const string Parts = "CommonPack";
    const int NoPage = 0, TimePage = 1, NamePage = 2;

    /// <summary>The point that the view floats over.</summary>
    public Transform? m_HeadInfoTrans;
    public UIComponent mainView = null!;
    /// <summary>From the point over the building to the corner of the view.</summary>
    public Vector3 uiOffset = new(-90, -10, 0);
    /// <summary>Above the anchor, in world units; the other one is what was used last.</summary>
    public float headOffset = HeadBuildInfoMgr.HeadOffset, headOffsetTemp;
    /// <summary>Bounds for its size while the player zooms; 1 is the size that it was designed in.</summary>
    public float maxScaleRate = 1, minScaleRate = 1;
    /// <summary>The view grows and shrinks with the zoom, down to half its size.</summary>
    public bool isScaleIgnoreCameraZoom;

    readonly Listeners listeners = new();
    BuildData? tempBuildData;
    string uid = "";
    UIText m_textName = null!;
    UIElement nameGround = null!;
    UIButton m_btnSeeds = null!, m_btnPilfer = null!, m_btnOpenBox = null!;
    UIRichText m_rTextAddNum = null!;
    UIImage m_imgArrow = null!;
    Transition? m_animAddNum, animArrow;
    Controller m_infoTypeCtrl = null!;
    WorkBar work = null!;

    /// <summary>The building below, or nothing for a view in the pool.</summary>
    public BuildData? TempBuildData => tempBuildData;

    /// <summary>Of the building itself; None without one.</summary>
    public BuildState HeadBuildState => PlacedUnit?.BuildState ?? BuildState.None;

    BuildSnapUnit? PlacedUnit => Buildings.Instance.UnitOf(uid);

    static bool IsEditing => QVGlobalData.Instance.isEnableLayoutEditor || QVGlobalData.Instance.isEnableLayoutTemplateEditor;

    /// <summary>Takes over a view that has just been made.</summary>
    public void InitView(Transform? modelTran, UIComponent? mainView)
    {
        if (mainView == null)
            return;
        ResetHeadTrans(modelTran);
        this.mainView = mainView;
        mainView.Visible = true;
        m_textName = (UIText)mainView.Child("textName")!;
        nameGround = mainView.Child("n2")!;
        work = new WorkBar((UIProgressBar)mainView.Child("barBuildTime")!);
        m_btnSeeds = (UIButton)mainView.Child("btnSeeds")!;
        m_btnPilfer = (UIButton)mainView.Child("btnPilfer")!;
        m_btnOpenBox = (UIButton)mainView.Child("btnOpenBox")!;
        m_rTextAddNum = (UIRichText)mainView.Child("rTextAddNum")!;
        m_imgArrow = (UIImage)mainView.Child("imgArrow")!;
        m_infoTypeCtrl = mainView.ControllerOf("infoTypeCtrl")!;
        (m_animAddNum, animArrow) = (mainView.TransitionOf("animAddNum"), mainView.TransitionOf("animArrow"));

        m_btnSeeds.OnClick.Add(OnClickFunction);
        m_btnPilfer.OnClick.Add(OnClickPilfer);
        m_btnOpenBox.OnClick.Add(OnClickOpenBox);
        listeners.On<string, bool>(Event_Name.BuildInterTrigger, OnOverlap);
        listeners.On<bool>(Event_Name.OnChangeHeadBounchTipState, OnChangeTipState);
        mainView.Scale = new Vector2(maxScaleRate);
    }

    /// <summary>Floats over another model from now on, at its part "HeadPoint".</summary>
    public void ResetHeadTrans(Transform? modelTran) =>
        m_HeadInfoTrans = modelTran.IsAlive() ? GameUtil.FindChild(modelTran, "HeadPoint", true) : null;

    public void Show()
    {
        if (IsDestroyed)
            return;
        mainView.Visible = true;
        if (!HeadBuildInfoMgr.Instance.IsActive())
            HeadBuildInfoMgr.Instance.ShowRoot();
    }

    public void Hide()
    {
        if (!IsDestroyed)
            mainView.Visible = false;
    }

    /// <summary>Lets a gain rise from the building.</summary>
    public void ShowAddNum(string content)
    {
        m_rTextAddNum.Text = content;
        m_animAddNum?.Play();
    }

    /// <summary>An arrow points at the building until StopArrowAnim.</summary>
    public void PlayArrowAnim()
    {
        m_imgArrow.Visible = true;
        m_btnSeeds.Visible = false;
        if (animArrow?.IsPlaying == false)
            animArrow.Play(-1);
    }

    public void StopArrowAnim()
    {
        HideArrow();
        UpdateHeadInfo(tempBuildData);
    }

    /// <summary>Back to the pool, empty. The manager forgets it first.</summary>
    public void Remove()
    {
        if (IsDestroyed)
            return;
        DropMenu();
        CancelCalls();
        HideArrow();
        mainView.Visible = false;
        m_infoTypeCtrl.SelectedIndex = NamePage;
        m_btnSeeds.Visible = m_btnOpenBox.Visible = false;
        (tempBuildData, m_HeadInfoTrans, uid, isScaleIgnoreCameraZoom) = (null, null, "", false);
        work.Forget();
        HeadBuildInfoMgr.Instance.EnqueueInfo(this);
    }

    /// <summary>Ends the view for good; the manager is not told.</summary>
    public new void Destroy()
    {
        if (!IsDestroyed)
            mainView.Dispose();
    }

    protected override void OnEnabled()
    {
        if (tempBuildData is not { } build)
            return;
        if (build.IsFarm)
            UpdateHeadInfo(build);
        if (build.buildState is BuildState.InBuild or BuildState.InUpgrade)
            GoOnCounting();
    }

    protected override void OnDisabled()
    {
        // a text stopped half-way would stand there for ever
        (m_animAddNum?.IsPlaying == true ? m_rTextAddNum : null)?.Text = "";
        m_animAddNum?.Stop();
        CancelCalls();
        HideOtherBarInfo();
    }

    protected override void OnLateFrame() => UpdatePos();

    protected override void OnDestroyed()
    {
        if (mainView == null)
            return;
        DropMenu();
        listeners.End();
    }

    void UpdatePos()
    {
        if (CameraController.Instance is not { camera: { } camera } rig || !mainView.Visible)
            return;
        if (!m_HeadInfoTrans.IsAlive())
        {
            mainView.Visible = false;
            return;
        }
        if (m_infoTypeCtrl.SelectedIndex == NoPage && !IsMenuOpen)
            return;
        HeadPlacement.Scale(mainView, rig, minScaleRate, maxScaleRate, isScaleIgnoreCameraZoom);
        headOffsetTemp = headOffset + rig.distance * HeadPlacement.RisePerDistance;
        HeadPlacement.Put(mainView, camera, m_HeadInfoTrans.Position + new Vector3(0, headOffsetTemp, 0), uiOffset);
        if (nameGround.Visible)
            HeadRows.Names.Keep(mainView, nameGround);
    }

    void HideArrow()
    {
        m_imgArrow.Visible = false;
        animArrow?.Stop();
    }

    void OnOverlap(string overlapping, bool isInter)
    {
        if (tempBuildData != null && overlapping == tempBuildData.uid)
            OnBuildInterTrigger(isInter);
    }

    void OnChangeTipState(bool isActive) => m_btnSeeds.Alpha = isActive ? 1 : 0;
}
