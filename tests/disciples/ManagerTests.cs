namespace Tests.Disciples;

public class ManagerTests : Resources.ResourceTest
{
    public ManagerTests()
    {
        ContentTypes.Add(typeof(PlayerAIManager).Assembly);
        foreach (string tree in new[] { "ai_Ramble", "ai_DaZuo", "ai_Dancing" })
            Pack("BuildABs/Config/AIGraph/" + tree, [], (tree + ".tree", "TreeStep"));
        ContentTypes.Add(typeof(ManagerTests).Assembly);
        Start();
        var scripts = LuaHelper.GetLuaManager()!;
        scripts.InitLuaEnv();
        scripts.Lua!.Run("""
            tables = { ServerParameter = {} }
            DataTableManager = {
              GetData = function(id, name) return tables[name] and tables[name][id] end,
              GetAllData = function(name) return tables[name] end,
            }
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
        Script("tables.ServerParameter[601] = { szValue = '5,1,3;6,2,77;nonsense;5,10,0;8,10,0;' }");
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 100, 101);
        Assert.Equal([false, false, false, true], Open());
        QVGlobalData.Instance.schoolLevel = 3;
        Script("done[77] = true");
        Assert.Equal([true, true, false, true], Open());
        QVGlobalData.Instance.schoolLevel = 1;
        Minds.UnopenJoiningTeamAI();
        Assert.Equal([true, true, false, false], Open());
        Minds.OpenJoiningTeamAI();
        Assert.True(Minds.IsOpenAI(E_AIType.JoinTeam));

        static bool[] Open() =>
            [.. new[] { E_AIType.BuyWeapon, E_AIType.Ramble, E_AIType.ExperRisk, E_AIType.JoinTeam }.Select(Minds.IsOpenAI)];
    }

    [Fact]
    public void Chances_depend_on_strength_and_leave_somebody_something_to_do()
    {
        Script("""
            for id = 115, 118 do
              tables.ServerParameter[id] = { szValue = '6,6000,x,0;5,1450,,' .. id .. ';broken;1,2501,0,20;5,1,0,7;' }
            end
            """);
        Assert.Equal([118, 118, 118, 117, 117, 118, 116, 116, 118, 115], new[] { -5, 100, 105, 110, 290, 295, 300, 590, 595, 600 }
            .Select(strength => Minds.GetAITempCoolTime(strength, E_AIType.BuyWeapon)));
        Assert.Equal(0, Minds.GetAITempCoolTime(0, E_AIType.Dancing));
        Assert.Equal([60, 15, 26, 1], Minds.GetAICoolDataList(0).Select(line => line.probaValue));

        var rest = Minds.GetAICoolDataList(0, [E_AIType.BuyWeapon], out int deducted);
        Assert.Equal((16, "Ramble DaZuo"), (deducted, Names(rest)));
        rest = Minds.GetAICoolDataList(0, [E_AIType.BuyWeapon, E_AIType.Ramble, E_AIType.DaZuo], out deducted);
        Assert.Equal((42, "Ramble"), (deducted, Names(rest)));

        static string Names(List<AICooldownData> table) => string.Join(' ', table.Select(line => line.aiType));
    }

    [Fact]
    public void Shops_are_where_buildings_stand_and_where_the_table_says_when_they_do_not()
    {
        Script("tables.BuildingTemplate = { [9] = { nBuildCateGory = 1, nBuildTypeId = 3, nGridIndex = 400 }, [2] = { nBuildCateGory = 1, nBuildTypeId = 3, nGridIndex = 105 } }");
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(300, 0, 340), spacing = new Vector3(2) });
        Assert.Equal(Vector3.Zero, Minds.GetIndoorEnterPos(E_AIType.BuyWeapon));
        LuaHelper.GetSceneManager()!.sceneID = 101;
        Assert.Equal(GridManager.Instance.GetWorldCenterPosByIndex(105) with { Y = 1.54f }, Minds.GetIndoorEnterPos(E_AIType.BuyWeapon));
        Assert.False(Minds.CheckCanExcuteAI(E_AIType.BuyWeapon));
        Assert.True(Minds.CheckCanExcuteAI(E_AIType.Ramble));

        BuildDataMgr.Instance.AddData("forge", new BuildData { uid = "forge", tempId = 9, buildCategory = 1, buildTypeId = 3 });
        var forge = LuaHelper.GetObjectManager()!.GetBuildingGoDict()["forge"] = new SceneObject("forge");
        forge.Transform.Position = new Vector3(5, 2, 5);
        new SceneObject("npcPoint", new SceneObject("model", forge.Transform).Transform).Transform.LocalPosition = new Vector3(0, 0, 3);
        MsgEvent.Broadcast(Event_Name.OnUpdateIndoorEnterPos, 3, new Vector3(7, 1, 9));
        Assert.Equal(new Vector3(7, 2, 9), Minds.GetIndoorEnterPos(E_AIType.BuyXuanXingShi));
        Assert.Equal(new Vector3(5, 2, 8), Minds.GetBuildMainNPCPos(E_AIType.BuyWeapon));
        Assert.True(Minds.CheckCanExcuteAI(E_AIType.BuyWeapon));
    }

    [Fact]
    public void Places_to_heal_are_given_back()
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(300, 0, 340), spacing = new Vector3(2) });
        var patients = Enumerable.Range(0, 38).Select(_ => new SceneObject("patient")).ToArray();
        var places = patients.Select(Minds.GetHealCenterPoint).ToArray();
        Assert.Equal(36, places.Distinct().Count());
        Assert.Equal(places[35], places[37]);
        Assert.All(places, place => Assert.InRange(Vector3.Distance(place, places[16]), 0, 20));
        Minds.RemoveHealPointByGo(patients[4]);
        Assert.Equal(places[4], Minds.GetHealCenterPoint(patients[37]));
    }

    static void Script(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);
}
