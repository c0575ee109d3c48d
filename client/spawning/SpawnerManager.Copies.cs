namespace Client;

// Seated copies of disciples, who learn in a room while they live on in the school.
sealed partial class SpawnerManager
{
    const int LearningScene = (int)E_SceneIDType.CangJingGe, FirstSeat = 44655;
    const float SeatHeight = 0.14f, HeadOffset = -0.44f;
    const string SeatEffect = "fx_NadisAcupoint_02", EffectFolder = "BuildABs/Effect/";

    public readonly record struct ObjectLoadDataStruct(
        string modelPath, string animOverRes, string name, string uuid, string effectName, float rotationAngle, Vector3 position);

    readonly List<HeadUnitInfo> m_tempHeadUnitInfoList = [];

    /// <summary>Seats a disciple who learns, or takes him away again.</summary>
    public void NotifyLearnSkillResult(bool isSuccess, string uuid)
    {
        if (SceneMgr.sceneID != LearningScene || !PlayerDataMgr.Instance.TryGetData(uuid, out var record))
            return;
        if (!isSuccess)
        {
            RemoveCopy(uuid);
            return;
        }
        string model = Util.CallMethod("CoatardManager.GetModelPathByTempId", record.tempId)?[0] as string ?? "";
        int seat = Util.CallMethod("CoatardManager.GetLearnSkillPos", uuid) is [double number, ..] ? (int)number : 1;
        string actions = Util.CallMethod("CoatardManager.GetActionResByTempId", record.tempId)?[0] as string ?? "";
        var grid = GridManager.Instance;
        // two seats in a row, and a free row behind each
        int row = grid.GetRowByIndex(FirstSeat) - seat + (seat % 2 == 0 ? 2 : 1);
        int column = grid.GetColumnByIndex(FirstSeat) - (seat % 2 == 0 ? 6 : 0);
        m_playerReplisomeDatas.Enqueue(new ObjectLoadDataStruct(model, actions.Replace("a", "ani"), record.name ?? "", uuid, SeatEffect, 0,
            grid.GetWorldCenterPosByIndex(grid.GetGridIndex(row, column)) with { Y = SeatHeight }));
    }

    public void LoadReplisome(ObjectLoadDataStruct data)
    {
        if (!players.IsFree)
            return;
        var load = players.Begin();
        var group = replisomeGroup = replisomeGroup.OrNull() ?? new SceneObject("replisomeGroup");
        ModelLoad.Start(data.modelPath, group.IsAlive, copy => Seat(copy, group, data), ended: load.End);
    }

    void Seat(SceneObject copy, SceneObject group, ObjectLoadDataStruct data)
    {
        copy.Name = $"{copy.InstanceId}_{data.uuid}";
        copy.SetActive(true);
        var place = copy.Transform;
        place.SetParent(group.Transform, keepWorld: false);
        (place.LocalEuler, place.Position) = (new Vector3(0, data.rotationAngle, 0), data.position);
        copy.Get<Animator>()?.Set(GameUtil.GetAnimParamHash("bDazuo"), true);
        ModelLoad.Start(EffectFolder + data.effectName, data.effectName, copy.IsAlive, effect =>
        {
            effect.Name = data.effectName;
            effect.Transform.SetParent(place, keepWorld: false);
            effect.Transform.LocalPosition = new Vector3(0.011f, 0.695f, 0.474f);
        });
        if (HeadUnitInfoMgr.Instance.GetOrCreateHeadInfo(copy.Name, place) is not { } view)
            return;
        view.InitInfo(copy.Name, data.name, E_UnitType.Player, HeadOffset);
        m_tempHeadUnitInfoList.Add(view);
    }

    void RemoveCopy(string uuid)
    {
        var group = replisomeGroup.OrNull()?.Transform;
        for (int i = 0; i < group?.ChildCount; i++)
        {
            var copy = group.Child(i).Object;
            if (!copy.Name.EndsWith("_" + uuid, StringComparison.Ordinal))
                continue;
            m_tempHeadUnitInfoList.RemoveAll(view => view.uid == copy.Name);
            HeadUnitInfoMgr.Instance.RemoveHeadInfo(copy.Name);
            copy.DestroyNow();
            return;
        }
    }

    void ForgetCopies()
    {
        m_playerReplisomeDatas.Clear();
        foreach (var view in m_tempHeadUnitInfoList)
            HeadUnitInfoMgr.Instance.RemoveHeadInfo(view.uid);
        m_tempHeadUnitInfoList.Clear();
        replisomeGroup.OrNull()?.DestroyNow();
        replisomeGroup = null;
    }
}
