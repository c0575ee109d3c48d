namespace Client;

// Fights that the server has decided: the school makes room, both sides are set up, and their rounds are shown. What people get
// wrong: the one before must have been cleared, or it is that one which ends, skips and tells about itself.
public static partial class Util
{
    /// <summary>The server has decided a fight with another school: keeps the players of both sides until its rounds have come.</summary>
    [LuaBound]
    public static void OnNotifySchoolbattleConfirmenemyResult(LuaTable? dataTable, LuaTable? enterSceneTb, ushort coatard_count, ushort roundReportLen)
    {
        if (dataTable == null)
            return;
        var record = MakeRoomForBattle(dataTable);
        using var school = dataTable["m_charBrief"] as LuaTable;
        if (school == null)
        {
            Discard(record);
            return;
        }
        TranscriptMgr.Instance.IsSimulRoundCombat = true;
        ReadSchool(school, record);
        record.charOid = school.Get<uint?>("char_oid") ?? 0;
        var enemies = record.teamInfo = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Robot, true);
        enemies.InitMemberPosLength(coatard_count);
        using var fighters = dataTable["m_charCoatardsBrief"] as LuaTable;
        if (fighters == null)
        {
            Discard(record);
            return;
        }
        record.robotDatas = ReadRobots(BattleReport.School, fighters, record, coatard_count);
        BattleReport.School.ReadRounds(dataTable, record, roundReportLen, E_UnitType.Robot);

