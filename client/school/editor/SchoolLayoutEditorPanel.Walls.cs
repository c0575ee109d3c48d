namespace Client;

/// <summary>A straight run of wall pieces, moved and turned as one.</summary>
public sealed partial class SchoolLayoutEditorPanel
{
    const string GroupModel = "build_outdoor_article_033_parent";
    const float PieceSize = 1.6f, WallHeight = 3;

    /// <summary>The run in the order of the grid.</summary>
    readonly List<BuildData> resultDataList = [];

    SceneObject? wallParent;

    public void SelectBuildGos()
    {
        if (SelectBuildSnapUnit is not { BuildData: { } selected } unit)
            return;
        bool isAlongRow = selected.rotationAngle % 180 == 0;
        resultDataList.Clear();
        resultDataList.AddRange(FindRun(selected, isAlongRow));
        unit.IsEnableEditor = false;
        int count = resultDataList.Count;
        var (rows, columns) = isAlongRow ? (1, count) : (count, 1);
        var middle = GridManager.Instance.GetWorldCenterPos(resultDataList[count / 2].gridIndex, 1, count, ModelPointAnchor.Center);
        if (GetWallParentGos(selected.gridIndex, rows, columns) is not { Transform.ChildCount: > 0 } group)
            return;
        group.Transform.Position = middle with { Y = unit.Transform.Position.Y };
        var holder = group.Transform.Child(0);
        holder.LocalEuler = Vector3.Zero;
        FitGroup(holder, isAlongRow, count);
        foreach (var piece in resultDataList)
        {
            if (Objects.GetBuildingGo(piece.uid ?? "") is not { Transform.ChildCount: > 0 } thing)
                continue;
            thing.Transform.SetParent(holder);
            var model = thing.Transform.Child(0);
            if (model.Object.Get<BoxShape>() is { } shape)
                shape.Enabled = false;
            model.Find("RefGridPanel")?.Object.SetActive(false);
        }
        MsgEvent.Broadcast(Event_Name.OnMoveSelectBuild, selected.uid ?? "");
        SelectBuildModel = group.Transform;
        ShowEditorMenu();
    }

    [LuaHidden]
    public SceneObject? GetWallParentGos(int gridIndex, int row, int column)
    {
        if (wallParent.IsAlive())
        {
            var unit = wallParent.Get<BuildSnapUnit>()!;
            (unit.Row, unit.Colum) = (row, column);
            unit.Init(unit.BuildData!);
            wallParent.SetActive(true);
            return wallParent;
        }
        var (selected, isLate) = (SelectBuildSnapUnit, false);
        LuaHelper.GetResManager()!.LoadPrefab("BuildABs/Model/" + GroupModel, GroupModel, loaded =>
        {
            if (loaded is not SceneObject group)
                return;
            if (wallParent.IsAlive())
            {
                group.DestroyNow();
                return;
            }
            wallParent = group;
            group.SetActive(true);
            group.GetOrAdd<BuildSnapUnit>().Init(new BuildData
            {
                uid = group.Name, buildCategory = (int)BUILDING_CATEGORY.BC_DECORATE_BUILDING, buildTypeId = BuildData.WallGroup,
                buildState = BuildState.BuildFinish, rowCount = row, columCount = column,
            });
            if (!isLate)
                return;
            // the first time it has to be fetched: the player's click counts when it is there
            if (selected != null && SelectBuildSnapUnit == selected)
                SelectBuildGos();
            else
                group.DestroyNow();
        });
        isLate = true;
        return wallParent.OrNull();
    }

    /// <summary>The unbroken stretch of neighbours through the selected piece.</summary>
    static List<BuildData> FindRun(BuildData selected, bool isAlongRow)
    {
        var grid = GridManager.Instance;
        var (line, place) = PlaceOf(selected);
        var pieces = BuildDataMgr.Instance.GetBuildDataDict().Values
            .Where(build => build == selected || !build.isStorage && build.rotationAngle % 180 == 0 == isAlongRow && PlaceOf(build).Line == line)
            .DistinctBy(build => PlaceOf(build).Place).ToDictionary(build => PlaceOf(build).Place);
        pieces[place] = selected;
        while (pieces.ContainsKey(place - 1))
            place--;
        var run = new List<BuildData>();
        for (; pieces.TryGetValue(place, out var piece); place++)
            run.Add(piece);
        return run;

        (int Line, int Place) PlaceOf(BuildData build)
        {
            int row = grid.GetRowByIndex(build.gridIndex), column = grid.GetColumnByIndex(build.gridIndex);
            return isAlongRow ? (row, column) : (column, row);
        }
    }

    static void FitGroup(Transform holder, bool isAlongRow, int count)
    {
        float length = PieceSize * count;
        if (holder.Object.Get<BoxShape>() is { } box)
        {
            box.Size = isAlongRow ? new Vector3(length, WallHeight, PieceSize) : new Vector3(PieceSize, WallHeight, length);
            box.Centre = new Vector3(0, WallHeight / 2, 0);
        }
        if (holder.Find("RefGridPanel") is not { } panel)
            return;
        float offset = count % 2 == 0 ? -1 : 0;
        panel.LocalPosition = new Vector3(isAlongRow ? offset : 0, panel.LocalPosition.Y, isAlongRow ? 0 : offset);
        panel.LocalScale = isAlongRow ? new Vector3(count * 0.1f, 0.1f, 1) : new Vector3(0.1f, count * 0.1f, 1);
    }

    static bool IsWallGroup(BuildData build) => build is { IsDecoration: true, buildTypeId: BuildData.WallGroup };

    void OperWallBuildGos(bool isCancelPlace)
    {
        if (!wallParent.IsAlive())
            return;
        foreach (var piece in resultDataList)
        {
            if (Objects.GetBuildingGo(piece.uid ?? "") is not { Transform.ChildCount: > 0 } thing)
                continue;
            thing.Transform.SetParent(Objects.GetBuildingGoGroup().Transform);
            float yaw = thing.Transform.LocalEuler.Y;
            thing.Transform.LocalEuler = Vector3.Zero;
            var model = thing.Transform.Child(0);
            model.Object.Layer = Math.Max(Layers.Number(GameConst.BuildUnitTag), 0);
            if (model.Object.Get<BoxShape>() is { } shape)
                shape.Enabled = true;
            thing.Get<BuildSnapUnit>()?.ChangeModelColor(Colour.White, 0);
            if (isCancelPlace)
            {
                MsgEvent.Broadcast(Event_Name.CancelBuildUnit, piece.uid ?? "", piece.buildState);
                continue;
            }
            if (yaw != 0)
            {
                piece.rotationAngle = (int)yaw - piece.rotationAngle;
                model.LocalEuler = new Vector3(0, piece.rotationAngle, 0);
            }
            MsgEvent.Broadcast(Event_Name.SureBuildUnit, piece.uid ?? "", piece.buildState, false);
        }
        wallParent.DestroyNow();
        wallParent = null;
    }
}
