using System.Text.RegularExpressions;

namespace Tests.School;

/// <summary>Whatever the disciples are at, it may be interrupted: everybody goes on, nobody is left over, nothing is reported twice.</summary>
public sealed class InterruptedLifeTests : IDisposable
{
    static readonly string[] Uids = [.. Enumerable.Range(1, 8).Select(number => "c" + number)], Team = Uids[..5];

    /// <summary>The team is on an adventure at first.</summary>
    readonly PlayedSchool school = new(change: settings => Regex.Replace(settings, "(  disciple c[345] .*)activity=.*", "$1activity=8 scene=301 begun-ago=20")
        .Replace("team 301 c1 c2", "team 301 " + string.Join(' ', Team)));

    public InterruptedLifeTests()
    {
        school.Enter();
        school.Game.RunUntil(() => PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault("c8")?.Get<PlayerUnitCtrl>()?.IsInitModel == true, 3000);
        Lua("""
            reported = {}
            local send = Network.Send
            function Network.Send(name, body)
              if name == 'Heartbeat' then return send(name, body) end
              reported[#reported + 1] = name .. ' ' .. (body.uid or body.id or '') .. ' ' .. (body.activity or '')
              if name ~= lost then return send(name, body) end
              lost, wish, isLost = nil, body, true
            end
            """);
    }

    public void Dispose() => school.Dispose();

    static string[] Reported => ((string)Lua("return table.concat(reported, '\\n')")!).Split('\n');

    [Theory]
    [InlineData("connection")]
    [InlineData("scene")]
    [InlineData("dungeon")]
    [InlineData("logout")]
    public void Everybody_goes_on(string what)
    {
        During("the adventure", 3, E_AIType.Ramble, E_AIType.DaZuo, E_AIType.HuangHua);
        Wait(() => Team.Any(uid => Unit(uid).isRiding));
        During("the way home", 4, E_AIType.Dancing, E_AIType.PlaySword, E_AIType.BuyWeapon);
        Wait(() => Team.All(uid => !Unit(uid).isRiding));
        Gather(Team[..3]);
        During("the gathering", 5, E_AIType.SaleItem, E_AIType.Healing, E_AIType.BuyWeapon);
        Gather(Team);
        Wait(() => Team.Any(uid => Unit(uid).isRiding));
        During("the way out", 6, E_AIType.SaleItem, E_AIType.Healing, E_AIType.Ramble);

        var began = Uids.ToDictionary(uid => uid, uid => (Unit(uid).curExcuteAI, Elapsed: 0f));
        var waiting = Uids.ToHashSet();
        for (int i = 0; i < 80 && waiting.Count > 0; i++)
        {
            school.Pass(5);
            waiting.RemoveWhere(BeganSomething);
        }
        Assert.True(waiting.Count == 0, "These go on for ever: " + string.Join(", ", waiting.Select(Tell)));
        Assert.Empty(school.Game.Errors);
        if (what is "scene" or "dungeon")
        {
            foreach (var reports in Reported.GroupBy(report => report.Split(' ')[1]))
                Assert.DoesNotContain(reports.Zip(reports.Skip(1)), pair => pair.First == pair.Second);
        }

        // he may draw the same again and again
        bool BeganSomething(string uid)
        {
            var (activity, elapsed) = began[uid];
            var unit = Unit(uid);
            began[uid] = (activity, unit.GetRiskDurationTime());
            return unit.curExcuteAI != activity || unit.BehaviourTreeOwner!.IsRunning && began[uid].Elapsed < elapsed;
        }

        void During(string when, int seconds, params E_AIType[] pastimes)
        {
            for (int i = 0; i < 3; i++)
            {
                TeamMembers.LeaveAll(Uids[i + 5]);
                Unit(Uids[i + 5]).ForceExcuteAI(pastimes[i], GameConst.MainSceneID, true);
            }
            school.Pass(seconds);
            Interrupt(what);
            school.Pass(3);
            Check($"{what} during {when}");
        }
    }

    [Fact]
    public void Answers_that_are_lost_with_the_connection_hold_up_nobody()
    {
        Lose("SettleTeam");
        Wait(() => Team.All(uid => Unit(uid).curExcuteAI != E_AIType.ExperRisk));
        Assert.Equal(2, Reported.Count(report => report == "SettleTeam 301 "));

        Unit("c8").ForceExcuteAI(E_AIType.BuyWeapon, GameConst.MainSceneID, true);
        Lose("Trade");
        string trade = Reported.Last(report => report.StartsWith("Trade"));
        school.Pass(30);
        Assert.NotEqual(trade.Split(' ')[2], ((int)Unit(trade.Split(' ')[1]).curExcuteAI).ToString());
        Assert.Equal(1, Reported.Count(report => report == trade));

        Wait(() => Team.All(uid => !Unit(uid).isRiding));
        Gather(Team);
        Lose("CreateTeam");
        Wait(() => Team.Any(uid => Unit(uid).curExcuteAI == E_AIType.ExperRisk));
    }

