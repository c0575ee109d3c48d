namespace Client;

/// <summary>Records of buildings that the scripts have decoded.</summary>
static partial class Util
{
    const string ChangeTip = "BuildingManager.ShowBuildingUpLvTip", FinishTip = "BuildingManager.ShowBuildingBuildTip";

    /// <summary>A building at login, or with <paramref name="isChangeLayout"/> the answer to a change of the whole layout.</summary>
    [LuaBound]
    public static BuildData? InitOnlineBuildDetail(LuaTable? dataTb, LuaTable? tempBuildTb, bool isChangeLayout)
    {
        if (dataTb == null || tempBuildTb == null)
            return null;
        using (dataTb)
        using (tempBuildTb)
        {
            string uid = dataTb.Get<string?>("m_build_uuid") ?? "";
            var store = BuildDataMgr.Instance;
            bool isStored = store.TryGetData(uid, out var build);
            if (!isChangeLayout)
                build = BuildData.CreateObject();
            else if (!isStored)
                build = TakeFromTemplate(uid, dataTb.Get<uint?>("m_build_id") ?? 0, dataTb.Get<int?>("m_build_pos") ?? 0);
            bool isAdopted = build != null;
            build ??= BuildData.CreateObject();
            Fill(build, dataTb, tempBuildTb);
            if (!isChangeLayout)
            {
                MsgEvent.Broadcast(Event_Name.AddBuildUnit, build);
                return build;
            }
            build.isStorage = build.gridIndex <= BuildData.StoredFrom;
            if (isStored)
                ShowStored(uid, build);
            else
                store.AddData(uid, build);
            if (!isAdopted && !build.isStorage)
                store.EnqueueData(build);
            MsgEvent.Broadcast(Event_Name.UpdateBuildPosInfoUnit, build);
            return build;
        }
    }

    /// <summary>A change of one building. Gives the stored record afterwards.</summary>
    [LuaBound]
    public static BuildData? UpdateBuildDetail(LuaTable? dataTb, LuaTable? tempBuildTb)
    {
        if (dataTb == null || tempBuildTb == null)
            return null;
        using (dataTb)
        using (tempBuildTb)
        {
            var build = new BuildData();
            Fill(build, dataTb, tempBuildTb);
            string uid = build.uid ?? "";
            if (BuildDataMgr.Instance.TryGetData(uid, out var before))
            {
                if (before is { level: 0 } && build is { level: 1, buildState: BuildState.UpgradeFinish })
                    CallMethod(FinishTip, build);
                else if (before!.level != build.level)
                    CallMethod(ChangeTip, build);
            }
            LogUtil.Log($"当前建筑名字：{build.name}当前建筑状态：{build.buildState}");
            BuildingUpdates.OnUpdateBuildUnit(build);
            BuildDataMgr.Instance.TryGetData(uid, out var stored);
            return stored;
        }
    }

    /// <summary>A decoration of a layout that the player tries, which he does not own.</summary>
    [LuaBound]
    public static void LoadTemplateBuildDetail(LuaTable? templateBuildTb, LuaTable? buildTb)
    {
        if (templateBuildTb == null || buildTb == null)
            return;
        using (buildTb)
        using (templateBuildTb)
        {
            var build = BuildData.CreateObject();
            build.charOid = QVGlobalData.Instance.charOid;
            (build.uid, build.tempId) = (templateBuildTb.Text("buildUid"), templateBuildTb.Get<uint>("tempId"));
            (build.gridIndex, build.rotationAngle) = (templateBuildTb.Whole("gridIndex"), templateBuildTb.Whole("rotationAngle"));
            build.ReadTemplate(buildTb);
            (build.isTemplateLayout, build.buildState) = (true, BuildState.BuildFinish);
            BuildDataMgr.Instance.AddTemplateBuildData(build);
            BuildDataMgr.Instance.EnqueueTemplateBuildData(build);
        }
    }

    /// <summary>The building in which items of a kind are made.</summary>
    public static BUILDING_NAME_ID GetBuildNameIdByItemType(ITEM_TYPE itemType) => itemType switch
    {
        ITEM_TYPE.ITEM_WEAPON => BUILDING_NAME_ID.BN_LIANQIFANG,
        ITEM_TYPE.ITEM_PROTECT => BUILDING_NAME_ID.BN_XUANJIAFANG,
        ITEM_TYPE.ITEM_TRUMP => BUILDING_NAME_ID.BN_ZHENBAOGE,
        _ => BUILDING_NAME_ID.BN_UNKNOWN,
    };

    static void Fill(BuildData build, LuaTable record, LuaTable row)
    {
        build.ReadRecord(record);
        build.ReadTemplate(row);
        build.UpdateState(GetServerTime());
    }

    /// <summary>The record that a template or the editor has put there meanwhile; its object goes on under the server's uid.</summary>
    static BuildData? TakeFromTemplate(string uid, uint tempId, int cell)
    {
        var store = BuildDataMgr.Instance;
        foreach (var list in new[] { store.GetTemplateBuildDataList(), store.GetPreCreateTemplateBuildDataList() })
        {
            if (list.Find(build => build.tempId == tempId && build.gridIndex == cell) is not { } found)
                continue;
            list.Remove(found);
            Buildings.Instance.Rename(found.uid ?? "", uid);
            return found;
        }
        return null;
    }

    static void ShowStored(string uid, BuildData build)
    {
        if (build.isStorage)
        {
            StorageBox.PutAway(build);
        }
        else if (Buildings.Instance.Find(uid) is { } thing)
        {
            thing.SetActive(true);
            thing.Get<BuildSnapUnit>()?.UpdateBuildData(build);
        }
        else
        {
            BuildDataMgr.Instance.EnqueueData(build);
        }
        BuildDataMgr.Instance.UpdateData(uid, build);
    }
}

/// <summary>What an item is, as far as the host asks.</summary>
public enum ITEM_TYPE { ITEM_WEAPON = 1, ITEM_PROTECT = 2, ITEM_TRUMP = 3 }
