namespace Client;

// Who stands in a scene when the player enters it.
sealed partial class SpawnerManager
{
    const string PeopleTable = "SceneBiologyTemplate";

    void OnStartPreLoadModel(int sceneID)
    {
        if (SceneData.Find(sceneID) is not { } scene)
            return;
        CheckGroupGo();
        SceneMgr.sceneType = scene.Type;
        if (scene.MonsterSceneId < 1 || scene.Type is not (E_SceneType.Main or E_SceneType.Indoor))
            return;
        npcs.GiveUp();
        using var points = DataTableMgr.GetData(scene.MonsterSceneId, PeopleTable, "szPoint");
        int number = 0;
        foreach (object? entry in points?.ToArray() ?? [])
        {
            number++;
            using var point = entry as LuaTable;
            using var who = DataTableMgr.GetDeepData(scene.MonsterSceneId, PeopleTable, "szPointMonster", number, 1);
            if (point == null || who == null)
                continue;
            var place = GridManager.Instance.GetWorldCenterPosByIndex(point.Whole("iPosIndex")) with { Y = point.Number("y") };
            for (int i = who.Whole("count"); i > 0; i--)
                QueueNpc((uint)who.Whole("id"), point.Whole("iPosIndex"), place);
        }
    }

    void QueueNpc(uint id, int cell, Vector3 place)
    {
        if (BiologyRow.Find(id) is not { } row)
            LogUtil.LogError("生物表中找不到对应的数据，ID：" + id);
        else if (row.Type is E_ObjectType.Npc or E_ObjectType.RambleNPC)
            m_npcDatas.Enqueue(new NpcData
            {
                objectType = row.Type, tempId = id, gridIndex = cell, position = place, rotation = new Vector3(0, row.Rotation, 0), isOpen = false,
                name = row.Title.Length == 0 ? row.Name : $"「{row.Title}·{row.Name}」",
            });
    }
}
