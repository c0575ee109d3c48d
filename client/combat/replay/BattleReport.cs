namespace Client;

/// <summary>What the server says of a fight that it has decided. Three messages tell it, each in words of its own.</summary>
sealed class BattleReport
{
    /// <summary>Two schools, of which one is the player's.</summary>
    public static readonly BattleReport School = new()
    {
        Rounds = "m_roundReport", Mine = "m_my_coatard_info", Theirs = "m_enemy_coatard_info",
        Id = "m_sb_coatard_id", StartHp = "m_sh_coatard_start_hp", EndHp = "m_sh_coatard_end_hp",
        Fighter = "m_coatard_brief_", FighterHp = "lingguconsume",
    };

    /// <summary>Two schools, neither of which need be the player's. Red is shown as his side.</summary>
    public static readonly BattleReport RedAndBlue = new()
    {
        Rounds = "m_coatard_report", Mine = "m_red_coatard_info", Theirs = "m_blue_coatard_info",
        Id = "m_coatard_id", StartHp = "m_coatard_start_hp", EndHp = "m_coatard_end_hp",
        Fighter = "m_coatard_", FighterHp = "hp",
    };

    required public string Rounds { get; init; }
    required public string Mine { get; init; }
    required public string Theirs { get; init; }
    required public string Id { get; init; }
    required public string StartHp { get; init; }
    required public string EndHp { get; init; }

    /// <summary>How the words of a fighter's record begin, and how the one for his hit points goes on.</summary>
    required public string Fighter { get; init; }
    required public string FighterHp { get; init; }

    /// <summary>The rounds with both sides. The first one tells who of the player's disciples takes part, and how well he is.</summary>
    /// <param name="opponents">Robots or monsters.</param>
    public void ReadRounds(LuaTable report, OtherSchoolDatas record, int length, E_UnitType opponents)
    {
        using var rounds = report[Rounds] as LuaTable;
        if (rounds == null)
            return;
        (record.roundReportLen, record.myCoatardBattles, record.enemyCoatardBattles) = (length, [], []);
        foreach (var round in Rows(rounds))
        {
            var mine = ReadSide(round, Mine, E_UnitType.Player);
            if (record.myCoatardBattles.Count == 0)
                TakePart(mine);
            record.myCoatardBattles.Add(mine);
            record.enemyCoatardBattles.Add(ReadSide(round, Theirs, opponents));
        }
    }

    /// <summary>Fighters of a side in their order, each at his place in its team.</summary>
    public T[] ReadFighters<T>(LuaTable list, uint charOid, PlayerTeamInfo team, int count) where T : PlayerData, new()
    {
        var fighters = new List<T>();
        foreach (var row in Rows(list))
        {
            uint tempId = row.Get<uint?>(Fighter + "id") ?? 0;
            var known = DiscipleRow.Find(tempId);
            var fighter = new T
            {
                uid = $"{charOid}_{tempId}_{fighters.Count}", tempId = tempId, name = known?.Name ?? "", unitType = E_UnitType.Robot,
                raceType = known?.Race ?? 0, boundaryLevel = -1, level = row.Whole(Fighter + "level"),
                secondName = row.Text(Fighter + "secondname"), finalAttrQualitySum = row.Whole(Fighter + "attrqualityvalue"),
                mountModelId = row.Whole("mountModelId"), isRideCombat = row["isRideCombat"] is true,
            };
            var strength = fighter.attribute;
            strength.coatardFinalSilveroutput = row.Get<long?>(Fighter + "silveroutput") ?? 0;
            strength.coatardFinalLingguoutput = row.Get<long?>(Fighter + "lingguoutput") ?? 0;
            strength.coatardFinalLingguconsume = row.Get<long?>(Fighter + FighterHp) ?? 0;
            fighter.fightValue = strength.coatardFinalSilveroutput + strength.coatardFinalLingguoutput + strength.coatardFinalLingguconsume;
            fighters.Add(fighter);
        }
        team.InitMemberPosLength(Math.Max(count, fighters.Count));
        for (int i = 0; i < fighters.Count; i++)
            team.ReplaceTeamMember(i, fighters[i].uid, fighters[i].raceType);
        return [.. fighters];
    }

    /// <summary>What is no table is left out.</summary>
    static IEnumerable<LuaTable> Rows(LuaTable list)
    {
        foreach (object? element in list.ToArray() ?? [])
        {
            using var row = element as LuaTable;
            if (row != null)
                yield return row;
        }
    }

    CoatardBattleInfo[] ReadSide(LuaTable round, string side, E_UnitType kind)
    {
        using var list = round[side] as LuaTable;
        var infos = new CoatardBattleInfo[list?.Length ?? 0];
        for (int i = 0; i < infos.Length; i++)
        {
            using var entry = list![i + 1] as LuaTable;
            if (entry != null)
                infos[i] = new CoatardBattleInfo(kind, entry.Get<uint?>(Id) ?? 0, entry.Get<long?>(StartHp) ?? 0, entry.Get<long?>(EndHp) ?? 0);
        }
        return infos;
    }

    static void TakePart(CoatardBattleInfo[] disciples)
    {
        foreach (var info in disciples)
        {
            PlayerDataMgr.Instance.AddCanCombatPlayerFlag(info.tempId);
            if (PlayerDataMgr.Instance.TryGetDataByTempId(info.tempId, out var disciple))
                disciple.StartHP = info.startHp;
        }
    }
}
