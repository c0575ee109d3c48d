namespace Tests.Combat;

public class LineUpTests : EngineTest
{
    static TeamSetUpData Monsters(int count, params ReadOnlySpan<int> dead)
    {
        var team = new TeamSetUpData(E_TeamUnitType.Monster);
        for (int i = 1; i <= count; i++)
            team.AddSetUp("m" + i, new SceneObject("m" + i));
        foreach (int pos in dead)
            team.SetUnitDead(pos);
        return team;
    }

    static int[] Places(List<UnitSetUpData> units) => [.. units.Select(unit => unit.pos)];

    /// <summary>Places stand in columns of three: 1 2 3, behind them 4 5 6.</summary>
    [Theory]
    [InlineData(6, new int[0], 2, 2, 2)]
    [InlineData(6, new[] { 2 }, 2, 5, 3)]
    [InlineData(6, new[] { 2, 5 }, 2, 3, 3)]
    [InlineData(6, new[] { 2, 3, 4, 5, 6 }, 2, 1, 1)]
    [InlineData(6, new[] { 1, 2, 3, 4, 5, 6 }, 2, 0, 0)]
    [InlineData(3, new int[0], 7, 1, 1)]
    [InlineData(3, new[] { 1, 2 }, 8, 3, 3)]
    [InlineData(7, new[] { 7 }, 7, 2, 1)]
    [InlineData(0, new int[0], 1, 0, 0)]
    public void A_blow_finds_somebody_as_long_as_anybody_lives(int count, int[] dead, int attacker, int opposite, int nextInOrder)
    {
        var team = Monsters(count, dead);
        Assert.Equal((opposite, nextInOrder), (team.GetSequenceData(attacker)?.pos ?? 0, team.GetOrderlyData(attacker)?.pos ?? 0));
    }

    [Fact]
    public void Rows_and_columns_of_which_nobody_lives_stand_for_the_next()
    {
        var team = Monsters(6);
        Assert.Equal([4, 5, 6], Places(team.GetColumnData(2)));
        Assert.Equal([1, 4], Places(team.GetRowData(1)));
        Assert.Equal((4, 6), (team.GetSameRowBack(1)!.pos, team.GetSameRowBack(6)!.pos));
        Assert.Equal([4, 5, 6], Places(team.GetSameRowBackColumnAll(5)));
        Assert.Equal([1, 2, 3], Places(Monsters(6, 4, 5, 6).GetColumnData(2)));
        Assert.Equal([2, 5], Places(Monsters(6, 1, 4).GetRowDataByPos(4)));
        Assert.Equal([5], Places(Monsters(5, 1, 2, 3, 4).GetColumnDataByPos(1)));
        Assert.Empty(Monsters(3, 1, 2, 3).GetRowData(2));
    }

    [Fact]
    public void Whoever_stands_at_a_place_keeps_it()
    {
        var team = new TeamSetUpData(E_TeamUnitType.Monster) { fillCount = 4 };
        var (first, second) = (new SceneObject("a"), new SceneObject("b"));
        Assert.Equal((3, 3), (team.AddSetUpByPos("a", first, 3), team.AddSetUpByPos("b", second, 3)));
        Assert.Equal(("a", 2), (team.GetSetUpData(3).uuid, team.fillCount));
        Assert.Equal(0, team.AddSetUp("c", second, 99));
        team.AddSetUpByPos("d", second, 7);
        Assert.True(team.IsFillFinish());
        Assert.Equal([3, 7], Places(team.GetAllData()));
        team.RemoveSetUp("d");
        Assert.Equal([3], Places(team.GetAllData()));
    }

    [Fact]
    public void The_next_wave_takes_the_place_of_the_last_when_all_of_it_is_there()
    {
        var fight = QVCombatMgr.Instance;
        fight.GetOrCreateSetUpData(E_TeamUnitType.Monster).AddSetUp("old", new SceneObject("old"));
        var next = fight.CreatePreSetUpData(E_TeamUnitType.Monster, 2);
        fight.GetPreSetUpData(E_TeamUnitType.Monster)!.AddSetUp("a", new SceneObject("a"));
        Assert.Null(fight.ResetPreSetUpData(E_TeamUnitType.Monster));
        Assert.Equal("old", fight.GetSeqSetUpData(E_TeamUnitType.Monster, 1)!.uuid);
        next.AddSetUp("b", new SceneObject("b"));
        Assert.Same(next, fight.ResetPreSetUpData(E_TeamUnitType.Monster));
        Assert.Equal("b", fight.GetSeqSetUpData(E_TeamUnitType.Monster, 2)!.uuid);
        Assert.False(fight.IsHasPreSetUpData(E_TeamUnitType.Monster));
        QVCombatMgr.Destroy();
        Assert.True(QVCombatMgr.IsNull);
        Assert.Null(QVCombatMgr.Instance.GetSeqSetUpData(E_TeamUnitType.Monster, 1));
    }

    [Fact]
    public void The_camera_finds_the_nearest_who_lives()
    {
        var fight = QVCombatMgr.Instance;
        var team = fight.GetOrCreateSetUpData(E_TeamUnitType.Player);
        foreach (var (name, x) in new[] { ("dead", 1f), ("gone", 2), ("first", 4), ("second", -4), ("far", 9) })
        {
            var unit = new SceneObject(name);
            unit.Transform.Position = new Vector3(x, 0, 0);
            team.AddSetUp(name, unit);
        }
        team.SetUnitDead("dead");
        team.GetSetUpData(2).go!.DestroyNow();
        Assert.Equal("first", fight.FindNearTeamSetUpUnit(E_TeamUnitType.Player, new SceneObject("camera").Transform)!.Name);
        Assert.Null(fight.FindNearTeamSetUpUnit(E_TeamUnitType.Robot, new SceneObject("camera").Transform));
    }
}
