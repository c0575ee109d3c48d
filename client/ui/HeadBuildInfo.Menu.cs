namespace Client;

// The buttons that turn, confirm, cancel and delete the building while the player places it.
public sealed partial class HeadBuildInfo
{
    const string MenuPackage = "SchoolLayoutEditor", MenuName = "operaBuild";
    const uint WallPiece = 50059;

    /// <summary>Where the menu stands in this view.</summary>
    const float MenuX = -68;

    readonly Listeners menuEvents = new();
    UIComponent? m_operBuildCom;
    UIText m_textOperTip = null!;
    UIElement m_textOperTipBg = null!;
    UIButton m_btnSure = null!, m_btnCancel = null!, m_btnRotLeft = null!, m_btnRotRight = null!, m_btnDeleteDecorate = null!,
        m_btnSelectGos = null!;
    /// <summary>An overlap that was reported before there was a menu to show it.</summary>
    bool m_isInter;
    bool isMenuAwaited;
    string tip = "";

    bool IsMenuOpen => m_operBuildCom?.Visible == true;

    static SchoolLayoutEditorPanel Editor => SchoolLayoutEditorPanel.Instance;

    /// <summary>Shows the layout editor's menu.</summary>
    /// <param name="tipContent">Said while the building cannot stay where it is; an empty one changes nothing.</param>
    public void EnableEditorMenu(string? tipContent)
    {
        if (!string.IsNullOrEmpty(tipContent))
            tip = tipContent;
        var panels = LuaHelper.GetPanelManager()!;
        if (m_operBuildCom != null || panels.HasPackage(MenuPackage))
        {
            OpenMenu();
            return;
        }
        isMenuAwaited = true;
        panels.AddPackageCharp(MenuPackage, _ =>
        {
            // the player may be dragging the building by now, or have let go of it
            if (isMenuAwaited && !IsDestroyed)
                OpenMenu();
        }, isAsync: true);
    }

    /// <summary>Hides the layout editor's menu.</summary>
    /// <param name="isDestroy">The next one is made anew.</param>
    public void DisableEditorMenu(bool isDestroy)
    {
        isMenuAwaited = false;
        if (m_operBuildCom is not { Visible: true })
            return;
        m_btnDeleteDecorate.Visible = m_btnCancel.Visible = m_btnSure.Visible = false;
        m_btnRotRight.Visible = m_btnRotLeft.Visible = m_btnSelectGos.Visible = false;
        if (isDestroy)
            DropMenu();
    }

    /// <summary>The button that takes up a whole wall.</summary>
    /// <param name="title">An empty one keeps the last.</param>
    public void SetSelectGosBtnActive(bool isActive, string? title)
    {
        if (m_operBuildCom == null || isActive == m_btnSelectGos.Visible)
            return;
        m_btnSelectGos.Visible = isActive;
        if (!string.IsNullOrEmpty(title))
            m_btnSelectGos.Title = title;
    }

    /// <summary>The building begins or ends to overlap another, and cannot be confirmed meanwhile.</summary>
    public void OnBuildInterTrigger(bool isInter)
    {
        m_isInter = isInter;
        if (m_operBuildCom != null)
            m_btnSure.Greyed = m_textOperTip.Visible = m_textOperTipBg.Visible = isInter;
    }

    void OpenMenu()
    {
        isMenuAwaited = false;
        if (m_operBuildCom == null && !MakeMenu())
            return;
        m_operBuildCom!.Visible = true;
        m_btnSelectGos.Visible = false;
        m_btnRotLeft.Visible = m_btnRotRight.Visible = m_btnSure.Visible = m_btnCancel.Visible = true;
        if (tip != "")
            m_textOperTip.Text = tip;
        m_btnDeleteDecorate.Visible = tempBuildData is { } build && (build is { IsDecoration: true, buildState: BuildState.UpgradeFinish }
            || build.uid?.StartsWith("layout", StringComparison.Ordinal) == true
            || build.uid?.StartsWith(NewBuilding.InTemplate, StringComparison.Ordinal) == true);
        CheckWall();
        if (m_isInter)
        {
            OnBuildInterTrigger(true);
            m_isInter = false;
        }
    }

