using Tests.School;

namespace Tests.Disciples;

/// <summary>Watches everybody in the school, frame by frame and as closely as a player, and notes what looks wrong.</summary>
public sealed class SchoolLife(PlayedSchool school)
{
    const int Fps = 30, PatientFor = 300;
    const float Jump = 0.6f, Step = 0.01f, MostTurn = 20, MostHeight = 0.2f, Apart = 0.3f;

    readonly record struct Look(Vector3 Place, Vector3 Facing, int OnTheSpot, int Idle, bool Rides = false);

    readonly Dictionary<string, Look> last = [];
    readonly Dictionary<string, int> logged = [];

    /// <summary>What each disciple has done so far.</summary>
    public Dictionary<string, HashSet<E_AIType>> Done { get; } = [];

    /// <summary>What looked wrong, with an example and how often it happened.</summary>
    public Dictionary<string, (string First, int Times)> Faults { get; } = [];

    /// <summary>Without what was over within a frame or two, as when somebody is called away in the middle of a step.</summary>
    public IEnumerable<string> Visible => Faults
        .Where(fault => fault.Value.Times > 2 || fault.Key is not ("slides" or "walks sideways" or "turns suddenly"))
        .Select(fault => $"{fault.Value.Times} times {fault.Key}, first {fault.Value.First}");

    /// <summary>Lines of the log without their numbers, and how often they came.</summary>
    public IReadOnlyDictionary<string, int> Logged => logged;

    /// <summary>Lets time go by for game and server.</summary>
    public void Pass(int seconds)
    {
        EngineLog.Received += Hear;
        for (int i = 0; i < seconds; i++)
        {
            school.Advance(Watch);
            for (int frame = 1; frame < Fps; frame++)
                Watch();
        }
        EngineLog.Received -= Hear;
    }

    void Hear(LogEntry entry)
    {
        string line = string.Concat(entry.Text.Where(letter => !char.IsDigit(letter)));
        logged[line] = logged.GetValueOrDefault(line) + 1;
    }

    void Watch()
    {
        App.RunFrames(1);
        foreach (var (uid, thing) in PlayedSchool.Objects.GetPlayerGos())
        {
            if (thing.OrNull()?.Get<PlayerUnitCtrl>() is not { } unit)
                continue;
            if (!Done.TryGetValue(uid, out var done))
                Done[uid] = done = [];
            done.Add(unit.curExcuteAI);
            // whoever is away is another matter
            if (unit.modelTran is { } model && model.LocalPosition == Vector3.Zero && unit.curExcuteAI != E_AIType.ExperRisk)
                last[uid] = Compare(uid, unit, model, last.GetValueOrDefault(uid, new Look(model.Position, model.Forward, 0, 0)));
            else
                last.Remove(uid);
        }
        foreach (var (uid, look) in last)
        {
            if (look.Idle > 2 * Fps && last.Any(other => other.Key != uid && other.Value.Idle > 2 * Fps && Vector3.Distance(other.Value.Place, look.Place) < Apart))
                Note(true, "stands in somebody", $"{uid} at {look.Place:0.00}");
        }
    }

    Look Compare(string uid, PlayerUnitCtrl unit, Transform model, Look before)
    {
        var (place, facing) = (model.Position, model.Forward);
        var way = (place - before.Place) with { Y = 0 };
        float length = way.Length();
        bool walks = unit.animCom?.GetBool("bWalk") == true, isStill = length < Step && unit.curExcuteAI is not (E_AIType.Healing or E_AIType.JoinTeam);
        var now = new Look(place, facing, walks && length < Step / 2 ? before.OnTheSpot + 1 : 0, isStill ? before.Idle + 1 : 0);

        Note(length > Jump, "jumps");
        if (unit.isRiding || before.Rides)
            return new Look(place, facing, 0, 0, unit.isRiding);
        Note(length is > Step and < Jump && !walks, "slides");
        Note(length is > Step and < Jump && Vector3.Dot(way / length, facing) < 0.9f, "walks sideways");
        Note(length < Jump && Angles.Between(facing, before.Facing) > MostTurn, "turns suddenly");
        Note(now.OnTheSpot == Fps, "walks on the spot");
        Note(now.Idle == PatientFor * Fps, "stands about for minutes");
        if (Physics.Ray(place + new Vector3(0, 3, 0), -Vector3.UnitY, 30, GameConst.GroundLayer, out var ground))
            Note(MathF.Abs(ground.Point.Y - place.Y) > MostHeight, "is not on the ground");
        return now;

        void Note(bool isWrong, string what) => this.Note(isWrong, what, isWrong ? $"{uid}, {unit.curExcuteAI}, from {before.Place:0.00} to {place:0.00}" : "");
    }

    void Note(bool isWrong, string what, string example)
    {
        if (isWrong)
            Faults[what] = Faults.TryGetValue(what, out var known) ? (known.First, known.Times + 1) : (example, 1);
    }
}
