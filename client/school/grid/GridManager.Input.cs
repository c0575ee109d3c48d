namespace Client;

// From a click on a disciple until his window shows:
//  1. ObjectManager.MonoUpdate calls ReadPointer once a frame. Whoever lies under the pointer at the press and at the release, too, is
//     clicked: IsHoverBuild looks for him, and broadcasts OnClickModel.
//  2. ModelClicks.cs, beside this file, hears it, sees who he is, and calls a function of the scripts.
//  3. For a disciple that is Game.OnClickPlayerModel in content/scripts/Module/CoatardManager.lua. It opens his window, which stands in
//     content/scripts/UI/BuildingMain/DiscipleCtrl.lua.
// A click on a building goes another way: Release broadcasts SelectBuild, and ui/HeadBuildInfoMgr.Input.cs hears that.

/// <summary>The pointer on the map: a tap selects, a press of a second starts an edit, a drag moves what is being edited.</summary>
public sealed partial class GridManager
{
    const int MAX_LONG_TOUCH_TIME = 1;
    const float DragStep = 5, PickDistance = 10000, PersonReach = 20;

    static readonly string[] PickLayers = ["BuildUnit", "Npc", "Unit", "Player"];

    readonly Listeners listeners = new();

    /// <summary>The last press began on a building.</summary>
    public bool m_begingDragBuild;
    /// <summary>What was pressed or selected last.</summary>
    public SceneObject? m_selectBuildGo;
    BuildSnapUnit? m_selectSnapUnit;
    SceneObject? m_hitOtherGo;
    bool m_singleEditorBuild;
    float m_curTouchingTime;
    Vector2 m_preTouchPos, handledPos;

    /// <summary>Where the last press went, seen from its start.</summary>
    public E_IndexAddDirection DragMove_XDir { get; private set; }
    /// <summary>The same for up and down.</summary>
    public E_IndexAddDirection DragMove_ZDir { get; private set; }

    /// <summary>Ten pixels of the screen that the interface is made for; a dense one has more of them in the same place.</summary>
    static float TapTolerance => 10 * Stage.Current.Root.ContentScale;

    bool IsEditing => QVGlobalData.Instance.isEnableLayoutEditor || m_singleEditorBuild;

    /// <summary>Once a frame, after the school's loads: the camera first, then the map. What happens in a window does not reach the map.</summary>
    internal static void ReadPointer()
    {
        bool isTouchOnUI = Stage.Current.IsTouchOnUI;
        if (CameraController.Instance is { } rig)
        {
            rig.isTouchOnUI = isTouchOnUI;
            if (rig.IgnoreTouchOnUI)
                rig.UpdateInfo();
        }
        if (!isTouchOnUI && !LuaHelper.GetSceneManager()!.isInOtherSchoolScene && IsInstance())
            Instance.UpdateInfo();
    }

    /// <summary>Looks at the pointer. The school calls it once a frame.</summary>
    public void UpdateInfo()
    {
        if (DebugConsole.Current?.Visible == true)
            return;
        if (Device.Kind == DeviceKind.Desktop)
            ReadMouse();
        else if (!Touches.All.IsEmpty)
            ReadTouch(Touches.All[0]);
    }

    /// <summary>Lets go of the selected building, which stays where it is.</summary>
    public void ResetSelectBuildGo()
    {
        if (m_selectSnapUnit.IsAlive())
            m_selectSnapUnit.IsDrag = m_selectSnapUnit.IsSelect = false;
        m_selectSnapUnit = null;
        DropPress();
    }

    /// <summary>The player lets go of the building, and the lines disappear.</summary>
    public void EndBuildEditor()
    {
        HideGrid();
        ResetSelectBuildGo();
        m_singleEditorBuild = false;
    }

    public bool IsDragBuild() => m_begingDragBuild && m_selectSnapUnit.OrNull()?.IsDrag == true;

    protected override void OnCreated()
    {
        listeners.On<string, BuildState, bool>(Event_Name.SureBuildUnit, OnSureBuildUnit);
        listeners.On<string, BuildState>(Event_Name.CancelBuildUnit, OnCancelBuildUnit);
    }

    protected override void OnDestroyed() => listeners.End();

    void OnSureBuildUnit(string uid, BuildState state, bool isCreate) => ResetSelectBuildGo();

    void OnCancelBuildUnit(string uid, BuildState state) => ResetSelectBuildGo();

    void ReadMouse()
    {
        if (Pointer.Down)
            Press(Pointer.Position);
        if (Pointer.Held)
            Hold(Pointer.Position);
        if (Pointer.Up)
            Release(Pointer.Position);
        FollowPress(Pointer.Position);
    }

