namespace Client;

/// <summary>
/// The view over somebody's head: name, hit points, what they say, and buttons to touch. Whoever owns the unit gets a view from
/// <see cref="HeadUnitInfoMgr"/> or makes one, binds it once by <see cref="InitView"/>, and calls <see cref="InitInfo(string, UnitData, float)"/>
/// for each unit that it serves. What people get wrong: it hides itself as soon as its model is gone or switched off, and only
/// <see cref="Show"/> brings it back.
/// </summary>
[InContent, LuaBound]
public sealed partial class HeadUnitInfo : QVBehaviour
{
    /// <summary>The point that the view floats over.</summary>
    public Transform? m_HeadInfoTrans;
    public UIComponent mainView = null!;
    /// <summary>From the point over the head to the corner of the view.</summary>
    public Vector3 uiOffset = new(-81, -47, 0);
    /// <summary>Above the anchor, in world units; the other one is what was used last.</summary>
    public float headOffset = 1.4f, headOffsetTemp;
    /// <summary>Bounds for its size while the player zooms; 1 is the size that it was designed in.</summary>
    public float maxScaleRate = 1, minScaleRate = 1;
    /// <summary>The view grows and shrinks with the zoom, down to half its size.</summary>
    public bool isScaleIgnoreCameraZoom;
    public string uid = "";
    public uint tempId;
    public int m_level;
    public E_UnitType UnitType = E_UnitType.None;

    readonly Listeners listeners = new();

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    /// <summary>Takes over a view that has just been made.</summary>
    public void InitView(Transform? modelTran, UIComponent? mainView)
    {
        if (mainView == null)
            return;
        this.mainView = mainView;
        ResetHeadTrans(modelTran);
        mainView.Visible = true;
        FindNames();
        FindBars();
        FindMarks();
        FindBubble();
        listeners.On<bool>(Event_Name.OnChangeHeadBounchTipState, OnChangeTipState);
    }

    /// <summary>Floats over another model from now on, at its part "HeadPoint".</summary>
    public void ResetHeadTrans(Transform? modelTran)
    {
        if (modelTran.IsAlive())
            m_HeadInfoTrans = GameUtil.FindChild(modelTran, "HeadPoint", true);
    }

    public bool IsActive() => !IsDestroyed && mainView?.Visible == true;

    /// <summary>Somebody who has not appeared in the scene yet stays without a view.</summary>
    public void Show()
    {
        if (IsDestroyed)
            return;
        bool isKeptHidden = UnitType == E_UnitType.Npc
            && LuaHelper.GetSpawnerManager()?.NpcCtrlsDict.GetValueOrDefault(uid).OrNull()?.unitData.isOpen == false;
        if (!isKeptHidden)
            mainView.Visible = true;
    }

    /// <summary>Also ends what is said.</summary>
    public void Hide()
    {
        if (IsDestroyed)
            return;
        EndTalk();
        StopAddNum();
        StopArrowAnim();
        mainView.Visible = false;
        StopUpdateHeadling();
    }

    /// <summary>Back to the pool, empty. The manager forgets it first.</summary>
    public void Remove()
    {
        if (IsDestroyed)
            return;
        Hide();
        HideTitle();
        HideNameGround();
        ForgetLog();
        ForgetNeed();
        (uid, UnitType, tempId, m_HeadInfoTrans, isScaleIgnoreCameraZoom) = ("", E_UnitType.None, 0, null, false);
        HeadUnitInfoMgr.Instance.EnqueueInfo(this);
    }

    public override void MonoLateUpdate()
    {
        UpdatePos();
        FindSpotForName();
        EaseBar();
    }

    protected override void OnCreated() => (isReqUpdate, isReqLateUpdate) = (false, true);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GoOnTalking();
        GoOnHealing();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CancelCalls();
        PauseTalk();
        StopAddNum();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (mainView == null)
            return;
        CloseBubble();
        ForgetLog();
        listeners.End();
        mainView.Dispose();
    }

    void UpdatePos()
    {
        if (mainView == null || CameraController.Instance is not { camera: { } camera } rig || !mainView.Visible)
            return;
        if (m_HeadInfoTrans.OrNull() is not { Object.ActiveInScene: true } anchor)
        {
            mainView.Visible = false;
            return;
        }
        HeadPlacement.Scale(mainView, rig, minScaleRate, maxScaleRate, isScaleIgnoreCameraZoom);
        headOffsetTemp = headOffset + rig.distance * HeadPlacement.RisePerDistance;
        HeadPlacement.Put(mainView, camera, anchor.Position + new Vector3(0, headOffsetTemp, 0), uiOffset - new Vector3(0, RiseOfName(), 0));
        PlaceBubble();
        ShowNeed(rig);
    }
}
