namespace Client;

// What the building's record says: its name, and the round button over it.
public sealed partial class HeadBuildInfo
{
    const int MainHall = (int)BUILDING_NAME_ID.BN_LINGYUNDIAN;
    const string BuildingTable = "BuildingTemplate";

    /// <summary>Scene people whose own views depend on the hall.</summary>
    const uint Steward = 119, Herald = 128;

    /// <summary>Shows a building. The offset is in world units.</summary>
    public void InitInfo(string uid, BuildData buildData, float headOffset)
    {
        (this.uid, this.headOffset, tempBuildData) = (uid, headOffset, buildData);
        m_textName.Text = buildData.name ?? "";
        nameGround.Visible = true;
        HideArrow();
        ShowState(buildData);
        // a finished decoration needs no view: this one may be in the pool after either step
        if (this.uid == uid)
            UpdateHeadInfo(buildData);
        if (this.uid != uid)
            return;
        m_btnPilfer.Visible = buildData is { cansteal: true, isPayavisit: true, IsFarm: true };
        Show();
        UpdatePos();
    }

    /// <summary>Shows what the record says now.</summary>
    public void UpdateHeadInfo(BuildData? buildData)
    {
        if (buildData == null)
            return;
        UpdateInfoTip(buildData.name, buildData.level, (int)buildData.tempId);
        if (buildData.buildState is BuildState.Prepare or BuildState.InBuild)
            return;
        if (!buildData.isPayavisit)
        {
            if (buildData.IsFarm)
                ShowHarvest(buildData);
            else
                ShowFunction(buildData);
            if (buildData.buildTypeId == MainHall)
                UpdateFirstNpc(buildData);
        }
        if (buildData.buildState is BuildState.BuildFinish or BuildState.UpgradeFinish or BuildState.Leisure)
            StopBuildTime();
    }

    public void UpdateInfoTip(string? name, int level, string? desc)
    {
        m_textName.Text = name ?? "";
        nameGround.Visible = true;
    }

    /// <summary>Only for a building that the tables know.</summary>
    public void UpdateInfoTip(string? name, int level, int buildId)
    {
        using var row = buildId < 2 ? null : Tables.Row(buildId, BuildingTable);
        if (row != null)
            UpdateInfoTip(name, level, "");
    }

    /// <summary>Shows the name, except while somebody works on the building.</summary>
    public void ShowInfoTip()
    {
        if (tempBuildData is not { } build)
        {
            m_infoTypeCtrl.SelectedIndex = NamePage;
            return;
        }
        if (build.buildState is BuildState.InBuild or BuildState.InUpgrade)
            return;
        bool isQuietShrine = build is { IsFunctionBuilding: true, buildTypeId: (int)BUILDING_NAME_ID.BN_FUSHEN }
            && build.buildState is BuildState.BuildFinish or BuildState.UpgradeFinish
            && (!GameConst.isMainShowFuShenName || LuaHelper.GetSceneManager()!.isInOtherSchoolScene && !GameConst.isPayavisitShowFuShenName);
        m_infoTypeCtrl.SelectedIndex = isQuietShrine ? NoPage : NamePage;
    }

    public void HideHeadName()
    {
        m_textName.Text = "";
        nameGround.Visible = false;
    }

    internal static int UpgradeTimeOf(BuildData build) =>
        Convert.ToInt32(LuaHelper.GetDataTableManager()!.GetValueByField((int)build.tempId, BuildingTable, "nUpgradeTime"));

    void ShowState(BuildData build)
    {
        switch (build.buildState)
        {
            case BuildState.Prepare:
                ShowInfoTip();
                break;
            case BuildState.InBuild or BuildState.InUpgrade:
                StartBuildTime((int)build.completeTime, UpgradeTimeOf(build));
                break;
            case BuildState.BuildFinish or BuildState.UpgradeFinish:
                ShowInfoTip();
                m_btnSeeds.Visible = m_btnOpenBox.Visible = false;
                break;
            case BuildState.OpenBox:
                ShowInfoTip();
                (m_btnSeeds.Visible, m_btnOpenBox.Visible) = (false, true);
                break;
        }
    }

    /// <summary>What the first of the scene's people shows depends on the hall.</summary>
    void UpdateFirstNpc(BuildData hall)
    {
        if (LuaHelper.GetSpawnerManager()?.npcGroup.OrNull() is not { } group)
            return;
        for (int i = 0; i < group.Transform.ChildCount; i++)
        {
            if (group.Transform.Child(i).Object.Get<NpcCombatCtrl>() is not { UnitType: E_UnitType.Npc } npc)
                continue;
            HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view);
            if (npc.unitData.tempId == Steward)
            {
                if (hall.storage < 1)
                    view?.StopArrowAnim();
                Util.CallMethod("BiologyDialogCtrl.SetStorgeActive");
            }
            else if (npc.unitData.tempId == Herald)
            {
                view?.ShowTitle();
            }
            return;
        }
    }

    void OnClickOpenBox()
    {
        if (!IsEditing)
            m_btnOpenBox.Visible = Util.CallMethod("Game.OnBuildOpenBoxOper") is [false, ..];
    }

    void OnClickPilfer()
    {
        if (!IsEditing && tempBuildData != null && Util.CallMethod("Game.OnLingTianPilferOper", tempBuildData) is [true, ..])
            m_btnPilfer.Visible = false;
    }
}
