using Practice;
using Tests.School;

namespace Tests.Play;

/// <summary>
/// The server has heard the player and done what he wanted, but the connection dies before its answer is there. Nothing is lost
/// and nothing happens twice.
/// </summary>
public sealed class LostAnswerTests : IDisposable
{
    const int MostFrames = 6000;

    readonly PlayedSchool school = new();

    public LostAnswerTests()
    {
        school.Enter();
        school.Pass(2);
    }

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_house_that_was_ordered_stands_once()
    {
        int before = Buildings.Instance.Group.Transform.ChildCount;
        Lose(() => school.Order("炼器坊"));
        Assert.Equal((before + 1, 14), (Buildings.Instance.Group.Transform.ChildCount, PlayedSchool.Known().Length));
        school.Agree();
    }

    [Fact]
    public void A_team_brings_its_gains_home_once()
    {
        school.Click("MainPanel/Main", "btnTeam");
        school.Pass(1);
        Lose(() => school.Click("BuildingMain/Team", "window/btnRecall"));
        Assert.Empty(school.ServedTeams());
        school.Click("BuildingMain/Team", "window/btnClose");
        school.Click("MainPanel/Main", "btnBattle");
        school.Pass(1);
        Lose(() => school.Click("Battle/Choose", "window/btnGo"));
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
        school.Pass(5);
        uint silver = Silver;
        Lose(() => school.Game.RunUntil(() => PlayedGame.UI("Battle/Result") != null, MostFrames));
        Assert.Contains("带回学校\n300", PlayedGame.TextOf(PlayedGame.UI("Battle/Result")!));
        school.Click("Battle/Result", "window/btnBack");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
        Assert.Equal(silver + 300, Silver);
    }

    [Fact]
    public void A_fight_that_is_won_on_the_way_back_to_the_server_counts()
    {
        const int version = 910;
        school.SetOut();
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null && PlayedGame.UI("Loading/Main") == null, MostFrames);
        school.Pass(5);
        uint silver = Silver;
        school.Server.Delay = 3;
        school.Server.Drop(ServerRole.Gate);
        school.Game.RunUntil(() => school.Server.Arrivals[^1].Id == version);
        LuaHelper.GetLuaManager()!.Lua!.Run("Dungeon.End(true)");
        school.Pass(20);
        Assert.Equal(silver + 300, Silver);
    }

    /// <summary>Does something whose answer is lost, and waits until the game has found its way back.</summary>
    void Lose(Action act)
    {
        school.Server.Mute(ServerRole.Gate);
        act();
        school.Pass(2);
        school.Server.Drop(ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 900);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 900);
        school.Pass(2);
    }

    static uint Silver => Convert.ToUInt32(LuaHelper.GetLuaManager()!.Lua!.Run("return MainCharData.silver")![0]);
}
