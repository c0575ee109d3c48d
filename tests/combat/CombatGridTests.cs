namespace Tests.Combat;

public class CombatGridTests : EngineTest
{
    readonly QVCombatGridMgr cells;
    readonly Transform me = new SceneObject("me").Transform;

    public CombatGridTests()
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(10, 0, 10), spacing = new Vector3(2) });
        cells = QVCombatGridMgr.Instance;
    }

    int At(int row, int column) => cells.GetGridIndex(row, column);

    static Transform Other() => new SceneObject("other").Transform;

    [Fact]
    public void Fighters_stand_round_their_target_each_on_a_cell_of_his_own()
    {
        int target = At(5, 5);
        var taken = new HashSet<int>();
        for (int i = 0; i < 8; i++)
        {
            var fighter = Other();
            int cell = cells.GetFreePos(1, target, 1, fighter, null, -1);
            Assert.True(taken.Add(cell) && cell != target && cells.GetHoldPosTran(cell) == fighter);
            Assert.True(cells.IsArrivedTargetDistance(cell, target, 1, fighter));
            Assert.False(cells.IsArrivedTargetDistance(cell, target, 1, me));
        }
        Assert.Equal(target, cells.GetFreePos(1, target, 1, me, null, -1));
        Assert.True(cells.IsFreeHoldPos(target));
    }

    [Fact]
    public void Nobody_is_sent_off_the_map()
    {
        for (int i = 0; i < 100; i++)
        {
            foreach (int corner in new[] { At(1, 1), At(10, 9), At(1, 9), At(10, 1) })
            {
                int cell = cells.GetFreePos(1, corner, 3, me, null, -1);
                int rows = cells.GetTargetRowDistance(cell, corner), columns = cells.GetTargetColumnDistance(cell, corner);
                Assert.True(cell is > 0 and <= 100 && Math.Max(rows, columns) == 3 && cells.GetColumnByIndex(cell) != 0, $"{corner} → {cell}");
            }
        }
    }

    [Fact]
    public void A_unit_holds_one_cell_and_the_dead_hold_none()
    {
        cells.AddHoldPos(11, me);
        cells.AddHoldPos(12, me);
        Assert.True(cells.IsFreeHoldPos(11) && !cells.IsFreeHoldPos(12));
        cells.RemoveHoldPos(12, Other());
        Assert.True(cells.IsMyHoldPos(12, me) && !cells.IsMyHoldPos(12, Other()));
        MsgEvent.Broadcast(Event_Name.OnCharDead, me.Object);
        Assert.True(cells.IsFreeHoldPos(12));
        var gone = Other();
        cells.AddHoldPos(13, gone);
        gone.Object.DestroyNow();
        Assert.True(cells.IsFreePos(13));
    }

    [Fact]
    public void A_unit_stands_on_the_cell_in_whose_middle_it_is()
    {
        for (int cell = 1; cell < 100; cell++)
        {
            if (cell % 10 != 0)
                Assert.Equal(cell, cells.GetGridIndexByCenterPos(cells.GetWorldCenterPosByIndex(cell)));
        }
    }

    [Theory]
    [InlineData(true, 0, "6,5 6,6 5,7 5,5 5,6 4,7")]
    [InlineData(false, 1, "5,4 6,4 7,4 5,5 6,5 7,5")]
    public void Each_place_of_a_line_up_has_a_cell(bool alongRows, int rowSpacing, string expected)
    {
        var places = Enumerable.Range(1, 6)
            .Select(place => cells.GetGridIndexByCenterPos(cells.GetCombatSetUpCenterPosByIndex(place, At(5, 5), 0, rowSpacing, alongRows, true)))
            .Select(cell => $"{cells.GetRowByIndex(cell)},{cells.GetColumnByIndex(cell)}");
        Assert.Equal(expected, string.Join(' ', places));
    }
}