        var own = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.School, true);
        var disciples = PlayerDataMgr.Instance.GetCanCombatPlayerDatas().OrderByDescending(disciple => disciple.fightValue)
            .ThenByDescending(disciple => disciple.tempId).ToList();
        own.InitMemberPosLength(disciples.Count);
        for (int i = 0; i < disciples.Count; i++)
            own.ReplaceTeamMember(i, disciples[i].uid, disciples[i].raceType);
        Challenge(record, own);
        OnStartEnterSceneCombat(enterSceneTb);
    }

    /// <summary>The server has decided a fight between two other schools, which the player watches.</summary>
    [LuaBound]
    public static void OnNotifyDiffSchoolbattleConfirmenemyResult(LuaTable? dataTable, LuaTable? enterSceneTb, ushort red_coatard_count,
        ushort blue_coatard_count, ushort roundReportLen)
    {
        if (dataTable == null)
            return;
        var record = MakeRoomForBattle(dataTable);
        record.charOid = dataTable.Get<uint?>("blue_charoid") ?? 0;
        uint redOid = dataTable.Get<uint?>("red_charoid") ?? 0;
        using (var school = dataTable["m_charBrief"] as LuaTable)
        {
            if (school != null)
                ReadSchool(school, record);
        }
        var run = TranscriptMgr.Instance;
        run.IsSimulRoundCombat = true;
        using var report = dataTable["charFightReport"] as LuaTable;
        if (report == null)
        {
            Discard(record);
            return;
        }
        record.teamInfo = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Robot, true);
        record.teamInfo.InitMemberPosLength(blue_coatard_count);
        using var blue = report["m_blue_coatard"] as LuaTable;
        using var red = report["m_red_coatard"] as LuaTable;
        if (blue == null || red == null)
        {
            Discard(record);
            return;
        }
        record.robotDatas = ReadRobots(BattleReport.RedAndBlue, blue, record, blue_coatard_count);
        BattleReport.RedAndBlue.ReadRounds(report, record, roundReportLen, E_UnitType.Robot);

        var own = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.School, true);
        foreach (var fighter in BattleReport.RedAndBlue.ReadFighters<PlayerData>(red, redOid, own, red_coatard_count))
        {
            run.InitTranscriptPlayers(fighter, enterSceneTb?.Whole("sceneId") ?? 0);
            RobotDataMgr.Instance.AddRootPlayerData(fighter.uid!, fighter);
        }
        Challenge(record, own);
        run.isInitPlayerData = true;
        OnStartEnterSceneCombat(enterSceneTb);
    }

    /// <summary>A dungeon. The scripts go there themselves.</summary>
    [LuaBound]
    public static void OnNotifyTranscirptBattleConfirmenemyResult(LuaTable? dataTable, ushort roundReportLen)
    {
        if (dataTable == null)
            return;
        const uint dungeon = 1;
        QVGlobalData.Instance.ClearAllData();
        TranscriptMgr.Instance.IsSimulRoundCombat = true;
        var record = new OtherSchoolDatas { charOid = dungeon };
        BattleReport.School.ReadRounds(dataTable, record, roundReportLen, E_UnitType.Monster);
        if (record.myCoatardBattles == null)
        {
            Discard(record);
            return;
        }
        // the server does not say it in so many words
        record.bWin = record.myCoatardBattles.SelectMany(round => round).GroupBy(info => info.tempId).Any(disciple => disciple.Last().endHp > 0);
        QVGlobalData.Instance.ChallengeEnemyCharOid = dungeon;
        Keep(record);
    }

    /// <summary>Skips what is left of the fight.</summary>
    [LuaBound]
    public static void ForceEndSchoolBattleRound()
    {
        if (RobotDataMgr.Instance.GetSchoolDatas(QVGlobalData.Instance.ChallengeEnemyCharOid)?.ForceEndRoundResult() == true)
            MsgEvent.Broadcast(Event_Name.OnPauseCombat, true);
    }

    /// <summary>Forgets a fight between schools, also one that was prepared and never began.</summary>
    [LuaBound]
    public static void ClearSchoolBattleData() => LuaHelper.GetSpawnerManager()!.ClearSchoolBattleData();

    /// <summary>The school that is challenged: "1" when the player wins, whose it is, its name, strength, level and face, and its disciples' strength.</summary>
    [LuaBound]
    public static List<string> GetSchoolQieCuoInfo()
    {
        int team = QVGlobalData.Instance.ChallengeEnemyTeamId;
        if (team < 1)
            LogError("Util.GetSchoolQieCuoInfo-->>获取切磋的门派信息有错，挑战的队伍不存在:" + team);
        else if (RobotDataMgr.Instance.GetAllOtherSchoolDatas.Values.FirstOrDefault(known => known.teamInfo?.teamId == team) is { } school)
            return [school.bWin ? "1" : "0", $"{school.charOid}", school.schoolName, $"{school.fightValue}", $"{school.level}", $"{school.faceId}", $"{school.coatardFightValue}"];
        return [];
    }

    /// <summary>The own school goes out of sight.</summary>
    static OtherSchoolDatas MakeRoomForBattle(LuaTable report)
    {
        SchoolVisit.Instance.ClearDataBeforePayavisit();
        LuaHelper.GetSpawnerManager()!.ManualClearPrevSceneData();
        QVGlobalData.Instance.ClearAllData();
        return new OtherSchoolDatas { bWin = report["m_bWin"] is true, bHasAward = report["m_bHasAward"] is true };
    }

    static void ReadSchool(LuaTable school, OtherSchoolDatas record)
    {
        (record.schoolName, record.faceId, record.level) = (school.Text("name"), school.Whole("face_id"), school.Whole("level"));
        record.fightValue = school.Get<long?>("charfightval") ?? 0;
        record.coatardFightValue = school.Get<long?>("fbcoatardfightvalue") ?? 0;
    }

    static RobotData[] ReadRobots(BattleReport words, LuaTable fighters, OtherSchoolDatas record, int count)
    {
        var robots = words.ReadFighters<RobotData>(fighters, record.charOid, record.teamInfo!, count);
        foreach (var robot in robots)
            robot.isShowPercentBar = GameConst.isEnemyBarShowPercent;
        return robots;
    }

    static void Challenge(OtherSchoolDatas record, PlayerTeamInfo own)
    {
        var state = QVGlobalData.Instance;
        (state.ChallengeEnemyTeamId, state.ChallengeEnemyCharOid, state.TrackTeamId) = (record.teamInfo!.teamId, record.charOid, own.teamId);
        TranscriptMgr.Instance.trackedTeam = own.teamId; // the player may go home before the run has begun
        Keep(record);
    }

    static void Keep(OtherSchoolDatas record)
    {
        if (!RobotDataMgr.Instance.AddSchoolData(record.charOid, record))
            Discard(record);
    }

    /// <summary>It would go on listening. Its team stays with the others.</summary>
    static void Discard(OtherSchoolDatas record)
    {
        record.teamInfo = null;
        record.Dispose();
    }
}
