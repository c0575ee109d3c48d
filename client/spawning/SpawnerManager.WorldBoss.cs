namespace Client;

// The boss of all schools stands where its activity says, or else where its scene does.
sealed partial class SpawnerManager
{
    const ACTIVITY_TYPE BossActivity = ACTIVITY_TYPE.AT_WORLDBOSS;

    void OnActivityStart(ACTIVITY_TYPE actType)
    {
        if (actType != BossActivity || SceneMgr.sceneType != E_SceneType.WorldBoss)
            return;
        using var own = ActivityMgr.Instance.TryGetActivityData(BossActivity, out var boss)
            ? Util.CallMethod("CombatManager.GetWorldBossActivityBiologyInfo", boss.actId)?[0] as LuaTable : null;
        using var scene = own == null ? Tables.Row(SceneData.Find(SceneMgr.sceneID)?.MonsterSceneId ?? 0, PeopleTable) : null;
        if ((own ?? scene) is not { } source)
            return;
        using var points = source["szPoint"] as LuaTable;
        using var units = source["szPointMonster"] as LuaTable;
        int number = 0;
        foreach (object? entry in points?.ToArray() ?? [])
        {
            if (entry is not LuaTable table)
                continue;
            var point = new ScenePoint(++number, table);
            using var entries = units?[number] as LuaTable;
            using var unit = entries?[1] as LuaTable;
            if (unit != null)
                SpawnBosses(point, unit);
        }
    }

    void SpawnBosses(ScenePoint point, LuaTable unit)
    {
        uint id = (uint)unit.Whole("id");
        if (BiologyRow.Require(id) is not { } row)
            return;
        var place = GridManager.Instance.GetWorldCenterPosByIndex(point.Cell) with { Y = point.Height };
        float scale = unit["iScale"] == null ? row.Scale : unit.Number("iScale");
        for (int i = unit.Whole("count"); i > 0; i--)
            CheckWorldBossInfo(id, point.Cell, row, place, scale);
    }

    public void CheckWorldBossInfo(uint biologyId, int gridIndex, BiologyRow row, Vector3 bornPos, float scale)
    {
        string uid = $"WorldBoss_{biologyId}_{row.Level}";
        if (!MonsterDataMgr.Instance.TryGetData(uid, out var record))
        {
            ActivityMgr.Instance.TryGetActivityData(BossActivity, out var boss);
            record = new MonsterData
            {
                tempId = biologyId, name = row.Name, level = row.Level, title = row.Title, uid = uid, modelID = row.ModelId, bornPoint = bornPos,
                curHP = boss?.curHp ?? row.HitPoints, maxHP = boss?.maxHp ?? row.HitPoints, isShowPercentBar = GameConst.isEnemyBarShowPercent,
            };
            ResetMonsterSkillInfo(record, E_ObjectType.WorldBoss);
            MonsterDataMgr.Instance.AddData(uid, record);
        }
        // the disciples line up round his place, and some of them may be there before he is
        ActivityMgr.Instance.RefreshActivityInfo(BossActivity, uid, gridIndex, record.bornPoint.Y, null);
        new BossLoad(this, monsters, record, gridIndex, row, scale).Start();
    }
}
