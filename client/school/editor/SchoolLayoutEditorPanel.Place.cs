namespace Client;

/// <summary>Confirming, cancelling, turning and storing the selected building.</summary>
public sealed partial class SchoolLayoutEditorPanel
{
    /// <summary>The building stays where it is now, if it fits.</summary>
    /// <param name="isGrayed">The building overlaps another and stays selected.</param>
    public void SurePlaceBuild(bool isGrayed)
    {
        if (SelectBuildSnapUnit is not { BuildData: { } build } unit)
            return;
        if (isGrayed)
        {
            Util.CallMethod("BuildingManager.ShowNotPlaceBuildTip", build);
            return;
        }
        if (IsWallGroup(build))
            OperWallBuildGos(isCancelPlace: false);
        else
            MsgEvent.Broadcast(Event_Name.SureBuildUnit, build.uid ?? "", build.buildState, false);
        if (!m_isActive)
        {
            if (!Buildings.Instance.IsTemplateShown)
                SendPlace(unit);
            EndSingleEdit();
        }
        selectPlaceOldIndex = 0;
        HideEditorMenu(true);
        CheckEditorBuildState(build);
    }

    /// <summary>The building in the player's hand goes back to where it was, or into the box.</summary>
    public void CancelPlaceBuild()
    {
        if (SelectBuildSnapUnit is not { BuildData: { } build } unit)
            return;
        if (build.isStorage)
        {
            unit.ClearIntersecting();
            StorageCurBuildingToBox(true);
            return;
        }
        if (!IsWallGroup(build))
            unit.ChangeModelColor(Colour.White, 0);
        PutBack(build);
        if (build is { IsDecoration: true, buildState: BuildState.Prepare })
            Util.CallMethod("BuildingMainCtrl.OpenByCategory", 1);
        if (!m_isActive)
            EndSingleEdit();
        unit.ClearIntersecting();
        HideEditorMenu(true);
        CheckEditorBuildState(build);
    }

    /// <summary>Turns by a quarter. The stored angle is not brought back into a circle.</summary>
    public void RotationBuild(bool isAdd)
    {
        if (SelectBuildModel is not { ChildCount: > 0 } root)
            return;
        var model = root.Child(0);
        float yaw = model.Euler.Y + (isAdd ? 90 : -90);
        model.LocalEuler = model.LocalEuler with { Y = yaw };
        if (SelectBuildSnapUnit is { BuildData: not null } unit)
            unit.RotationAngle = (int)yaw;
    }

    /// <summary>Nothing stays selected while the player looks into the box.</summary>
    public void CheckBeforClickStorage()
    {
        if (!m_isActive || SelectBuildSnapUnit is not { BuildData: { } build })
            return;
        HideEditorMenu(true);
        PutBack(build);
        if (build.isStorage)
            StorageCurBuildingToBox(true);
        CheckEditorBuildState(build);
    }

    /// <summary>Nothing stays selected behind the player who leaves.</summary>
    public void ExitSave()
    {
        if (SelectBuildSnapUnit is not { BuildData: { } build })
            return;
        if (build.isStorage)
            StorageCurBuildingToBox(false);
        else
            PutBack(build);
    }

    /// <summary>Puts the building in the player's hand into the box. One that the server does not know goes away.</summary>
    public void StorageCurBuildingToBox(bool isCheckState)
    {
        if (SelectBuildSnapUnit is not { } unit)
            return;
        if (unit.BuildData is { buildState: BuildState.Prepare })
        {
            // the server knows nothing of it yet
            CancelPlaceBuild();
            return;
        }
        QVGlobalData.Instance.editorBuildingUuid = "";
        string uid = unit.UUID ?? "";
        var store = BuildDataMgr.Instance;
        if (!store.TryGetData(uid, out var build))
            return;
        if (build!.isStorage)
        {
            build.ReturnToOwnPlace();
        }
        else
        {
            build.gridIndex = store.GetStorageBuildMinIndex();
            BuildingMoves.SendMove(build);
        }
        build.isStorage = true;
        UpdateStorgeBoxCount(store.GetStorageBoxCount());
        HideEditorMenu(true);
        Buildings.Instance.Objects.Remove(uid);
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(uid);
        // the preset building may be the next one already
        unit.Object.DestroyNow();
        selectPlaceOldIndex = 0;
        if (isCheckState)
            CheckEditorBuildState(build);
    }

    /// <summary>To where it stood last; one that was never placed goes away.</summary>
    void PutBack(BuildData build)
    {
        if (IsWallGroup(build))
            OperWallBuildGos(isCancelPlace: true);
        else
            MsgEvent.Broadcast(Event_Name.CancelBuildUnit, build.uid ?? "", build.buildState);
    }

    static void SendPlace(BuildSnapUnit unit)
    {
        if (!unit.IsAlive() || !unit.IsPlaceInfoChange(false))
            return;
        BuildingMoves.SendMove(unit.BuildData!);
        unit.UpdateOldInfo(unit.GridIndex, unit.RotationAngle);
    }

    static void EndSingleEdit() =>
        (QVGlobalData.Instance.editorBuildingUuid, QVGlobalData.Instance.isEnableLayoutEditor) = ("", false);

    /// <summary>A new function building ends the edit as a whole, whether it was placed or given up.</summary>
    void CheckEditorBuildState(BuildData build)
    {
        if (build is { buildState: BuildState.Prepare, IsDecoration: false })
            Hide(true);
        else
            GridManager.Instance.ResetSelectBuildGo();
        SelectBuildSnapUnit = null;
    }
}
