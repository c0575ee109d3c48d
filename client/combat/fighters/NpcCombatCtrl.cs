namespace Client;

/// <summary>On somebody who can be talked to: stands about and moves a little, and may have a sign over the head.</summary>
[InContent, LuaBound]
public partial class NpcCombatCtrl : CombatUnitCtrl
{
    /// <summary>Seconds between two movements.</summary>
    public float m_minRandomIdleTime = 3, m_maxRandomIdleTime = 10;
    /// <summary>The view over the head grows and shrinks with the zoom, down to half its size.</summary>
    public bool isScaleIgnoreCameraZoom;
    /// <summary>The page that the view over the head shows.</summary>
    public int showCtrlIndex;
    /// <summary>Address of the picture that stands with the name.</summary>
    public string? titleUrl;

    // The sign: a component of the interface that stands in the scene.
    /// <summary>How the sign hangs, as seen from this one; the rotation in degrees.</summary>
    public Vector3 ui3d_pos, ui3d_rot, ui3d_scale;
    /// <summary>Without one there is no sign.</summary>
    public string? packName_3d;
    /// <summary>The sign: a component of the package packName_3d.</summary>
    public string? comName_3d;
    /// <summary>The sign is there in stories only.</summary>
    public bool isOnlyStory_ui3d;
    /// <summary>The sign, once it has been shown.</summary>
    public WorldPanel? uiPanel_3d;

    readonly Listeners stories = new();

    public override void OnAwake()
    {
        (UnitType, objectType) = (E_UnitType.Npc, E_ObjectType.Npc);
        Object.Tag = GameConst.NpcTag;
        Object.Layer = Math.Max(Layers.Number("Npc"), 0);
    }

    public override void OnStart() => Util.SetPosYFromGround(Transform);

    /// <summary>Makes a movement now and then.</summary>
    public void StartIdleAction()
    {
        if (objectType != E_ObjectType.RambleNPC && !IsCallPending(nameof(RandomIdleAction)))
            CallLater(nameof(RandomIdleAction), Chance.Range(m_minRandomIdleTime, m_maxRandomIdleTime));
    }

    /// <summary>Shows the sign over the head, if this one has one.</summary>
    public void Show3dUI()
    {
        if (isOnlyStory_ui3d && !LuaHelper.GetSceneManager()!.isInStory || string.IsNullOrEmpty(packName_3d))
            return;
        if (uiPanel_3d.OrNull() is { } panel)
            SetSignVisible(panel, true);
        else
            uiPanel_3d = Util.Load3dUI(Object, packName_3d, comName_3d ?? "", ui3d_pos, ui3d_rot, ui3d_scale);
        RefreshUI3dInfo(unitData.name, titleUrl);
    }

    /// <summary>Changes the name and the picture on the sign.</summary>
    public void RefreshUI3dInfo(string? name, string? titleUrl)
    {
        if (uiPanel_3d.OrNull()?.Element is not { } sign)
            return;
        if (sign.Child("rTxtName") is UIText text)
            text.Text = name ?? "";
        if (sign.Child("iconTitle") is UILoader icon)
            icon.Address = titleUrl ?? "";
    }

    public void Hide3dUI()
    {
        if (uiPanel_3d.OrNull() is { } panel)
            SetSignVisible(panel, false);
    }

    /// <summary>Ends the sign over the head.</summary>
    public void Destroy3dUI()
    {
        uiPanel_3d.OrNull()?.Object.DestroyNow();
        uiPanel_3d = null;
    }

    protected override void AddListener()
    {
        base.AddListener();
        stories.On<int>(Event_Name.StartNewbieStory, OnStartNewbieStory);
        stories.On<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
    }

    protected override void RemoveListener()
    {
        base.RemoveListener();
        stories.End();
    }

    /// <summary>A copy is nobody, but its sign says who it stands for.</summary>
    protected override void OnCopied(Component original, ObjectCopy copy)
    {
        base.OnCopied(original, copy);
        RefreshUI3dInfo(((NpcCombatCtrl)original).unitData.name, titleUrl);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StartIdleAction();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CancelCalls(nameof(RandomIdleAction));
    }

    [ByName]
    void RandomIdleAction()
    {
        if (CurAnimtor is not { } animator)
            return;
        animator.Set(GameUtil.GetAnimParamHash("iIdle"), Chance.Range(1, 3));
        CallLater(nameof(PlayIdleAnim), 0.5f);
        StartIdleAction();
    }

    [ByName]
    void PlayIdleAnim() => CurAnimtor?.Set(GameUtil.GetAnimParamHash("iIdle"), 0);

    void OnStartNewbieStory(int storyId)
    {
        if (isOnlyStory_ui3d)
            Show3dUI();
    }

    [LuaHidden]
    public void OnEndNewbieStory(int storyId)
    {
        if (isOnlyStory_ui3d)
            Hide3dUI();
    }

    static void SetSignVisible(WorldPanel panel, bool isVisible)
    {
        if (panel.Element is { } sign)
            sign.Visible = isVisible;
    }
}
