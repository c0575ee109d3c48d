using Engine.UI;
using Tests.Play;
using Tests.School;

namespace Bench.Hours;

/// <summary>Does everything in any order, hour after hour, with whatever server there is.</summary>
sealed class BusyPlayer
{
    const int MoodLasts = 40;

    readonly PlayedSchool school;
    readonly Random dice;
    readonly ServerMoods moods;
    int untilMood;

    public BusyPlayer(PlayedSchool school, int seed)
    {
        this.school = school;
        dice = new Random(seed);
        moods = new ServerMoods(school.Server, dice);
        Hands = new RandomPlayer(school, dice);
    }

    public RandomPlayer Hands { get; }

    /// <summary>Whatever has been on the screen, by what it was made from.</summary>
    public HashSet<string> Seen { get; } = [];

    /// <summary>Seconds for which there has been nothing to press: sooner or later every wait must end.</summary>
    public int StuckFor { get; set; }

    /// <returns>How many seconds it took.</returns>
    public int Act()
    {
        int seconds = ActFreely();
        bool isFree = PlayedGame.UI("Tip/Wait") == null && PlayedGame.UI("Loading/Main") == null && Buttons.All().Count > 0;
        StuckFor = isFree ? 0 : StuckFor + seconds;
        Seen.UnionWith(InternalUtil.GetAssignChildrens(Stage.Current.Root, element => element.Visible, false).Select(element => element.Address ?? ""));
        if ((untilMood -= seconds) < 0)
        {
            untilMood = dice.Next(MoodLasts);
            Hands.Note(moods.Change());
        }
        return seconds;
    }

    int ActFreely()
    {
        if (PlayedGame.UI("Login/Main") is UIComponent && PlayedGame.UI("Tip/Wait") == null)
            return LogIn();
        int seconds = dice.Next(100) switch
        {
            < 1 => Hands.Resize(),
            < 2 => Drop(),
            < 7 => Idle(120),
            < 15 => Idle(20),
            _ => Hands.Act(),
        };
        school.Pass(1);
        return seconds + 1;
    }

    int LogIn()
    {
        moods.Calm();
        if (dice.Next(10) > 0)
            Hands.LogIn(dice.Next(10) > 0 ? "player" : "wrong");
        else
            Hands.Press();
        school.Pass(5);
        return 5;
    }

    int Drop()
    {
        Hands.Note(moods.Drop());
        return 0;
    }

    int Idle(int most)
    {
        int seconds = dice.Next(most);
        school.Pass(seconds);
        return seconds;
    }
}
