using Tests.School;

namespace Tests.Combat;

/// <summary>What goes on among the schools, as the player takes part in it.</summary>
public sealed class ActivityTests : IDisposable
{
    readonly PlayedSchool school = new();

    public ActivityTests() => school.Enter();

    public void Dispose() => school.Dispose();

    static ActivityData Boss => ActivityMgr.Instance.TryGetActivityData(ACTIVITY_TYPE.AT_WORLDBOSS, out var boss) ? boss : throw new InvalidOperationException("no boss");

    static CombatUnitCtrl? BossUnit => ActivityMgr.Instance.GetTargetGo(ACTIVITY_TYPE.AT_WORLDBOSS)?.Get<CombatUnitCtrl>();

    static PlayerCombatCtrl[] Fighters => [.. World.All<PlayerCombatCtrl>()];

    static string Cards => PlayedGame.TextOf(PlayedGame.UI("Activity/Main")!);

    void PassUntil(Func<bool> isDone, int most = 90)
    {
        for (int i = 0; i < most && !isDone(); i++)
            school.Pass(1);
        Assert.True(isDone(), PlayedGame.TextOf(Stage.Current.Root) + string.Join('\n', school.Game.Errors));
    }

    void Take(string title)
    {
        var cards = (UIComponent)((UIComponent)PlayedGame.UI("Activity/Main")!).Child("activities")!;
        school.Click(Enumerable.Range(0, cards.Count).Select(cards.At).OfType<UIButton>().First(card => card.Title == title));
    }

    void GoHome()
    {
        // the boss goes a minute after the server has heard of the player, which a lost connection delays
        PassUntil(() => PlayedGame.UI("Battle/Result") != null, 180);
        school.Click("Battle/Result", "window/btnBack");
        PassUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null);
    }

    [Fact]
    public void The_boss_is_joined_left_joined_again_and_outlasted()
    {
        PassUntil(() => Cards.Contains("讨伐魔君"));
        Take("讨伐魔君");
        PassUntil(() => PlayedGame.UI("Battle/Main") != null && BossUnit != null && Fighters.Length > 1);
        PassUntil(() => Fighters.Any(fighter => fighter.hp < fighter.maxHp));
        PassUntil(() => BossUnit!.hp < BossUnit.maxHp);

        school.Click("Battle/Main", "btnLeave");
        GoHome();
        Assert.Empty(Fighters);
        Take("讨伐魔君");
        PassUntil(() => BossUnit != null && Fighters.Length > 1);
        // it has kept what was done to it
        Assert.InRange(BossUnit!.hp, 1, Boss.maxHp - 1);
        PassUntil(() => PlayedGame.UI("Battle/Result") != null);
        GoHome();
        Assert.DoesNotContain("讨伐魔君", Cards);
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_boss_that_leaves_before_the_player_is_there_sends_him_home()
    {
        PassUntil(() => Cards.Contains("讨伐魔君"));
        Take("讨伐魔君");
        school.Server.Advance(600);
        GoHome();
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Without_a_way_to_the_boss_the_player_stays_at_home()
    {
        PassUntil(() => Cards.Contains("讨伐魔君"));
        LuaHelper.GetLuaManager()!.Lua!.Run("DataTableManager.GetData(5002, 'SceneTemplate').szResourceName = 'nowhere'");
        Take("讨伐魔君");
        PassUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null);
        school.Pass(2);
        Assert.Contains("讨伐魔君", Cards);
    }

    [Fact]
    public void A_boss_who_went_while_the_connection_was_lost_does_not_stay()
    {
        PassUntil(() => Cards.Contains("讨伐魔君"));
        Take("讨伐魔君");
        PassUntil(() => PlayedGame.UI("Battle/Main") != null && BossUnit != null);
        school.Click("Battle/Main", "btnLeave");
        GoHome();
        int run = Boss.actId;
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Server.Advance(70);
        PassUntil(() => !Cards.Contains("讨伐魔君"));
        PassUntil(() => Cards.Contains("讨伐魔君"));
        Assert.Equal(run + 1, Boss.actId);
    }

    static int Seated() => World.All<ImmBanquestCtrl>().Sum(table => Enumerable.Range(0, 8).Count(seat => table.Transform.Child(seat).ChildCount > 0));

    [Fact]
    public void The_end_of_the_own_banquet_disturbs_no_other()
    {
        Take("设宴");
        PassUntil(() => Seated() > 3);
        school.Visit("云栖");
        PassUntil(() => PlayedGame.UI("MainPanel/Away") != null);
        ActivityMgr.Instance.StartImmBanquest(10002, (uint)Util.GetServerTime() + 1000, 2, null);
        PassUntil(() => Seated() == 3 + 2);
        school.Server.Advance(200);
        school.Pass(3);
        Assert.Equal(3 + 2, Seated());
        school.Click("MainPanel/Away", "btnBack");
        PassUntil(() => Seated() == 0);
    }

    [Fact]
    public void A_banquet_fills_and_ends_by_itself()
    {
        Assert.Contains("设宴", Cards);
        Take("设宴");
        PassUntil(() => Seated() == 3 + 4);
        PassUntil(() => Seated() > 3 + 5);
        Assert.Contains("宾客", Cards);
        int seated = Seated();
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Server.Advance(40); // four more come, and nobody hears of them
        PassUntil(() => Seated() >= seated + 4, 15);
        school.Server.Advance(180);
        PassUntil(() => Seated() == 0 && Cards.Contains("设宴"));
        Assert.Empty(school.Game.Errors);
    }
}
