using System.Reflection;

namespace Tests.School;

public class LogoutTests
{
    /// <summary>What is there: scene objects, elements of the interface, listeners.</summary>
    readonly record struct Things(int Objects, int Elements, int Listeners);

    static Things Count()
    {
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            App.RunFrames(2);
        }
        var listeners = (Dictionary<string, Delegate?>)typeof(MsgEvent).GetField("eventDict", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        return new(World.Objects().Count(thing => !IsLight(thing.Transform)), InternalUtil.GetAssignChildrens(Stage.Current.Root, _ => true, false).Count,
            listeners.Values.Sum(handlers => handlers?.GetInvocationList().Length ?? 0));
    }

    /// <summary>It is round people who rest, from the time when they have found a place.</summary>
    static bool IsLight(Transform? place) => place != null && (place.Name.StartsWith("fx_NadisAcupoint", StringComparison.Ordinal) || IsLight(place.Parent));

    /// <summary>Waits for models that are still on their way, until everything is as before or, the first time, nothing more comes.</summary>
    static Things Settle(Things? before)
    {
        const int rounds = 20;
        var last = Count();
        for (int i = 0; i < rounds; i++)
        {
            App.RunFrames(before == null ? 90 : 30); // a visitor comes a little after the others
            var now = Count();
            if (now == (before ?? last))
                return now;
            last = now;
        }
        return last;
    }

    [Fact]
    public void Ten_logouts_leave_nothing_behind()
    {
        using var school = new PlayedSchool();
        Things? inside = null, outside = null;
        double most = 0;
        for (int i = 0; i < 10; i++)
        {
            school.Enter();
            // which of them the school plays is left to chance, and each stays in memory
            foreach (string piece in i == 0 ? ["music_school", "music_school2"] : Array.Empty<string>())
                LuaHelper.GetSoundManager()!.PlayBacksound(piece, true);
            var now = Settle(inside);
            Assert.Equal(inside ?? now, now);
            inside = now;
            Assert.Equal(13, PlayedSchool.Known().Length);

            // a fight that the server has decided and that nobody has looked at yet
            RobotDataMgr.Instance.AddSchoolData(7, new OtherSchoolDatas { charOid = 7 });
            Leave(school, i);
            school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
            Assert.Empty(RobotDataMgr.Instance.GetAllOtherSchoolDatas);
            now = Settle(outside);
            double memory = GC.GetTotalMemory(true) / 1e6;
            if (i < 2) // the first times load what stays
            {
                most = memory + 5;
                continue;
            }
            Assert.Equal(outside ?? now, now);
            Assert.InRange(memory, 0, most);
            outside = now;
        }
        Assert.Empty(school.Game.Errors);
    }

    [Theory]
    [InlineData("School.Leave('')")]
    [InlineData("Util.PayavisitRobotSchool({}, {}, 0)")]
    public void Whom_the_scripts_have_dismissed_stays_in_the_school_that_was_left(string wayOut)
    {
        using var school = new PlayedSchool();
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run("Util.SpawnGhostPlayer { uid = 'g', tempId = 1008, name = 'ghost', aiType = 6, isLoopAI = true }");
        SceneObject? ghost = null;
        school.Game.RunUntil(() => PlayedSchool.Objects.GetOtherPlayerGoDict().TryGetValue("g", out ghost) && ghost.Get<PlayerUnitCtrl>()!.modelTran != null);
        Util.RemoveOtherPlayerByType((sbyte)E_UnitType.Ghost, true);
        Assert.True(ghost.IsAlive());
        LuaHelper.GetLuaManager()!.Lua!.Run(wayOut);
        school.Game.RunUntil(() => !ghost.IsAlive());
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
            case 7:
                Util.ShowSchoolLayoutEditor(true);
                break;
            default:
                school.ClickLeave();
                return;
        }
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
    }
}