    bool MakeMenu()
    {
        if (Packages.Create(MenuPackage, MenuName) is not UIComponent menu)
            return false;
        m_operBuildCom = menu;
        mainView.Add(menu);
        menu.Position = new Vector3(MenuX, 0, 0);
        m_textOperTipBg = menu.Child("bg")!;
        m_textOperTip = (UIText)menu.Child("textTip")!;
        m_btnSure = Button("btnSure", () =>
        {
            Editor.SurePlaceBuild(m_btnSure.Greyed);
            GridManager.Instance.ResetSelectBuildGo();
        });
        m_btnCancel = Button("btnCancel", CancelPlace);
        m_btnRotLeft = Button("btnRotLeft", () => Turn(true));
        m_btnRotRight = Button("btnRotRight", () => Turn(false));
        m_btnDeleteDecorate = Button("btnDeleteDecorate", DeleteBuilding);
        m_btnSelectGos = Button("btnSelectGos", Editor.SelectBuildGos);
        m_btnSelectGos.Visible = false;
        menuEvents.On(Event_Name.OnExitSchoolLayoutMenu, DropMenu);
        return true;

        UIButton Button(string name, Action click)
        {
            var button = (UIButton)menu.Child(name)!;
            button.OnClick.Add(click);
            return button;
        }
    }

    void DropMenu()
    {
        (isMenuAwaited, m_isInter, tip) = (false, false, "");
        // when the editor closes, the manager may have dropped it before this view hears of it
        if (m_operBuildCom is not { } menu)
            return;
        m_operBuildCom = null;
        menuEvents.End();
        menu.Dispose();
    }

    void Turn(bool isLeft)
    {
        Editor.RotationBuild(isLeft);
        CheckWall();
    }

    static void CancelPlace()
    {
        Editor.CancelPlaceBuild();
        GridManager.Instance.ResetSelectBuildGo();
    }

    void DeleteBuilding()
    {
        string removed = tempBuildData?.uid ?? "";
        CancelPlace();
        var (store, buildings) = (BuildDataMgr.Instance, Buildings.Instance);
        if (store.ContainsData(removed))
        {
            buildings.RemoveUntilSaved(removed);
            return;
        }
        store.RemoveTemplateBuildDataByUid(removed);
        if (store.TryGetPreCreateBuildData(removed, out var made))
            store.RemovePreCreateTemplateBuildData(made!);
        buildings.Remove(removed);
    }

    /// <summary>Pieces of wall in a row can be moved as one.</summary>
    void CheckWall()
    {
        if (m_operBuildCom == null || tempBuildData is not { tempId: WallPiece } piece || piece.buildState == BuildState.Prepare)
            return;
        bool isAlongRow = piece.rotationAngle % 180 == 0;
        m_btnSelectGos.Title = isAlongRow ? "选择整行" : "选择整列";
        SetSelectGosBtnActive(HasNeighbour(piece, isAlongRow), null);
    }

    static bool HasNeighbour(BuildData piece, bool isAlongRow)
    {
        if (GridManager.Instance.GetMapGrid is not { } grid)
            return false;
        var (row, column) = grid.PlaceOf(piece.gridIndex);
        var (place, count, step) = isAlongRow ? (column, grid.ColumnCount, 1) : (row, grid.RowCount, grid.ColumnCount);
        int before = place > 1 ? piece.gridIndex - step : 0, after = place < count ? piece.gridIndex + step : 0;
        return BuildDataMgr.Instance.GetBuildDataDict().Values.Any(other => other.tempId == WallPiece && other.gridIndex > 0
            && (other.gridIndex == before || other.gridIndex == after) && other.rotationAngle % 180 == 0 == isAlongRow);
    }
}
