using Tests.School;

namespace Tests.Play;

/// <summary>
/// Somebody begins one outing soon after another, while the server is slow, refuses or is lost, and ends them in any way, or not
/// at all. At last he comes home and stays there for a minute. The same seed does the same again.
/// </summary>
public sealed class RandomOutings : IDisposable
{
    const int Fewest = 6, Most = 10, Patience = 240, UntilBoss = 60, MostReturns = 3;

    readonly PlayedSchool school;
    readonly Random dice;
    readonly ServerMoods moods;
    readonly RandomPlayer player;
    readonly List<string> done = [], errors = [];
    int second;

    public RandomOutings(int seed)
    {
        dice = new Random(seed);
        school = new PlayedSchool();
        Chance.Seed(seed);
        EngineLog.Shown += Hear;
        moods = new ServerMoods(school.Server, dice);
        player = new RandomPlayer(school, dice) { Noted = Note };
    }

    /// <summary>What was done, and when.</summary>
    public IReadOnlyList<string> Done => done;

    /// <summary>How often each outing was begun.</summary>
    public Dictionary<string, int> Begun { get; } = [];

    static bool IsAtHome => Outings.AtHome.All(name => Buttons.Find(name) != null);

    public void Dispose() => school.Dispose();

    /// <returns>What is wrong at the end.</returns>
    public IReadOnlyList<string> Play()
    {
        school.Enter();
        school.Server.Advance(UntilBoss);
        Pass(2);
        if (dice.Next(2) == 0)
            Press("btnTeam", "btnRecall", "btnClose");
        for (int i = dice.Next(Fewest, Most + 1); i > 0 && !App.IsQuitting; i--)
        {
            Note(moods.Change());
            Begin();
            for (int acts = dice.Next(5); acts > 0; acts--)
                second += player.Act();
            Pass(dice.Next(8));
            End();
        }
        moods.Calm();
        bool byKey = dice.Next(3) == 0;
        for (int i = 0; i == 0 || i < MostReturns && !IsAtHome; i++) // what was begun last may still lead him out
        {
            Note("goes home");
            if (!ComeHome(byKey))
                return [App.IsQuitting ? "the game has ended" : $"no way home; the screen says:\n{PlayedGame.TextOf(Stage.Current.Root)}", .. errors];
            Pass(60);
        }
        return [.. SchoolAtRest.Faults(school), .. DifferencesToNewLogin(), .. errors];
    }

    /// <summary>Whoever comes back later finds the same school.</summary>
    IEnumerable<string> DifferencesToNewLogin()
    {
        string[] before = Look(), after = [];
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        for (int seconds = 0; seconds < 20 && !before.SequenceEqual(after = Look()); seconds++)
            school.Pass(1);
        return before.Except(after).Select(line => $"only before a new login: {line}").Concat(after.Except(before).Select(line => $"only after a new login: {line}"));
    }

    /// <summary>Visitors come and go.</summary>
    static string[] Look()
    {
        var visitors = PlayedSchool.Objects.GetOtherPlayerGoDict().Where(other => other.Value.OrNull()?.Get<PlayerUnitCtrl>()?.UnitType == E_UnitType.OutPlayer);
        return [.. SchoolState.Look().Except(visitors.Select(visitor => visitor.Key.Split('_')[0]))];
    }

    void Note(string what) => done.Add($"{second / 60}:{second % 60:00} {what}");

    void Hear(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Error or LogKind.Exception))
            return;
        Note(entry.Text);
        errors.Add($"{entry.Text}\n{entry.StackTrace}");
    }

    void Pass(int seconds)
    {
        school.Pass(seconds);
        second += seconds;
    }

    void Begin()
    {
        var (name, clicks) = Outings.Beginnings.ElementAt(dice.Next(Outings.Beginnings.Count));
        for (int i = 0; i < 3 && !IsAtHome && LeaveByButton(); i++)
            Pass(1);
        if (Press(clicks))
            Begun[name] = Begun.GetValueOrDefault(name) + 1;
    }

    /// <summary>Presses one button after the other, as far as they appear.</summary>
    bool Press(params string[] names)
    {
        foreach (string name in names)
        {
            if (IsAtHome && PlayedSchool.Objects.GetBuildingGoDict().ContainsKey(name))
            {
                Note($"taps {name}");
                school.LookAt(name);
                school.Tap(name);
                continue;
            }
            const int most = 60, turning = 20;
            for (int i = 0; i < most && Buttons.Find(name) == null; i++)
            {
                if (!Buttons.Scroll(i < turning ? -1 : 1))
                {
                    Pass(1);
                    i += turning;
                }
                App.RunFrames(1);
            }
            if (Buttons.Find(name) is not { } button)
            {
                Note($"there is no {name}");
                return false;
            }
            player.Click(button);
        }
        return true;
    }

    void End()
    {
        switch (dice.Next(12))
        {
            case < 4:
                LeaveByButton();
                break;
            case < 6:
                second += player.Escape();
                break;
            case < 8:
                Note("waits");
                Pass(dice.Next(30));
                break;
            case 8:
                Note("the channel logs out");
                moods.Calm();
                LuaHelper.GetLuaManager()!.Lua!.Run("LoginEvent.OnLogoutGameFromSDK()");
                Pass(dice.Next(3));
                ComeHome(byKey: false);
                break;
            case 9:
                Note(moods.Drop());
                Pass(dice.Next(15));
                break;
        }
    }

    bool LeaveByButton()
    {
        if (Outings.WaysOut.Select(Buttons.Find).FirstOrDefault(button => button != null) is not { } way)
            return false;
        player.Click(way);
        return true;
    }

    /// <summary>By whatever way there is.</summary>
    bool ComeHome(bool byKey)
    {
        for (int end = second + Patience; second < end && !App.IsQuitting; Pass(1))
        {
            if (IsAtHome)
                return true;
            if (PlayedGame.UI("Tip/Wait") != null || PlayedGame.UI("Loading/Main") != null)
                continue;
            if (PlayedGame.UI("Login/Main") != null) // rooms have a button of the same name
                player.LogIn();
            else if (byKey)
                second += player.Escape();
            else
                LeaveByButton();
        }
        return false;
    }
}
