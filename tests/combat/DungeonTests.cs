using Tests.School;

namespace Tests.Combat;

public sealed class DungeonTests : IDisposable
{
    readonly PlayedSchool school = new();

    static void Say(string text) => File.AppendAllText("/tmp/run.txt", text + "\n");

    public void Dispose() => school.Dispose();

    [Fact]
    public void A_team_wins()
    {
        school.Enter();
        school.Pass(5);
        Say("errors: " + string.Join('\n', school.Game.Errors));
        Say(PlayedGame.TextOf(Stage.Current.Root));
        school.Click("MainPanel/Main", "btnBattle");
        school.Game.RunUntil(() => PlayedGame.UI("Battle/Choose") != null);
        Say(PlayedGame.TextOf(PlayedGame.UI("Battle/Choose")!));
        school.Click("Battle/Choose", "window/btnGo");
        for (int i = 0; i < 60 && PlayedGame.UI("Battle/Result") == null; i++)
        {
            school.Pass(2);
            Say($"{i * 2} scene {LuaHelper.GetSceneManager()!.sceneID} " + string.Join(" | ", World.All<CombatUnitCtrl>().Where(u => u.aiController != null)
                .Select(u => $"{u.uuid} {u.hp}/{u.maxHp} {u.aiController!.fsmState} {u.Transform.Position:0}")));
        }
        Say(PlayedGame.TextOf(Stage.Current.Root));
        Say("errors: " + string.Join('\n', school.Game.Errors));
    }
}
