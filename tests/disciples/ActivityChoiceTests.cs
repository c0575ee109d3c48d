namespace Tests.Disciples;

public class ActivityChoiceTests : EngineTest
{
    static readonly List<AICooldownData> Lines =
        [new(E_AIType.Ramble, 30, 0), new(E_AIType.Dancing, 50, 0), new(E_AIType.BuyPet, 0, 0), new(E_AIType.PlaySword, 20, 0)];

    /// <summary>0 is never drawn, so the last line has one number less.</summary>
    [Theory]
    [InlineData(0, 30 / 99f, 50 / 99f, 19 / 99f)]
    [InlineData(20, 30 / 79f, 49 / 79f, 0)]
    [InlineData(60, 30 / 39f, 9 / 39f, 0)]
    public void Each_line_has_its_share_of_what_is_left(int deducted, float ramble, float dance, float fence)
    {
        Chance.Seed(7);
        const int draws = 20_000;
        var drawn = Enumerable.Range(0, draws).Select(_ => QVAIUtil.GetRandomAIByStrength(Lines, deducted)).CountBy(type => type).ToDictionary();
        foreach (var (type, share) in new[] { (E_AIType.Ramble, ramble), (E_AIType.Dancing, dance), (E_AIType.PlaySword, fence), (E_AIType.BuyPet, 0) })
            Assert.Equal(share, drawn.GetValueOrDefault(type) / (float)draws, 0.015f);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(99)]
    [InlineData(120)]
    public void Nothing_is_drawn_when_all_rest(int deducted)
    {
        Assert.Equal(E_AIType.None, QVAIUtil.GetRandomAIByStrength(Lines, deducted));
        Assert.Equal(E_AIType.None, QVAIUtil.GetRandomAIByStrength([], 0));
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void A_shop_and_its_activity_find_each_other()
    {
        Assert.Equal(E_AIType.BuyWeapon, Activity.In(BUILDING_NAME_ID.BN_LIANQIFANG)?.Type);
        Assert.Null(Activity.In(BUILDING_NAME_ID.BN_FARM));
        Assert.Equal((BUILDING_NAME_ID.BN_LINGYUNDIAN, 102, 0), (Activity.Of(E_AIType.Healing).Place, Activity.Of(E_AIType.Healing).ShopNpc, Activity.Of(E_AIType.Healing).Talk));
    }
}
