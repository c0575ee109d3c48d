namespace Client;

/// <summary>Into another school. The way back is <see cref="BackMainScene"/>.</summary>
static partial class Util
{
    const int OwnLayout = 4, LastMoments = 3, BoxChance = 51;

    /// <summary>Model of a box for those with a rank, the better the higher it is.</summary>
    const int FirstBoxModel = 15000, BoxModels = 5, RanksPerModel = 3;

    /// <summary>Shows the school of another player. Whether something may be stolen there.</summary>
    [LuaBound]
    public static bool StartGotoPayavisit(LuaTable? dataTb)
    {
        if (dataTb == null)
            return false;
        using (dataTb)
        using (var host = dataTb.Get<LuaTable>("m_charBrief"))
        using (var briefs = dataTb.Get<LuaTable>("m_charBuildingBrief"))
        using (var people = dataTb.Get<LuaTable>("m_charCoatardBrief"))
        {
            SchoolVisit.Instance.ClearDataBeforePayavisit();
            ShowParty(host, dataTb.Whole("serverTime"), dataTb.Whole("partyNeedJoinCnt"));

            int layout = host.Whole("fb_building_layout");
            var template = layout is 0 or OwnLayout ? null : CallMethod("SchoolLayoutTemplateCtrl.GetLayoutTemplateByType", layout)?[0] as LuaTable;
            SchoolVisit.Instance.IsTemplateShown = template != null;
            var builds = template == null ? Arranged(briefs) : ArrangedBy(template, briefs);
            uint owner = host.Get<uint?>("char_oid") ?? 0;
            foreach (var build in builds)
                (build.charOid, build.payavisitCharOid) = (owner, owner);
            if (dataTb["m_bHasBox"] is true)
                PlaceBox(builds, host.Whole("vip_type"));
            builds.ForEach(template == null ? BuildDataMgr.Instance.EnqueueOtherData : BuildDataMgr.Instance.EnqueueOtherTemplateData);

            ForEach(people, row => VisitedSchool.SpawnPayavisitCoatard(
                row.Get<uint?>("m_coatard_visitbrief_id") ?? 0, row.Whole("mountModelId"), row.Text("m_coatard_visitbrief_secondname")));
            return builds.Exists(build => build is { IsFarm: true, cansteal: true });
        }
    }

    /// <summary>Shows a school that the scripts have made up.</summary>
    /// <param name="canstealCnt">From how many fields something may be stolen.</param>
    [LuaBound]
    public static void PayavisitRobotSchool(LuaTable? tempTb, LuaTable? romCoatardTb, int canstealCnt)
    {
        using (romCoatardTb)
        using (tempTb)
        {
            if (tempTb == null)
                return;
            SchoolVisit.Instance.ClearDataBeforePayavisit();
            ForEach(romCoatardTb, row => VisitedSchool.SpawnPayavisitCoatard(row.Get<uint?>("coatardId") ?? 0, row.Whole("mountModelId"), ""));
            using var buildings = tempTb.Get<LuaTable?>("szBuildTab");
            int number = 0;
            ForEach(buildings, row =>
            {
                var build = Visited(new BuildData(), row, "tempId", "gridIndex", "rotationAngle");
                build.uid = "RobotSchool_building_" + ++number;
                // before the load, which may end at once
                build.cansteal = build.IsFarm && canstealCnt-- > 0;
                VisitedSchool.Payavisit(build);
            });
        }
    }

    static void ShowParty(LuaTable host, int now, int guestsNeeded)
    {
        uint end = host.Get<uint?>("schoolpartyendtime") ?? 0;
        int guests = host.Whole("schoolpartyjoincnt");
        if (end > now + LastMoments && guests < guestsNeeded)
            ActivityMgr.Instance.StartImmBanquest(host.Get<uint?>("char_oid") ?? 0, end, guests, null);
    }

    /// <summary>As the owner has arranged his school.</summary>
    static List<BuildData> Arranged(LuaTable briefs)
    {
        var builds = new List<BuildData>();
        ForEach(briefs, brief =>
        {
            var build = Visited(BuildData.CreateObject(), brief, "m_build_clientbrief_id", "m_build_clientbrief_pos", "m_build_clientbrief_rotation");
            TakeBrief(build, brief);
            builds.Add(build);
        });
        return builds;
    }

    /// <summary>By a layout template: with its own decorations, and with those of its houses that the school has.</summary>
    static List<BuildData> ArrangedBy(LuaTable template, LuaTable briefs)
    {
        var (builds, present) = (new List<BuildData>(), briefs.ToArray()?.OfType<LuaTable>().ToList() ?? []);
        using (template)
        {
            ForEach(template, entry =>
            {
                uint id = entry.Get<uint?>("tempId") ?? 0;
                bool isHouse = entry.Whole("buildCategory") == (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING;
                var brief = isHouse ? present.Find(brief => brief.Get<uint?>("m_build_clientbrief_id") == id) : null;
                if (isHouse && brief == null)
                    return;
                var build = Visited(BuildData.CreateObject(), entry, "tempId", "gridIndex", "rotationAngle");
                builds.Add(build);
                if (brief == null)
                    return;
                TakeBrief(build, brief);
                present.Remove(brief);
                brief.Dispose();
            });
        }
        present.ForEach(brief => brief.Dispose());
        return builds;
    }

    static BuildData Visited(BuildData build, LuaTable entry, string id, string cell, string rotation)
    {
        (build.uid, build.tempId, build.isPayavisit) = (entry.Text("m_build_uuid"), entry.Get<uint?>(id) ?? 0, true);
        (build.gridIndex, build.rotationAngle) = (entry.Whole(cell), entry.Whole(rotation));
        using var row = Tables.Row(build.tempId, "BuildingTemplate");
        if (row == null)
            LogError("A visited school has a building of no known kind: " + build.tempId);
        else
            build.ReadTemplate(row);
        build.buildState = BuildState.BuildFinish;
        return build;
    }

    static void TakeBrief(BuildData build, LuaTable brief)
    {
        (build.cusGridIndex, build.cusRotationAngle) = (brief.Whole("m_build_clientbrief_pos"), brief.Whole("m_build_clientbrief_rotation"));
        build.produceTime = brief.Get<uint?>("m_build_clientbrief_producetime") ?? 0;
        build.farmseedid = brief.Get<uint?>("m_build_clinetbrief_farmseedid") ?? 0;
        build.cansteal = brief["m_build_clinetbrief_cansteal"] is true;
    }

    /// <summary>Hides a box in one of the houses, or, at players with a rank, in the one that is made for it.</summary>
    static void PlaceBox(List<BuildData> builds, int rank)
    {
        bool hasPlace = rank >= 1 && GameConst.isOpenFuShen;
        foreach (var build in builds.Where(build => build.IsFunctionBuilding && !build.IsFarm))
        {
            if (hasPlace ? build.buildTypeId != (int)BUILDING_NAME_ID.BN_FUSHEN : Chance.Range(0, 100) >= BoxChance && build != builds[^1])
            {
                build.buildState = BuildState.None;
                continue;
            }
            build.buildState = BuildState.OpenBox;
            if (hasPlace)
                build.modelId = FirstBoxModel + Math.Min(rank / RanksPerModel, BoxModels);
            return;
        }
    }

    static void ForEach(LuaTable? list, Action<LuaTable> handle)
    {
        foreach (var row in list?.ToArray()?.OfType<LuaTable>() ?? [])
        {
            using (row)
                handle(row);
        }
    }
}
