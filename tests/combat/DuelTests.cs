using Practice;
using Tests.School;

namespace Tests.Combat;

/// <summary>Fights with other schools as the player meets them.</summary>
public sealed class DuelTests : IDisposable
{
    readonly PlayedSchool school = new();

    readonly string[] known;

    public DuelTests()
    {
        school.Enter();
        known = PlayedSchool.Known();
    }

    public void Dispose() => school.Dispose();

    static CombatUnitCtrl[] Fighters => [.. World.All<CombatUnitCtrl>().Where(unit => unit.aiController != null)];

    /// <summary>The weakest school is beaten, the strongest is not, and what is skipped ends the same.</summary>
    [Fact]
    public void Schools_are_challenged_one_after_the_other()
    {
        Challenge(1, "btnGo");
        Assert.Contains("技高一筹", WaitForEnd());
        Assert.All(Fighters.Where(unit => unit.UnitType == E_UnitType.Robot), robot => Assert.Equal(0, robot.hp));
        // nobody goes on with the fight, and the fallen do not get up
        App.RunFrames(120);
        Assert.All(Fighters, unit => Assert.Equal(unit.hp > 0 ? E_AIFSMState.CombatVictory : E_AIFSMState.Dead, unit.aiController!.AIFSMMgr.CurFSMState));
        // the two of that school have struck once, both the same
        Assert.Equal([852, 924, 936, 948, 960], Fighters.Where(unit => unit.UnitType == E_UnitType.Player).Select(disciple => disciple.hp).Order());
        GoHome();
        Challenge(2, "btnGo");
        school.Game.RunUntil(() => ((UIComponent)PlayedGame.UI("Battle/Main")!).Child("btnSkip")!.Visible, 1800);
        school.Click("Battle/Main", "btnSkip");
        Assert.Contains("略逊一筹", WaitForEnd());
        // it was skipped before the first blow, and does not begin after its end
        App.RunFrames(60);
        Assert.All(Fighters.Where(unit => unit.hp > 0), unit => Assert.True(unit.aiController!.IsForceStopAttack));
        GoHome();
    }

    [Fact]
    public void One_can_watch_others_and_foresee_a_dungeon()
    {
        Challenge(1, "btnWatch");
        Assert.Contains("天枢宗得胜", WaitForEnd());
        GoHome();
        Foresee(1);
        Assert.Contains("败下阵来", WaitForEnd());
        Assert.DoesNotContain(Fighters, unit => unit.UnitType == E_UnitType.Player && unit.hp > 0);
        GoHome();

        // wave by wave, in which the disciples lose as much as the server has reckoned
        Foresee(0);
        var fallen = new HashSet<string>();
        while (PlayedGame.UI("Battle/Result") == null && Clock.Now < 10000)
        {
            fallen.UnionWith(World.All<MonsterCombatCtrl>().Where(monster => monster.hp < monster.maxHp).Select(monster => monster.uuid));
            App.RunFrames(1);
        }
        Assert.Equal(2 + 2 + 1, fallen.Count);
        Assert.Contains("大获全胜", WaitForEnd());
        GoHome();
    }

    [Fact]
    public void A_fight_in_which_the_player_has_nobody_ends_too()
    {
        foreach (var disciple in PlayerDataMgr.Instance.GetPlayerDataList().ToArray())
            Util.DiscardCoatard(disciple.uid!);
        Challenge(1, "btnGo");
        Assert.Contains("技高一筹", WaitForEnd());
        GoHome();
    }

    /// <summary>The key for "back" may be pressed in the very frame in which the answer comes.</summary>
    [Fact]
    public void A_duel_that_is_left_at_once_leaves_no_team()
    {
        LuaHelper.GetLuaManager()!.Lua!.Run("""
            local panel = require 'UI.Battle.DuelPanel'
            local open = panel.Open
            function panel.Open(...)
              open(...)
              hasLeft = Outing.Back()
            end
            Duels.Challenge(10002)
            """);
        school.Game.RunUntil(() => LuaHelper.GetLuaManager()!.Lua!.Run("return hasLeft")![0] is true);
        school.Pass(3);
        Assert.DoesNotContain(PlayerDataMgr.Instance.GetAllTeam().Values, team => team.battleType is E_TeamBattleType.Robot or E_TeamBattleType.School);
        Assert.Empty(Fighters);
    }

    [Fact]
    public void A_dungeon_that_was_foreseen_and_cannot_be_begun_is_forgotten()
    {
        PlayedSchool.Objects.GetPlayerGos()["c6"].Get<PlayerUnitCtrl>()!.ForceExcuteAI(E_AIType.JoinTeam, GameConst.MainSceneID, true);
        school.Game.RunUntil(() => Util.GetTeamIdByCoatardUid("c6") > 0);
        LuaHelper.GetLuaManager()!.Lua!.Run("Duels.Foresee(402)");
        school.Pass(3);
        Assert.Equal((GameConst.MainSceneID, false), (LuaHelper.GetSceneManager()!.sceneID, TranscriptMgr.Instance.IsSimulRoundCombat));
    }

    void Foresee(int place)
    {
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("Battle/Choose")!).Child("window")!).Child("places")!).At(place));
        school.Click("Battle/Choose", "window/btnForesee");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null, 1800);
    }

    /// <summary>While all ride up, while they fight, and over the result.</summary>
    [Theory, InlineData(0), InlineData(5), InlineData(30)]
    public void Whoever_logs_out_in_a_fight_finds_his_school_again(int seconds)
    {
        Challenge(1, "btnGo");
        school.Pass(seconds);
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Pass(2);
        Assert.Empty(Fighters);
        Assert.Equal(1, Clock.Scale);
        school.Enter();
        Assert.Equal(known, PlayedSchool.Known());
        Challenge(1, "btnGo");
        Assert.Contains("技高一筹", WaitForEnd());
        GoHome();
    }

    [Theory, InlineData(0), InlineData(6)]
    public void A_fight_outlives_a_lost_connection(int seconds)
    {
        Challenge(1, "btnGo");
        school.Pass(seconds);
        school.Server.Drop(ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 900);
        Assert.Contains("技高一筹", WaitForEnd());
        Assert.Empty(PlayedSchool.Objects.GetBuildingGoDict());
        GoHome();
    }

    void Challenge(int number, string button)
    {
        school.Click("MainPanel/Main", "btnDuel");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Schools") != null);
        school.Pass(1);
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("Battle/Schools")!).Child("window")!).Child("schools")!).At(number));
        school.Click("Battle/Schools", "window/" + button);
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null, 1800);
    }

    string WaitForEnd()
    {
        for (int i = 0; i < 60 && PlayedGame.UI("Battle/Result") == null; i++)
            school.Pass(1);
        return PlayedGame.TextOf(PlayedGame.UI("Battle/Result") ?? Stage.Current.Root);
    }

    void GoHome()
    {
        school.Click("Battle/Result", "window/btnBack");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, 900);
        school.Pass(3);
        Assert.Equal(known, PlayedSchool.Known());
        Assert.True(PlayedSchool.Objects.GetBuildingGoDict().Count >= 12);
        Assert.Empty(Fighters);
        Assert.Empty(school.Game.Errors);
    }
}
