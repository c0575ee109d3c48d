using Engine.Headless;
using Practice;
using Tests.School;

namespace Tests.Combat;

/// <summary>Dungeons as the player meets them: chosen in the school, fought, and left again.</summary>
public sealed class DungeonTests
{
    const int Dungeon = 401, Hopeless = 402, MostFrames = 6000;

    /// <summary>Some leave the school by themselves meanwhile. He calls nobody back.</summary>
    [Theory, InlineData(0), InlineData(200), InlineData(600)]
    public void A_new_player_wins_his_first_dungeon_with_those_who_are_marked(int seconds)
    {
        using var school = new PlayedSchool();
        school.Enter();
        school.Pass(seconds);
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        Assert.Matches("同行 [345] 人", PlayedGame.TextOf(PlayedGame.UI("Battle/Choose")!));
        school.Click("Battle/Choose", "window/btnGo");
        End(school, "大获全胜");
    }

    [Fact]
    public void Five_win_a_dungeon_and_lose_the_next()
    {
        using var school = new PlayedSchool();
        school.Enter();
        CallBack(school);
        Go(school, Dungeon);
        school.Pass(3);
        // everybody's bar hangs close over his own head
        var fighter = World.All<PlayerCombatCtrl>()[0];
        var view = HeadUnitInfoMgr.Instance.GetHeadInfo(fighter.uuid)!.mainView;
        float top = PlayedSchool.Pixel(fighter.Transform.Position + new Vector3(0, 1.8f, 0)).Y / Stage.Current.Root.ContentScale;
        Assert.InRange(top - view.Y - view.Child("bloodbar")!.Y, 0, 30);
        End(school, "大获全胜", Scratch);
        school.Game.RunUntil(() => PlayedGame.TextOf(PlayedGame.UI("MainPanel/Main")!).Contains("300"));
        // they come home, and can go again
        school.Pass(60);
        Go(school, Hopeless);
        End(school, "败下阵来");
        school.Pass(60);
        Assert.Equal("", TeamsIn(Dungeon, Hopeless));
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>In the middle of a fight: the connection breaks, the player logs out, and the way into the next one is closed.</summary>
    [Fact]
    public void Whatever_comes_between_the_player_goes_on()
    {
        using var school = new PlayedSchool();
        school.Enter();
        CallBack(school);
        Go(school, Dungeon);
        school.Pass(6);
        // whoever has stayed at home is neither seen nor touched
        MsgEvent.Broadcast(Event_Name.OnClickModel, PlayedSchool.Objects.GetPlayerGos()["c8"]);
        App.RunFrames(2);
        Assert.Null(PlayedGame.UI("BuildingMain/Disciple"));
        school.Server.Drop(ServerRole.Gate);
        school.Pass(3);
        Assert.NotNull(PlayedGame.UI("Tip/Wait"));
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, MostFrames);
        End(school, "大获全胜");
        school.Pass(60);

        Go(school, Dungeon);
        school.Pass(8);
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave()");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        Assert.Null(PlayedGame.UI("Battle/Main"));
        CallBack(school);
        Go(school, Dungeon);
        school.Pass(5);
        school.Click("Battle/Main", "btnLeave");
        school.Click("Battle/Main", "btnLeave");
        End(school, "败下阵来");
        Assert.Empty(school.Game.Errors);
        school.Pass(60);

        LuaHelper.GetLuaManager()!.Lua!.Run("DataTableManager.GetData(401, 'SceneTemplate').szResourceName = 'm499'");
        Choose(school, Dungeon);
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("前路不通"), MostFrames);
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
        school.Pass(60);
        Assert.Equal("", TeamsIn(Dungeon));
    }

    [Fact]
    public void Whoever_quits_in_the_middle_of_a_wave_can_begin_the_next_fight()
    {
        using (var school = new PlayedSchool())
        {
            school.Enter();
            CallBack(school);
            Go(school, Dungeon);
            school.Game.RunUntil(() => World.All<MonsterCombatCtrl>().Exists(monster => monster.hp > 0 && monster.hp < monster.maxHp), MostFrames);
            App.Quit();
            Assert.Empty(school.Game.Errors);
        }
        using var again = new PlayedSchool();
        again.Enter();
        CallBack(again);
        Go(again, Dungeon);
        End(again, "大获全胜");
        Assert.Empty(again.Game.Errors);
    }

    /// <summary>A fight that has been announced would begin a moment later.</summary>
    [Fact]
    public void Whoever_leaves_as_a_wave_comes_and_goes_home_at_once_is_out_of_it()
    {
        using var school = new PlayedSchool();
        school.Enter();
        CallBack(school);
        Go(school, Dungeon);
        school.Pass(6);
        school.Click("Battle/Main", "btnLeave"); // only warns
        World.All<MonsterCombatCtrl>().FindAll(monster => monster.hp > 0).ForEach(monster => monster.DoDeadThing());
        school.Game.RunUntil(() => PlayedGame.TextOf(PlayedGame.UI("Battle/Main")!).Contains("第二波"), MostFrames);
        school.Click("Battle/Main", "btnLeave");
        End(school, "败下阵来");
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Escape_leads_out_of_a_dungeon()
    {
        using var school = new PlayedSchool();
        school.Enter();
        CallBack(school);
        Go(school, Dungeon);
        for (int i = 0; i < 2; i++) // the first press only warns
        {
            ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(WindowEventKind.Key, Text: "Escape"));
            App.RunFrames(30);
        }
        End(school, "败下阵来");
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Whoever_leaves_while_the_player_chooses_is_not_taken_for_granted()
    {
        using var school = new PlayedSchool();
        school.Enter();
        CallBack(school);
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        PlayedSchool.Objects.NotifyInnerTeamExperRisk(301, false, "c6", "", "", "", "");
        school.Click("Battle/Choose", "window/btnGo");
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("叶青竹刚刚离开了"));
        Assert.Contains("同行 4 人", PlayedGame.TextOf(PlayedGame.UI("Battle/Choose")!));
        school.Click("Battle/Choose", "window/btnGo");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null, MostFrames);
    }

    /// <summary>In a window, with the mouse. Pictures of it are kept.</summary>
    [Fact]
    public void Five_win_a_dungeon_on_the_screen()
    {
        using var school = new PlayedSchool(isOnScreen: true);
        school.Enter();
        CallBack(school);
        Go(school, Dungeon);
        for (int wave = 1; wave <= 3; wave++)
        {
            school.Game.RunUntil(() => TranscriptMgr.Instance.curSpawnID == wave && World.All<MonsterCombatCtrl>().Any(monster => monster.hp > 0 && monster.hp < monster.maxHp), MostFrames);
            App.RunFrames(10);
            PlayedSchool.SavePicture("dungeon-wave-" + wave);
        }
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Result") != null, MostFrames);
        App.RunFrames(5);
        PlayedSchool.SavePicture("dungeon-won");
        End(school, "大获全胜");
        App.RunFrames(5);
        PlayedSchool.SavePicture("dungeon-home");
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>At login five are away.</summary>
    static void CallBack(PlayedSchool school)
    {
        school.Click("MainPanel/Main", "btnTeam");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Team") != null);
        school.Click("BuildingMain/Team", "window/btnRecall");
        school.Game.RunUntil(() => Util.GetTeamIdByCoatardUid("c1") == 0);
        school.Click("BuildingMain/Team", "window/btnClose");
    }

    static string TeamsIn(params int[] scenes) => string.Join(", ", PlayerDataMgr.Instance.GetAllTeam().Values
        .Where(team => scenes.Contains(team.sceneId) && !team.IsAtHome).Select(team => $"{team.teamId} in {team.sceneId}"));

    static void Go(PlayedSchool school, int scene)
    {
        Choose(school, scene);
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
    }

    static void Choose(PlayedSchool school, int scene)
    {
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        var window = (UIComponent)((UIComponent)PlayedGame.UI("Battle/Choose")!).Child("window")!;
        school.Click(((UIComponent)window.Child("places")!).At(scene - Dungeon));
        Assert.Equal("同行 5 人", ((UIText)window.Child("txtCount")!).Text);
        school.Click(window.Child("btnGo")!);
    }

    /// <param name="look">Before the player goes home.</param>
    static void End(PlayedSchool school, string outcome, Action<PlayedSchool>? look = null)
    {
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Result") != null, MostFrames);
        Assert.Contains(outcome, PlayedGame.TextOf(PlayedGame.UI("Battle/Result")!));
        look?.Invoke(school);
        school.Click("Battle/Result", "window/btnBack");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
        Assert.Equal(GameConst.MainSceneID, LuaHelper.GetSceneManager()!.sceneID);
    }

    /// <summary>What the team brings lies under a card.</summary>
    static void Scratch(PlayedSchool school)
    {
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Card") != null);
        var card = (UIComponent)PlayedGame.UI("Tip/Card")!;
        for (int y = 20; y <= card.Height + 20; y += 20)
            school.Drag(Pixel(2, y), Pixel(card.Width - 20, y));
        school.Game.RunUntil(() => card.Child("picture")!.Alpha == 0);

        Vector2 Pixel(float x, float y) => card.ToRoot(new Vector2(x, y)) * Stage.Current.Root.ContentScale;
    }
}
