namespace Tests.Units;

public class RecordTests
{
    [Theory]
    [InlineData("1,,2,", new[] { 1, 2 })]
    [InlineData("", new int[0])]
    [InlineData("null", new[] { 7 })]
    [InlineData("3,sword,99999999999,5", new[] { 3, 5 })]
    public void Skills_are_read_from_a_text(string text, int[] expected)
    {
        var (disciple, monster) = (new PlayerData(), new MonsterData());
        disciple.AddSkills([7]);
        monster.AddSkills([7]);
        disciple.AddSkills(text);
        monster.AddSkills(text);
        Assert.Equal(expected, disciple.skillIds);
        Assert.Equal(expected, monster.skillIds);
    }

    [Fact]
    public void Attributes_of_a_record_that_is_gone_never_show_those_of_the_next()
    {
        var gone = new PlayerData { uid = "a" };
        gone.Destroy();
        PlayerData[] next = [new(), new()];
        gone.Destroy();
        PlayerData[] later = [new(), new()];
        Assert.Equal(8, next.Concat(later).SelectMany(record => new[] { record.attribute, record.addBuffAtt }).Distinct().Count());
        next[0].attribute.damageMarkUp = 2;
        Assert.Equal(0, gone.attribute.damageMarkUp);
    }

    [Fact]
    public void A_copy_is_as_strong_but_does_nothing()
    {
        var robot = new RobotData { uid = "r", fightValue = 50, aiType = E_AIType.Healing, skillIds = [1] };
        robot.attribute.skillHurtCoe2 = 3;
        var copy = Assert.IsType<PlayerData>(robot.Clone());
        Assert.Equal(("r", 50, E_AIType.None, E_UnitType.Player, 3f), (copy.uid, copy.StartHP, copy.aiType, copy.unitType, copy.attribute.skillHurtCoe2));
        copy.StartHP = 500;
        Assert.Equal(500, copy.StartHP);
    }

    [Fact]
    public void A_spare_record_comes_back_empty_and_serves_one_owner()
    {
        var store = new PlayerDataMgr();
        var record = store.CreateUpdatePlayerData();
        (record.uid, record.strength, record.secondName, record.coatardAddperSkill1Id) = ("a", 40, "sword", 9);
        store.DequeueupdatePlayerData(record);
        store.DequeueupdatePlayerData(record);
        var again = store.CreateUpdatePlayerData();
        Assert.Same(record, again);
        Assert.NotSame(record, store.CreateUpdatePlayerData());
        Assert.Equal(("a", 0, "", 9u), (again.uid, again.strength, again.secondName, again.coatardAddperSkill1Id));
    }

    [Fact]
    public void Without_a_list_everybody_may_fight()
    {
        var store = new PlayerDataMgr();
        foreach (uint id in (uint[])[1, 2, 2])
            store.AddData($"{store.Count}", new PlayerData { tempId = id });
        store.AddData("0", new PlayerData { tempId = 9 });
        Assert.Equal(3, store.GetCanCombatPlayerDatas().Count);
        store.AddCanCombatPlayerFlag(2);
        Assert.Equal([2u, 2u], store.GetCanCombatPlayerDatas().Select(disciple => disciple.tempId));
        store.ClearCanCombatPlayerFlags();
        store.AddCanCombatPlayerFlag(9);
        Assert.Empty(store.GetCanCombatPlayerDatas());
    }
}