    void ReadTouch(TouchPoint touch)
    {
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                Press(touch.Position);
                break;
            case TouchPhase.Moved:
                Hold(touch.Position);
                break;
            case TouchPhase.Ended:
                Release(touch.Position);
                break;
        }
        FollowPress(touch.Position);
    }

    void Press(Vector2 pos)
    {
        ResetDragMoveDir();
        m_preTouchPos = handledPos = pos;
        m_begingDragBuild = IsHoverBuild(pos);
        m_curTouchingTime = 0;
    }

    void Hold(Vector2 pos)
    {
        if (!IsEditing)
        {
            // the finger has moved: he drags
            if (Vector2.Distance(pos, m_preTouchPos) > TapTolerance)
                DropPress();
            return;
        }
        if (SnapUnitOf(m_selectBuildGo) is not { } selected)
            return;
        // a drag on a building that is not taken up moves the view
        bool isSlide = !selected.IsEnableEditor && Vector2.Distance(pos, handledPos) > TapTolerance;
        if (isSlide || selected.BuildData?.buildState == BuildState.InBuild)
            DropPress();
        else
            MsgEvent.Broadcast(Event_Name.OnMoveSelectBuild, selected.UUID ?? "");
    }

    void Release(Vector2 pos)
    {
        var start = m_preTouchPos;
        if (m_begingDragBuild && IsEditing)
            HandDragBuildObject(pos);
        var (pressed, uid, isEditing) = (m_selectBuildGo.OrNull(), "", false);
        m_selectBuildGo = null;
        IsHoverBuild(pos);
        if (SnapUnitOf(pressed) is { } unit)
        {
            (uid, isEditing) = (unit.UUID ?? "", unit.IsEnableEditor);
            if (m_selectBuildGo == pressed)
                MsgEvent.Broadcast(Event_Name.SelectBuild, uid, isEditing);
        }
        DragMove_XDir = pos.X > start.X ? E_IndexAddDirection.Left : E_IndexAddDirection.Right;
        DragMove_ZDir = pos.Y > start.Y ? E_IndexAddDirection.Up : E_IndexAddDirection.Down;
        DropPress();
        (m_preTouchPos, m_hitOtherGo, m_curTouchingTime) = (Vector2.Zero, null, 0);
        MsgEvent.Broadcast(Event_Name.OnTouchEnd, uid, isEditing);
    }

    void DropPress() => (m_selectBuildGo, m_begingDragBuild) = (null, false);

    /// <summary>While a press on a building lasts it drags the building, or counts as a long press after a second.</summary>
    void FollowPress(Vector2 pos)
    {
        if (!m_begingDragBuild)
            return;
        if (IsEditing)
        {
            HandDragBuildObject(pos);
            return;
        }
        m_curTouchingTime += Clock.Delta;
        if (m_curTouchingTime < MAX_LONG_TOUCH_TIME)
            return;
        var pressed = m_selectBuildGo;
        m_selectBuildGo = null;
        m_curTouchingTime = 0;
        if (!IsHoverBuild(pos) || m_selectBuildGo != pressed || SnapUnitOf(pressed) is not { } unit)
            return;
        m_singleEditorBuild = true;
        unit.IsEnableEditor = true;
        MsgEvent.Broadcast(Event_Name.OnLongPressBuild, unit);
    }

    /// <summary>Whether a building is under a point of the screen, which is selected then. Other models are reported.</summary>
    bool IsHoverBuild(Vector2 pos)
    {
        if (Camera.Main is not { } camera)
            return false;
        if ((Meet(camera, pos) ?? MeetBeside(camera, pos)) is not { } met)
            return false;
        if (IsPerson(met))
        {
            if (met == m_hitOtherGo)
                MsgEvent.Broadcast(Event_Name.OnClickModel, met);
            m_hitOtherGo = met;
            return false;
        }
        if (SnapUnitOf(m_selectBuildGo) is { IsEnableEditor: true })
            return true;
        if (RootOf(met) is { } root)
            m_selectBuildGo = root;
        if (SnapUnitOf(m_selectBuildGo) is not { } unit)
            return false;
        return unit.IsSelect = true;
    }

    static SceneObject? Meet(Camera camera, Vector2 pos)
    {
        var ray = camera.ToRay(pos);
        return Physics.Ray(ray.From, ray.Along, PickDistance, Layers.Mask(PickLayers), out var hit) ? hit.Collider.Object : null;
    }

    /// <summary>People are small and walk on: who presses just beside one means him.</summary>
    static SceneObject? MeetBeside(Camera camera, Vector2 pos)
    {
        float reach = PersonReach * Stage.Current.Root.ContentScale;
        for (int i = 0; i < 8; i++)
        {
            if (Meet(camera, pos + reach * new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4))) is { } met && IsPerson(met))
                return met;
        }
        return null;
    }

    static bool IsPerson(SceneObject met) => met.Tag is GameConst.NpcTag or GameConst.UnitTag or GameConst.PlayerTag;

    static SceneObject? RootOf(SceneObject met)
    {
        var parent = met.Transform.Parent;
        bool isPart = met.Name.StartsWith("open_area_collider", StringComparison.Ordinal)
            || met.Name.StartsWith("collider", StringComparison.Ordinal) || met.Name.EndsWith("Box_", StringComparison.Ordinal);
        return (isPart ? parent?.Parent : parent)?.Object;
    }

    static BuildSnapUnit? SnapUnitOf(SceneObject? build) => build.OrNull()?.Get<BuildSnapUnit>();

    void HandDragBuildObject(Vector2 pos)
    {
        m_preTouchPos = pos;
        m_selectSnapUnit = m_selectSnapUnit.OrNull() ?? SnapUnitOf(m_selectBuildGo);
        if (m_selectSnapUnit is not { IsEnableEditor: true } unit || unit.Object != m_selectBuildGo)
            return;
        // from the first moment: the view must not start to move as well
        unit.IsDrag = true;
        // measured from the last move that counted, or a slow drag would never move anything
        var way = Vector2.Abs(pos - handledPos);
        if (way.X < DragStep && way.Y < DragStep)
            return;
        handledPos = pos;
        if (unit.IsNotCanMove)
        {
            CameraController.Instance?.ResetFollowInfo();
            HideGrid();
            return;
        }
        if (Camera.Main is not { } camera)
            return;
        var ray = camera.ToRay(pos);
        if (m_grid?.GridCollider?.Ray(ray.From, ray.Along, float.PositiveInfinity, out var onGrid) == true
            && Physics.Ray(ray.From, ray.Along, float.PositiveInfinity, GameConst.GroundLayer, out _))
            unit.UpdatePosition(onGrid.Point);
    }
}
