namespace Tests.Disciples;

public class ManagerTests : Resources.ResourceTest
{
    public ManagerTests()
    {
        foreach (string tree in new[] { "ai_Ramble", "ai_DaZuo", "ai_Dancing" })
            Pack("BuildABs/Config/AIGraph/" + tree, [], (tree + ".tree", "sequence"));
        Start();
        var scripts = LuaHelper.GetLuaManager()!;
        scripts.InitLuaEnv();
        scripts.Lua!.Run("""
            tables = { ServerParameter = {} }
            DataTableManager = { GetData = function(id, name) return tables[name] and tables[name][id] end }
            done = {}
            TaskManager = { GetTaskIsFinish = function(id) return done[id] == true end }
            """);
        App.RunFrames(1);
    }

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    [Fact]
    public void Trees_come_one_after_another_and_everybody_is_answered_once()
    {
        var answers = new List<string>();
        foreach (string name in new[] { "ai_Ramble", "ai_None", "ai_DaZuo", "ai_Ramble", "ai_Dancing" })
            Minds.LoadAI(name, tree => answers.Add($"{name} {tree != null}"));
        Assert.Empty(answers);
        Assert.True(App.RunUntil(() => answers.Count > 0, 30));
        Minds.LoadAI("ai_Ramble", tree => answers.Add("at once"));
        Assert.Equal(["ai_Ramble True", "at once"], answers);
        Assert.True(App.RunUntil(() => !Minds.m_isLoadingAI, 60));
        Assert.Equal(["ai_Ramble True", "at once", "ai_None False", "ai_DaZuo True", "ai_Ramble True", "ai_Dancing True"], answers);
    }

    [Fact]
    public void A_change_of_scene_lets_nobody_wait_for_ever()
    {
        var answers = new List<string>();
        Minds.LoadAI("ai_Ramble", tree => answers.Add($"first {tree != null}"));
        Minds.LoadAI("ai_Ramble", tree => answers.Add($"second {tree != null}"));
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 203);
        Assert.Equal(["first False"], answers);
        Assert.True(App.RunUntil(() => !Minds.m_isLoadingAI, 60));
        Assert.Equal(["first False", "second True"], answers);
    }

    [Fact]
    public void Requests_run_late_in_the_frame_but_not_while_the_connection_is_lost()
    {
        var done = new List<string>();
        MsgEvent.Broadcast(Event_Name.OnStartReConnecting);
        Minds.EnqueueReqExcuteAI("a", E_AIType.DaZuo, type =>
        {
            done.Add("a " + type);
            Minds.RemoveReqExcuteAI("b");
            Minds.EnqueueReqExcuteAI("d", E_AIType.Ramble, _ => done.Add("d"));
        });
        Minds.EnqueueReqExcuteAI("b", E_AIType.Ramble, _ => done.Add("b"));
        Minds.EnqueueReqExcuteAI("c", E_AIType.Ramble, _ => throw new InvalidOperationException());
        App.RunFrames(2);
        Assert.Empty(done);
        MsgEvent.Broadcast(Event_Name.OnReConnectingSuccess);
        App.RunFrames(1);
        Assert.Equal(["a DaZuo", "d"], done);
    }

    [Fact]
    public void Closed_activities_open_for_good()
    {
        LuaHelper.GetLuaManager()!.Lua!.Run("tables.ServerParameter[601] = { szValue = '5,1,3;6,2,77;nonsense;5,10,0;8,10,0;' }");
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 100, 101);
        Assert.Equal([false, false, false, true], Open());
        QVGlobalData.Instance.schoolLevel = 3;
        LuaHelper.GetLuaManager()!.Lua!.Run("done[77] = true");
        Assert.Equal([true, true, false, true], Open());
        QVGlobalData.Instance.schoolLevel = 1;
        Minds.UnopenJoiningTeamAI();
        Assert.Equal([true, true, false, false], Open());
        Minds.OpenJoiningTeamAI();
        Assert.True(Minds.IsOpenAI(E_AIType.JoinTeam));

        static bool[] Open() =>
            [.. new[] { E_AIType.BuyWeapon, E_AIType.Ramble, E_AIType.ExperRisk, E_AIType.JoinTeam }.Select(Minds.IsOpenAI)];
    }
}
