namespace Tests.School;

/// <summary>The player's school and the server's stay the same one, whatever comes in between.</summary>
public sealed class SavedSchoolTests : IDisposable
{
    readonly PlayedSchool school = new();

    public SavedSchoolTests() => school.Enter();

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    static BuildDataMgr Store => BuildDataMgr.Instance;

    [Fact]
    public void A_row_of_walls_moves_along_itself()
    {
        school.TakeUp("b10");
        school.ClickMenu("btnSelectGos");
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.BuildData?.buildTypeId == BuildData.WallGroup);
        var group = SchoolLayoutEditorPanel.Instance.SelectBuildModel!;
        school.Drag(PlayedSchool.Pixel(group.Position + Vector3.UnitY), PlayedSchool.Pixel("b1"));
        school.ClickMenu("btnSure");
        Assert.Contains("放不下", PlayedGame.TextOf(PlayedGame.UI("Tip/Main")!));
        school.Drag(PlayedSchool.Pixel(group.Position + Vector3.UnitY), PlayedSchool.Pixel(43010));
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Agree();
        Assert.Equal(["b10 50059 43009 0", "b11 50059 43010 0", "b12 50059 43011 0"], PlayedSchool.Known().Where(line => line.Contains(" 50059 ")));
    }

    [Fact]
    public void Two_of_a_kind_change_places()
    {
        Carry("b10", 42420);
        Carry("b12", 43008);
        school.TakeUp("b10");
        school.Drag(PlayedSchool.Pixel("b10"), PlayedSchool.Pixel(43010));
        school.ClickMenu("btnRotLeft");
        school.ClickMenu("btnSure");
        Save();
        Assert.Equal(["b10 50059 43008 0", "b11 50059 43009 0", "b12 50059 43010 90"], PlayedSchool.Known().Where(line => line.Contains(" 50059 ")));
        Assert.Equal(90, PlayedSchool.Building("b12").Transform.Child(0).LocalEuler.Y, 3);
    }

    [Fact]
    public void A_hall_that_is_finished_while_it_has_been_moved_goes_back_and_nothing_wrong_is_asked()
    {
        Script("Network.Send('Upgrade', { uid = 'b1' })");
        school.Game.RunUntil(() => PlayedSchool.Building("b1").BuildData!.buildState == BuildState.InUpgrade);
        Carry("b1", 43600);
        school.Pass(31);
        school.Game.RunUntil(() => PlayedSchool.Building("b1").Name.StartsWith("build_hall_02", StringComparison.Ordinal));
        school.Agree();
        Assert.Contains("升到了", PlayedGame.TextOf(PlayedGame.UI("Tip/Main")!));
        Carry("b1", 43600);
        Save();
        Assert.Contains("b1 10102 43600 0", PlayedSchool.Known());
    }

    [Fact]
    public void Of_two_upgrades_the_last_one_shows_and_one_without_a_new_model_is_placed()
    {
        Script("""
            local function update(uid, id, cell)
              Util.UpdateBuildDetail({ m_build_uuid = uid, m_build_id = id, m_build_pos = cell }, DataTableManager.GetData(id, 'BuildingTemplate'))
            end
            update('b1', 10102, 40288)
            update('b1', 10101, 40288)
            update('b2', 10300, 42376)
            """);
        App.RunFrames(20);
        Assert.StartsWith("build_hall_01", PlayedSchool.Building("b1").Name);
        Assert.Equal((42376, 42376), (PlayedSchool.Building("b2").GetGridIndexByCurPos(), PlayedSchool.Building("b2").InitOldGridIndex));
        Assert.Equal(0, Store.CurInBuildCount - 1); // the herb garden
    }

    [Fact]
    public void What_the_server_refuses_goes_from_the_screen()
    {
        int before = Buildings.Instance.Group.Transform.ChildCount;
        school.Server.Refusal = "现在不行";
        school.Order("福神");
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Main") != null);
        App.RunFrames(5);
        Assert.Equal((before, 13), (Buildings.Instance.Group.Transform.ChildCount, PlayedSchool.Known().Length));

        Carry("b2", 42376);
        school.TakeUp("b9");
        school.ClickMenu("btnDeleteDecorate");
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("b9") != null && PlayedSchool.Building("b2").GetGridIndexByCurPos() == 40576);
        school.TakeUp("b9");
        school.Click("BuildingMain/Editor", "bar/btnStore");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("b9") != null);
        school.Server.Refusal = null;
        school.Agree();
    }

    [Fact]
    public void A_move_that_was_lost_with_the_connection_is_taken_back()
    {
        Carry("b2", 42376);
        school.Server.IsSilent = true;
        school.Click("BuildingMain/Editor", "bar/btnSave");
        App.RunFrames(3);
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Server.IsSilent = false;
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null, 900);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 900);
        school.Agree();
        Assert.Equal(40576, PlayedSchool.Building("b2").GetGridIndexByCurPos());
    }

    [Fact]
    public void What_was_not_saved_is_forgotten_for_good()
    {
        Carry("b2", 42376);
        Carry("b9", 42388);
        school.TakeUp("b9");
        school.ClickMenu("btnDeleteDecorate");
        school.Click("BuildingMain/Editor", "bar/btnLeave");
        school.Pass(1);
        school.Click("BuildingMain/Editor", "bar/btnLeave");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("b9") != null);
        Assert.Equal(42093, PlayedSchool.Building("b9").GetGridIndexByCurPos());
        school.TakeUp("b2");
        school.ClickMenu("btnCancel");
        Assert.Equal(40576, PlayedSchool.Building("b2").GetGridIndexByCurPos());
        Save();
    }

    [Fact]
    public void A_new_building_takes_nothing_away_that_was_begun_before()
    {
        // a lantern from the box is in the hand when the player chooses a new one
        school.TakeUp("b2");
        school.ClickMenu("btnCancel");
        PlayedSchool.Objects.PlaceStorageBoxBuild(50001);
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == "b13");
        school.Settle();
        school.ClickMenu("btnRotLeft");
        PlayedSchool.Objects.AddTempBuildUnit(50000);
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == "tempBuildUnit");
        Assert.True(PlayedSchool.Objects.GetBuildingGo("b13") == null && Store.GetBuildDataDict()["b13"] is { isStorage: true, gridIndex: -9999 });

        // it is built when the layout is saved with it in the hand
        school.Settle();
        school.Drag(PlayedSchool.Pixel("tempBuildUnit"), PlayedSchool.Pixel(42100));
        Save();
        school.Game.RunUntil(() => Store.ContainsData("b14"));
        Assert.Equal(42100, PlayedSchool.Building("b14").GridIndex);

        // a house that finds its place ends the editor, and what was moved before is kept
        Carry("b2", 42376);
        PlayedSchool.Objects.AddTempBuildUnit(11500);
        school.Game.RunUntil(() => Store.ContainsData("b15"));
        school.Agree();
        Assert.Equal((42376, false), (PlayedSchool.Building("b2").GridIndex, Util.IsLayoutEditorOpening()));
    }

    [Fact]
    public void What_changes_while_the_player_is_in_a_room_stands_there_when_he_comes_back()
    {
        var scenes = LuaHelper.GetSceneManager()!;
        Script("Network.Send('Upgrade', { uid = 'b1' })");
        school.Game.RunUntil(() => PlayedSchool.Building("b1").BuildData!.buildState == BuildState.InUpgrade);
        (scenes.sceneType, scenes.prevSceneID) = (E_SceneType.Indoor, 201);
        Buildings.Instance.Group.SetActive(false);
        school.Pass(31);
        Script("Util.UpdateBuildDetail({ m_build_uuid = 'x', m_build_id = 11501, m_build_pos = 42388 }, DataTableManager.GetData(11501, 'BuildingTemplate'))");
        App.RunFrames(20);
        Assert.Null(PlayedSchool.Objects.GetBuildingGo("x"));

        scenes.sceneType = E_SceneType.Main;
        Buildings.Instance.Group.SetActive(true);
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, GameConst.MainSceneID);
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("x") != null);
        App.RunFrames(5);
        Assert.StartsWith("build_hall_02", PlayedSchool.Building("b1").Name);
        Assert.Equal((14, 40288), (PlayedSchool.Objects.GetBuildingGoDict().Count + 1, PlayedSchool.Building("b1").GetGridIndexByCurPos()));
    }

    [Fact]
    public void Whoever_found_no_way_looks_again_when_buildings_have_been_moved()
    {
        school.Game.RunUntil(() => PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault("c1")?.Get<PlayerUnitCtrl>()?.BehaviourTreeOwner!.IsRunning == true, 900);
        var lost = PlayedSchool.Objects.GetPlayerGos()["c1"].Get<PlayerUnitCtrl>()!;
        for (int i = 0; i < 3; i++)
            lost.OnFindAITargetPathError(true);
        school.Pass(10);
        Assert.False(lost.BehaviourTreeOwner!.IsRunning);
        Carry("b2", 42376);
        Save();
        Assert.True(lost.BehaviourTreeOwner.IsRunning);
    }

    [Fact]
    public void Each_of_two_forges_is_upgraded_by_itself()
    {
        school.Order("炼器坊");
        school.Game.RunUntil(() => Store.ContainsData("b14"));
        Assert.NotEqual(40576, PlayedSchool.Building("b14").GridIndex);
        school.Pass(31);
        foreach (string forge in new[] { "b2", "b14" })
        {
            school.LookAt(forge);
            Assert.True(HeadBuildInfoMgr.Instance.TryGetHeadInfo(forge, out var view));
            school.Click(view.mainView.Child("btnSeeds")!);
            school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
            school.Click("BuildingMain/Oper", "window/btnDo");
            school.Game.RunUntil(() => PlayedSchool.Building(forge).BuildData!.buildState == BuildState.InUpgrade);
        }
    }

    void Carry(string uid, int cell)
    {
        school.TakeUp(uid);
        school.Drag(PlayedSchool.Pixel(uid), PlayedSchool.Pixel(cell));
        Assert.True(PlayedSchool.Building(uid).IsCanPlace());
        school.ClickMenu("btnSure");
        Assert.Equal(cell, PlayedSchool.Building(uid).GridIndex);
    }

    void Save()
    {
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Agree();
    }

    static void Script(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);
}