    [Fact]
    public void What_the_server_refuses_holds_up_nobody()
    {
        Refuse("SettleTeam");
        Wait(() => Team.All(uid => Unit(uid).curExcuteAI != E_AIType.ExperRisk));

        Refuse("Begin", () => Unit("c8").ForceExcuteAI(E_AIType.Healing, GameConst.MainSceneID, true));
        Wait(() => Unit("c8").curExcuteAI != E_AIType.Healing);

        Refuse("Trade", () => Unit("c8").ForceExcuteAI(E_AIType.BuyWeapon, GameConst.MainSceneID, true));
        string buyer = (string)Lua("return wish.uid")!;
        var wish = (E_AIType)Convert.ToInt32(Lua("return wish.activity"));
        Wait(() => Unit(buyer).curExcuteAI != wish);

        Wait(() => Team.All(uid => !Unit(uid).isRiding));
        Refuse("CreateTeam", () => Gather(Team));
        foreach (string uid in Team)
            Wait(() => Unit(uid).curExcuteAI != E_AIType.JoinTeam);
    }

    [Fact]
    public void Whoever_joins_as_the_scene_changes_lives_there_too()
    {
        var record = new PlayerData { uid = "new", tempId = 1003, aiType = E_AIType.Ramble, curSceneId = GameConst.MainSceneID };
        PlayerDataMgr.Instance.AddData("new", record);
        People.Instance.Load(record);
        Interrupt("scene");
        Wait(() => Unit("new") is { IsShown: true, BehaviourTreeOwner.IsRunning: true });
    }

    /// <summary>The connection ends when a message has gone out that the server never gets.</summary>
    void Lose(string message)
    {
        Catch(message);
        Interrupt("connection");
    }

    void Refuse(string message, Action? cause = null)
    {
        Catch(message, cause);
        Lua($"Events.Send('Refused', '{message}', wish, '')");
    }

    void Catch(string message, Action? cause = null)
    {
        Lua($"lost, isLost = '{message}', false");
        cause?.Invoke();
        Wait(() => Lua("return isLost") is true);
    }

    void Wait(Func<bool> condition)
    {
        for (int i = 0; i < 250 && !condition(); i++)
            school.Pass(1);
        Assert.True(condition(), string.Join(", ", Uids.Select(Tell)));
    }

    static void Gather(string[] uids)
    {
        foreach (string uid in uids.Where(uid => Unit(uid).curExcuteAI != E_AIType.JoinTeam))
            Unit(uid).ForceExcuteAI(E_AIType.JoinTeam, GameConst.MainSceneID, true);
    }

    void Interrupt(string what)
    {
        switch (what)
        {
            case "connection":
                school.Server.Drop(Practice.ServerRole.Gate);
                school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 900);
                school.Game.RunUntil(() => !PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 3000);
                break;
            case "scene":
                Lua("School.ComeHome()");
                school.Game.RunUntil(() => !LuaHelper.GetSceneManager()!.isCutScene, 1000);
                break;
            case "dungeon":
                Lua("Outing.Begin { close = function() end } LuaHelper.GetSceneManager():LoadScene(401, function() arrived = true end, true)");
                school.Game.RunUntil(() => Lua("return arrived") is true, 1500);
                school.Pass(5);
                Lua("arrived = false School.ComeHome()");
                school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null, 1500);
                break;
            default:
                Lua("School.Leave('')");
                school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
                Assert.DoesNotContain(World.Objects(), thing => thing.Get<PlayerUnitCtrl>() != null);
                school.Enter();
                break;
        }
    }

    static void Check(string when)
    {
        var people = PlayedSchool.Objects.GetPlayerGos();
        Assert.Equal(Uids, people.Keys.Order());
        var group = PlayedSchool.Objects.GetPlayerGoGroup().Transform;
        // a mount may be on its way to somebody
        int mounts = Enumerable.Range(0, group.ChildCount).Count(i => group.Child(i).Object.Below<PlayerUnitCtrl>(inactive: true) == null);
        Assert.InRange(mounts, 0, Uids.Count(uid => Unit(uid).isRiding && people[uid].Transform.Parent == group));
        foreach (string uid in Uids)
        {
            var place = people[uid].Transform;
            int models = Enumerable.Range(0, place.ChildCount).Count(i => place.Child(i).Object.Name == "Model");
            Assert.True(models == 1 || models == 0 && Unit(uid).curExcuteAI == E_AIType.ExperRisk, $"{when}: {Tell(uid)} has {models} models");
        }
        int doormen = PlayedSchool.Objects.GetOtherPlayerGoDict().Values.Count(thing => thing.Get<PlayerUnitCtrl>()?.UnitType == E_UnitType.Doorman);
        Assert.Equal(3, doormen + PlayerDataMgr.Instance.RemainSpawnDoorman);
    }

    static PlayerUnitCtrl Unit(string uid) => PlayedSchool.Objects.GetPlayerGos()[uid].Get<PlayerUnitCtrl>()!;

    static object? Lua(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code) is [var first, ..] ? first : null;

    static string Tell(string uid)
    {
        var unit = Unit(uid);
        return $"{uid} {unit.curExcuteAI}/{unit.PlayerUnitData!.aiType} team {unit.teamId}{(unit.isRiding ? " rides" : "")} at {unit.Transform.Position:0} "
            + $"{(unit.BehaviourTreeOwner!.IsRunning ? "runs" : "still")}";
    }
}
