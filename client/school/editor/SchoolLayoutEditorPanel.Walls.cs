namespace Client;

/// <summary>A straight run of wall pieces, moved and turned as one.</summary>
public sealed partial class SchoolLayoutEditorPanel
{
    const string GroupModel = "build_outdoor_article_033_parent";
    const float CellSize = 2, Gap = 0.4f, WallHeight = 3;

    /// <summary>The run in the order of the grid.</summary>
    readonly List<BuildData> resultDataList = [];

    SceneObject? wallParent;

    /// <summary>Takes up all pieces of wall that stand in a line with the selected one.</summary>
    public void SelectBuildGos()
    {
        if (SelectBuildSnapUnit is not { BuildData: { } selected } unit)
            return;
        bool isAlongRow = selected.rotationAngle % 180 == 0;
        resultDataList.Clear();
        resultDataList.AddRange(FindRun(selected, isAlongRow));
        int count = resultDataList.Count;
        var (rows, columns) = isAlongRow ? (1, count) : (count, 1);
        var middle = GridManager.Instance.GetWorldCenterPos(resultDataList[count / 2].gridIndex, 1, count, ModelPointAnchor.Center);
        if (GetWallParentGos(selected.gridIndex, rows, columns) is not { Transform.ChildCount: > 0 } group)
            return;
        unit.IsEnableEditor = false;
        group.Transform.Position = middle with { Y = unit.Transform.Position.Y };
        group.Get<BuildSnapUnit>()!.InitOldGridIndex = resultDataList[count / 2].gridIndex;
        var holder = group.Transform.Child(0);
        holder.LocalEuler = Vector3.Zero;
        FitGroup(holder, isAlongRow, count);
        foreach (var piece in resultDataList)
        {
            if (Buildings.Instance.Find(piece.uid) is not { Transform.ChildCount: > 0 } thing)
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

    /// <summary>The object that holds a run. While it is still on its way there is none; the run is taken up when it arrives.</summary>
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
        var (asking, isLate) = (SelectBuildSnapUnit, false);
        LuaHelper.GetResManager()!.LoadPrefab("BuildABs/Model/" + GroupModel, GroupModel, loaded =>
        {
            if (loaded is not SceneObject group)
                return;
            if (isLate && (wallParent.IsAlive() || asking == null || asking != SelectBuildSnapUnit))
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
            if (isLate)
                SelectBuildGos();
        });
        isLate = true;
        return wallParent.OrNull();
    }

    /// <summary>All pieces that stand in one line with the selected one, up to the first gap on either side.</summary>
    static List<BuildData> FindRun(BuildData selected, bool isAlongRow)
    {
        var grid = GridManager.Instance.GetMapGrid!;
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
            var (row, column) = grid.PlaceOf(build.gridIndex);
            return isAlongRow ? (row, column) : (column, row);
        }
    }

    /// <summary>The group stands on the middle piece, which is not the middle of an even run.</summary>
    static void FitGroup(Transform holder, bool isAlongRow, int count)
    {
        float length = CellSize * count - Gap, width = CellSize - Gap, offset = count % 2 == 0 ? -CellSize / 2 : 0;
        if (holder.Object.Get<BoxShape>() is { } box)
        {
            box.Size = isAlongRow ? new Vector3(length, WallHeight, width) : new Vector3(width, WallHeight, length);
            box.Centre = isAlongRow ? new Vector3(offset, WallHeight / 2, 0) : new Vector3(0, WallHeight / 2, offset);
        }
        if (holder.Find("RefGridPanel") is not { } panel)
            return;
        panel.LocalPosition = new Vector3(isAlongRow ? offset : 0, panel.LocalPosition.Y, isAlongRow ? 0 : offset);
        panel.LocalScale = isAlongRow ? new Vector3(count * 0.1f, 0.1f, 1) : new Vector3(0.1f, count * 0.1f, 1);
    }

    static bool IsWallGroup(BuildData build) => build is { IsDecoration: true, buildTypeId: BuildData.WallGroup };

    /// <summary>Its pieces hang on the group, which goes too.</summary>
    void DropWall()
    {
        OperWallBuildGos(isCancelPlace: true);
        resultDataList.Clear();
    }

    void OperWallBuildGos(bool isCancelPlace)
    {
        if (!wallParent.IsAlive())
            return;
        foreach (var piece in resultDataList)
        {
            if (Buildings.Instance.Find(piece.uid) is not { Transform.ChildCount: > 0 } thing)
                continue;
            thing.Transform.SetParent(Buildings.Instance.Group.Transform);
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
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(wallParent.Name);
        wallParent.DestroyNow();
        wallParent = null;
    }
}
