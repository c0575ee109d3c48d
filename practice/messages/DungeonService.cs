namespace Practice;

/// <summary>Teams that fight in dungeons. The fight is the game's matter; who may enter, and what it brings, is decided here.</summary>
sealed class DungeonService : Service
{
    const int Dungeon = 11;
    const string Scenes = "SceneTemplate";
    const uint Loot = 3001;

    public DungeonService()
    {
        On(ServerRole.Gate, MessageId.BeginRun, Begin);
        On(ServerRole.Gate, MessageId.EndRun, End);
    }

    /// <summary>A team that was left in a dungeon has gone home by then.</summary>
    static void Begin(Visitor visitor, ByteBuffer body)
    {
        var (team, scene) = (body.ReadUInt32(), body.ReadInt());
        if (Tables.Get(Scenes, (uint)scene, "nSceneType") != Dungeon)
            throw new RefusedException("没有这处秘境");
        if (!visitor.Owner.Disciples.Teams.Has(team))
            throw new RefusedException("没有这支队伍");
        visitor.Owner.Run = new Run { Team = team, Scene = scene };
        visitor.Send(MessageId.RunBegun, answer =>
        {
            answer.WriteUInt32(team);
            answer.WriteInt(scene);
        });
    }

    static void End(Visitor visitor, ByteBuffer body)
    {
        var (team, isWon) = (body.ReadUInt32(), body.ReadBool());
        if (visitor.Owner.Run is not { } run || run.Team != team)
            throw new RefusedException("这支队伍不在秘境里");
        bool isNews = !run.IsOver;
        if (isNews)
        {
            (run.IsOver, run.IsWon, run.Silver) = (true, isWon, isWon ? Tables.Get(Scenes, (uint)run.Scene, "iSilver") : 0);
            if (isWon)
                visitor.Owner.BringHome(team);
        }
        visitor.Send(MessageId.RunEnded, answer =>
        {
            answer.WriteUInt32(team);
            answer.WriteBool(run.IsWon);
            answer.WriteUInt32(run.Silver);
            answer.WriteList(run.IsWon ? [new StoredRecord(Records.GetItemMiniStruct) { ["templateId"] = Loot, ["count"] = 2 }] : []);
        });
        if (!isNews || run.Silver == 0)
            return;
        visitor.Owner[CharacterField.Silver] += run.Silver;
        visitor.SendCharacter(changed: CharacterField.Silver);
    }
}
