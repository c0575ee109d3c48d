using Tests.Interface;

namespace Tests.Spawning;

/// <summary>People come into a scene, can be talked to, and go with it.</summary>
public class PeopleTests : HeadTest
{
    public PeopleTests()
    {
        ContentTypes.Add(typeof(PeopleTests).Assembly);
        Pack("BuildABs/Model/person", [], ("person.object", """
            object person
              component BoxShape size=1,2,1
              object HeadPoint position=0,2,0
            """));
        Pack("BuildABs/Config/AIGraph/ai_RambleNPC", [], ("ai_RambleNPC.tree", "TreeStep frames=500"));
        Start();
        Script("""
            tables.SceneTemplate = { [101] = { nSceneType = 1, iMonsterSceneId = 101 }, [203] = { nSceneType = 2, iMonsterSceneId = 0 } }
            tables.SceneBiologyTemplate = { [101] = {
              szPoint = { { iPosIndex = 41488, r = 1, y = 0.02 }, { iPosIndex = 41791, r = 1, y = 0.02 } },
              szPointMonster = { { { id = 119, count = 1 } }, { { id = 121, count = 2 } } } } }
            tables.BiologyTemplate[119] = { iType = 3, iModel = 4001, iScale = 1, iRotation = 90, szName = 'Wu', szTitle = 'Steward', szHeadGui = '' }
            tables.BiologyTemplate[121] = { iType = 10, iModel = 4001, iScale = 1, szName = 'Lu' }
            tables.ClientModelTemplate = { [4001] = { szModelName = 'person' } }
            function DataTableManager.GetData(id, name, field)
              local row = tables[name][id]
              return row and field and row[field] or row
            end
            function DataTableManager.GetDeepValue(id, name, field, n, m) return tables[name][id][field][n][m] end
            open = {}
            FunctionManager.IsOpenNPC = function(id) return id == 121 or open[id] == true end
            GuideManager = { CheckTriggerArrow3DGuide = function() end }
            CoatardManager = {}
            """);
        Scene.sceneID = 101;
    }

    static SpawnerManager Spawner => LuaHelper.GetSpawnerManager()!;

    static NpcCombatCtrl[] People => [.. Spawner.NpcCtrlsDict.Values.OrderBy(person => person.unitData.tempId)];

    void Enter()
    {
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 101);
        Assert.True(App.RunUntil(() => People.Length == 3, 60));
    }

    [Fact]
    public void People_stand_at_their_places_and_wait_until_they_are_open()
    {
        Enter();
        var steward = People[0];
        Assert.Equal(("「Steward·Wu」", false, 90f), (steward.unitData.name, steward.Object.Active, MathF.Round(steward.Transform.Euler.Y)));
        Assert.Equal(GridManager.Instance.GetWorldCenterPosByIndex(41488) with { Y = 0.02f }, steward.Transform.Position);
        Assert.True(App.RunUntil(() => People[1..].All(wanderer => wanderer.Object.Get<TreeOwner>() is { IsRunning: true }), 30));
        Assert.False(Units.TryGetHeadInfo(steward.uuid, out var view) && view.IsActive());

        Util.CheckActiveNpcOpenInfo(119, null);
        App.RunFrames(1);
        Assert.True(steward.Object.ActiveInScene && Units.TryGetHeadInfo(steward.uuid, out view) && view.IsActive());
        Assert.Equal("Npc", steward.Object.Tag);
        Assert.Empty(Errors);
    }

    [Fact]
    public void People_go_with_their_scene_and_nobody_comes_late()
    {
        Enter();
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 101);
        App.RunFrames(1);
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 203);
        App.RunFrames(20);
        Assert.Equal((0, 0), (People.Length, Spawner.npcGroup!.Transform.ChildCount));
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 203);
        App.RunFrames(5);
        Enter();
        Assert.Equal(3, Spawner.npcGroup!.Transform.ChildCount);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_name_belongs_to_whoever_was_placed_last()
    {
        Place("a");
        Place("b");
        Place("b");
        App.RunFrames(20);
        Assert.Equal("b", Gatekeepers().Single().uuid);
        Place("b");
        Place("c");
        App.RunFrames(20);
        var keeper = Gatekeepers().Single();
        Assert.Equal(("c", 1f, 3f, 1), (keeper.uuid, keeper.Transform.Position.X, keeper.Transform.Position.Z, keeper.showCtrlIndex));
        Assert.True(Units.TryGetHeadInfo("c", out _));
        Assert.False(Units.TryGetHeadInfo("b", out _));

        Place("d");
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 101, 203);
        App.RunFrames(20);
        Assert.Empty(Gatekeepers());
        Assert.Empty(Errors);

        void Place(string uuid) =>
            Script($"Util.LoadSpecNpc {{ {{ uuid = '{uuid}', objName = 'gatekeeper', modelId = 4001, x = 1, y = 2, z = 3, name = 'Keeper', tempId = 122 }} }}");

        static NpcCombatCtrl[] Gatekeepers() => [.. Spawner.specNpcGroup!.AllBelow<NpcCombatCtrl>()];
    }

    [Fact]
    public void Somebody_whose_model_was_missing_comes_with_the_next_call()
    {
        Enter();
        foreach (int model in new[] { 9999, 4001 })
        {
            Script($"Util.LoadSpecNpc {{ {{ uuid = 'a', objName = 'gatekeeper', modelId = {model}, name = 'Keeper', tempId = 122 }} }}");
            App.RunFrames(20);
        }
        Assert.Single(Spawner.specNpcGroup!.AllBelow<NpcCombatCtrl>());
    }

    [Fact]
    public void Only_the_last_load_of_a_lane_counts_and_each_ends_once()
    {
        var lane = new LoadLane();
        var (first, second) = (lane.Begin(), lane.Begin());
        first.End();
        first.End();
        Assert.False(lane.IsFree);
        lane.GiveUp();
        var third = lane.Begin();
        second.End();
        Assert.False(lane.IsFree);
        third.End();
        Assert.True(lane.IsFree);
    }
}
