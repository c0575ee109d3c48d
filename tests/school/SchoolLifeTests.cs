namespace Tests.School;

/// <summary>The player looks on and touches nothing.</summary>
public sealed class SchoolLifeTests : IDisposable
{
    /// <summary>What one sees within some minutes.</summary>
    static readonly string[] Expected =
    [
        "a doorman at the hall", "a doorman at the mine", "a purchase", "a team comes home", "a team gathers", "a team rides off", "a visitor buys",
        "a visitor leaves", "somebody dances", "somebody fences", "somebody sits", "somebody talks", "somebody walks",
    ];

    const int MostSeconds = 900, Longest = 240, StartSilver = 5000;

    readonly PlayedSchool school = new();
    readonly SortedSet<string> seen = new(StringComparer.Ordinal);
    readonly Dictionary<string, (E_AIType Activity, int Since)> doing = [];
    readonly HashSet<string> away = [];

    static Dictionary<string, SceneObject> Others => PlayedSchool.Objects.GetOtherPlayerGoDict();

    static IEnumerable<PlayerUnitCtrl> Own => PlayedSchool.Objects.GetPlayerGos().Values.Select(person => person.Get<PlayerUnitCtrl>()!)
        .Where(unit => unit.PlayerUnitData!.unitType == E_UnitType.Player);

    public void Dispose() => school.Dispose();

    [Fact]
    public void Everybody_has_something_to_do_and_comes_to_its_end()
    {
        school.Enter();
        for (int second = 0; second < MostSeconds && !Expected.All(seen.Contains); second++)
        {
            school.Pass(1);
            foreach (var unit in Own)
                Follow(unit, second);
            FollowGuests();
        }
        Assert.Equal(Expected, seen);
        Assert.Empty(school.Game.Errors);
        Agree();
    }

    void Follow(PlayerUnitCtrl unit, int second)
    {
        string uid = unit.PlayerUnitData!.uid!;
        var activity = unit.curExcuteAI;
        if (!doing.TryGetValue(uid, out var before) || before.Activity != activity)
            doing[uid] = (activity, second);
        else if (activity != E_AIType.Ramble) // one walk may follow the other
            Assert.True(second - before.Since < Longest, $"{uid} does {activity} since {before.Since} and it is {second}");

        if (unit.Object.Below<Animator>() is { } body)
        {
            Note("somebody walks", body.IsInState("MotionMachine.walk"));
            Note("somebody sits", body.IsInState("Base Layer.daZuo"));
            Note("somebody dances", body.IsInState("Base Layer.tiaoWu"));
            Note("somebody fences", activity == E_AIType.PlaySword && body.IsInState("ComboMachine.attack_01"));
        }
        Note("somebody talks", HeadUnitInfoMgr.Instance.TryGetHeadInfo(uid, out var view) && view.mainView!.Child("headDialog")!.Visible);
        Note("a team gathers", activity == E_AIType.JoinTeam && !unit.isRiding);
        Note("a team rides off", activity == E_AIType.JoinTeam && unit.isRiding);
        if (activity == E_AIType.ExperRisk)
            away.Add(uid);
        else if (!unit.isRiding)
            Note("a team comes home", away.Remove(uid));
        Note("a purchase", MainSilver() > StartSilver);
    }

    void FollowGuests()
    {
        foreach (var unit in Others.Values.Select(person => person.OrNull()?.Get<PlayerUnitCtrl>()).OfType<PlayerUnitCtrl>())
        {
            var place = unit.Transform.Position;
            bool isDoorman = unit.UnitType == E_UnitType.Doorman;
            Note("a doorman at the mine", isDoorman && IsNear(place, "b6"));
            Note("a doorman at the hall", isDoorman && IsNear(place, "b1"));
            Note("a visitor buys", unit.UnitType == E_UnitType.OutPlayer && unit.isRiding);
        }
        Note("a visitor leaves", seen.Contains("a visitor buys") && !Others.Values.Any(person => person.OrNull()?.Get<PlayerUnitCtrl>()?.UnitType == E_UnitType.OutPlayer));
    }

    void Note(string what, bool happens)
    {
        if (happens)
            seen.Add(what);
    }

    static bool IsNear(Vector3 place, string building) =>
        Vector3.Distance(place, PlayedSchool.Building(building).Transform.Position) < 9;

    static int MainSilver() => int.Parse(((UIText)((UIComponent)PlayedGame.UI("MainPanel/Main")!).Child("txtSilver")!).Text);

    /// <summary>The server knows who is away and who rests, which must outlast a login, and the teams.</summary>
    void Agree()
    {
        string[] Shown() => [.. Own.Where(unit => unit.curExcuteAI is E_AIType.ExperRisk or E_AIType.Healing)
            .Select(unit => $"{unit.PlayerUnitData!.uid} {(sbyte)unit.curExcuteAI}").Order()];
        string[] Told() => [.. school.ServedDisciples().Where(disciple => disciple.EndsWith(" 8") || disciple.EndsWith(" 13"))];
        string[] Out() => [.. PlayerDataMgr.Instance.GetAllTeam().Values.Where(team => team.isReality)
            .Select(team => $"{team.teamId} {string.Join(' ', team.GetMemberList().Take(5))}".Trim()).Order()];

        if (!App.RunUntil(() => Shown().SequenceEqual(Told()) && Out().SequenceEqual(school.ServedTeams()), 60))
        {
            Assert.Equal(Told(), Shown());
            Assert.Equal(school.ServedTeams(), Out());
        }
    }
}
