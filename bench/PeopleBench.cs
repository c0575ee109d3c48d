using System.Globalization;
using Engine.UI;
using Tests.Disciples;
using Tests.School;

namespace Bench;

/// <summary>Schools full of disciples who live there by themselves.</summary>
static class PeopleBench
{
    const int Frames = 1000, DrawnFrames = 150, SettleSeconds = 60;

    static List<TreeOwner> minds = [];

    public static int Run(string[] arguments)
    {
        if (arguments is ["hour", ..])
            return LiveAnHour(arguments.Length > 1 ? int.Parse(arguments[1], CultureInfo.InvariantCulture) : 40);
        foreach (var (people, goal) in arguments is ["drawn"] ? [] : new[] { (300, 3), (1000, 10) })
            Measure(people, goal);
        foreach (var (people, goal) in new[] { (150, 30), (300, 20) })
            Draw(people, goal);
        return 0;
    }

    static void Measure(int people, int goal)
    {
        using var school = new PlayedSchool(more: people);
        school.Enter();
        school.Pass(SettleSeconds);
        var times = FrameTimes.Measure(Frames);
        Console.WriteLine($"{people} disciples, not drawn: 99 of 100 frames within {times.Share(0.99):0.00} ms (goal {goal}), median {times.Median:0.00} ms");
        Console.WriteLine($"  {times}; {times.Waste}");
        var steady = FrameTimes.Measure(Frames, state: () => StateOf(school)); // looking at everybody between the frames slows them down
        Console.WriteLine($"  nothing began, ended or arrived in {steady.Steady} frames: {steady.WastefulSteady} of them allocate not only for scripts (goal 0)");
    }

    /// <summary>Who does what, rides, rests and talks, which objects there are, and what the server has said.</summary>
    static int StateOf(PlayedSchool school)
    {
        var state = new HashCode();
        int made = new Marker().InstanceId - ++Marker.Made;
        if (made != Marker.Known)
            (minds, Marker.Known) = (World.All<TreeOwner>(), made);
        foreach (var mind in minds)
        {
            state.Add(mind.Run);
            state.Add(mind.Object.Get<PlayerUnitCtrl>() is { } person ? (person.isRiding, person.animCom?.GetBool("bDazuo")) : default);
            state.Add(mind.Transform.Parent?.InstanceId);
        }
        var talks = (UIComponent)Stage.Current.Root.Child("HeadTalkList")!;
        state.Add(talks.Count);
        for (int i = 0; i < talks.Count; i++)
            state.Add(((talks.At(i) as UIComponent)?.Child("headDialog") as UIComponent)?.Child("rText") is UIText { Text: var text } ? text : null);
        var root = Stage.Current.Root;
        for (int i = 0; i < root.Count; i++)
            state.Add(root.At(i).Address == "Tip/Petals" ? Clock.Frame : 0); // one after another sets out, turns or arrives
        state.Add(made);
        state.Add(school.Server.Spoken);
        return state.ToHashCode();
    }

    /// <summary>Objects are numbered as they are made.</summary>
    sealed class Marker : EngineObject
    {
        public static int Made, Known;
    }

    /// <summary>All of them in view, in front of the hall.</summary>
    static void Draw(int people, int goal)
    {
        using var school = new PlayedSchool(isDrawn: true, more: people - 8);
        App.RunFrames(60);
        school.Enter();
        school.Pass(10);
        var units = PlayedSchool.Objects.GetPlayerGos().Values.Select(thing => thing.Get<PlayerUnitCtrl>()!).ToArray();
        int row = (int)MathF.Ceiling(MathF.Sqrt(units.Length * 2));
        for (int i = 0; i < units.Length; i++)
        {
            units[i].ShowModel(true);
            units[i].Transform.Position = new Vector3((i % row - row / 2f) * 36 / row, 0.02f, 4 + i / row * 40f / row);
        }
        var pixel = new Texture2D(1, 1, PixelFormat.Rgb);
        var times = FrameTimes.Measure(DrawnFrames, () => pixel.ReadScreen(new Rect(0, 0, 1, 1), 0, 0)); // reading waits until all is drawn
        Console.WriteLine($"{people} disciples in view: {1000 / times.Median:0} frames a second (goal {goal}), 9 of 10 within {times.Share(0.9):0} ms");
        Console.WriteLine($"  {times.Work}; {times}");
        PlayedSchool.SavePicture($"people-{people}");
    }

    /// <summary>Looks for what only shows after a long time.</summary>
    static int LiveAnHour(int people)
    {
        const int minutes = 60;
        using var school = new PlayedSchool(more: people);
        school.Enter();
        var life = new SchoolLife(school);
        for (int minute = 0; minute <= minutes; minute++)
        {
            if (minute % 10 == 0)
                TellMemory(minute);
            if (minute < minutes)
                life.Pass(60);
        }
        Console.WriteLine($"things done by each: {life.Done.Values.Min(done => done.Count)} to {life.Done.Values.Max(done => done.Count)}");
        string wrong = string.Join('\n', life.Visible);
        Console.WriteLine(wrong == "" ? "nothing looked wrong" : wrong);
        foreach (var (line, times) in life.Logged.OrderByDescending(line => line.Value).Take(5))
            Console.WriteLine($"{times,6} times in the log: {line}");
        return wrong == "" ? 0 : 1;
    }

    /// <summary>Scripts first: what they hold of the game is only free when they have let go of it.</summary>
    static void TellMemory(int minute)
    {
        object? scripts = LuaHelper.GetLuaManager()!.Lua!.Run("collectgarbage() collectgarbage() return collectgarbage('count')")?[0];
        App.RunFrames(2);
        Console.WriteLine($"{minute,3} min: {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0} MB in objects, {scripts:0} KB in scripts");
    }
}
