using System.Reflection;

namespace Tests.School;

public class LogoutTests
{
    /// <summary>What is there: scene objects, elements of the interface, listeners, megabytes.</summary>
    static (int Objects, int Elements, int Listeners, double Memory) Count()
    {
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            App.RunFrames(2);
        }
        var listeners = (Dictionary<string, Delegate?>)typeof(MsgEvent).GetField("eventDict", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        return (World.Objects().Count(), InternalUtil.GetAssignChildrens(Stage.Current.Root, _ => true, false).Count,
            listeners.Values.Sum(handlers => handlers?.GetInvocationList().Length ?? 0), GC.GetTotalMemory(true) / 1e6);
    }

    [Fact]
    public void Ten_logouts_leave_nothing_behind()
    {
        using var school = new PlayedSchool();
        var (inside, outside) = (default((int Objects, int Elements, int Listeners, double Memory)), default((int Objects, int Elements, int Listeners, double Memory)));
        for (int i = 0; i < 10; i++)
        {
            school.Enter();
            App.RunFrames(60);
            var now = Count();
            if (i > 0)
                Assert.Equal((inside.Objects, inside.Elements, inside.Listeners), (now.Objects, now.Elements, now.Listeners));
            inside = now;
            Assert.Equal(13, PlayedSchool.Known().Length);

            Leave(school, i);
            school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
            App.RunFrames(60);
            now = Count();
            if (i > 1)
            {
                Assert.Equal((outside.Objects, outside.Elements, outside.Listeners), (now.Objects, now.Elements, now.Listeners));
                Assert.InRange(now.Memory, 0, outside.Memory + 5);
            }
            outside = i < 2 ? now : outside;
        }
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>By the button, or in the middle of something, as when another game logs in with the account.</summary>
    static void Leave(PlayedSchool school, int way)
    {
        switch (way)
        {
            case 3:
                school.TakeUp("b2");
                break;
            case 4:
                PlayedSchool.Objects.AddTempBuildUnit(10300);
                break;
            case 5:
                school.TakeUp("b10");
                school.ClickMenu("btnSelectGos");
                break;
            case 6:
                LuaHelper.GetSceneManager()!.LoadScene(101);
                App.RunFrames(2);
                break;
            default:
                school.Click("MainPanel/Main", "btnQuit");
                return;
        }
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
    }
}
