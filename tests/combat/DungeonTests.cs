using Tests.School;

namespace Tests.Combat;

/// <summary>Dungeons as the player meets them: chosen in the school, fought, and left again.</summary>
public sealed class DungeonTests : IDisposable
{
    const int Dungeon = 401, Hopeless = 402;

    readonly PlayedSchool school = new();

    public void Dispose() => school.Dispose();

    [Fact]
    public void A_team_wins_a_dungeon_and_loses_the_next()
    {
        school.Enter();
        Fight(Dungeon, "大获全胜");
        GoHome();
        school.Game.RunUntil(() => PlayedGame.TextOf(PlayedGame.UI("MainPanel/Main")!).Contains("5300"));
        Fight(Hopeless, "败下阵来");
        GoHome();
        Assert.Empty(school.Game.Errors);
    }

    void Fight(int scene, string outcome)
    {
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        var places = (UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("Battle/Choose")!).Child("window")!).Child("places")!;
        school.Click(places.At(scene - Dungeon));
        school.Click("Battle/Choose", "window/btnGo");
        for (int i = 0; i < 120 && PlayedGame.UI("Battle/Result") == null; i++)
            school.Pass(1);
        Assert.Contains(outcome, PlayedGame.TextOf(PlayedGame.UI("Battle/Result") ?? Stage.Current.Root));
    }

    void GoHome()
    {
        school.Click("Battle/Result", "window/btnBack");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, 900);
        Assert.Equal(GameConst.MainSceneID, LuaHelper.GetSceneManager()!.sceneID);
    }
}
