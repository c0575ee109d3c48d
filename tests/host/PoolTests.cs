namespace Tests;

public class PoolTests : EngineTest
{
    sealed class Item : CObjectPool<Item>;

    [Fact]
    public void Objects_come_out_oldest_first_and_never_twice()
    {
        var (a, b) = (Item.CreateObject(), Item.CreateObject());
        Assert.NotSame(a, b);
        Item.ReclaimObject(a);
        Item.ReclaimObject(b);
        Item.ReclaimObject(a);
        Assert.True(Item.HasObject(a));
        Assert.Same(a, Item.CreateObject());
        Assert.False(Item.HasObject(a));
        Assert.Same(b, Item.CreateObject());
        Assert.NotSame(a, Item.CreateObject());
    }

    [Fact]
    public void Lists_and_sets_come_out_empty()
    {
        List<int> list = [1, 2, 3];
        CListPool<int>.ReclaimObject(list);
        Assert.Same(list, CListPool<int>.CreateObject());
        HashSet<int> set = [1, 2, 3];
        CHashSetPool<int>.ReclaimObject(set);
        Assert.Same(set, CHashSetPool<int>.CreateObject());
        Assert.True(list.Count == 0 && set.Count == 0);
    }

    [Fact]
    public void Random_numbers_keep_their_ranges()
    {
        var percent = Draw(() => RandomUtil.GetRandom());
        Assert.Equal((1, 99), (percent.Min(), percent.Max()));
        Assert.Equal([0, 1], Draw(() => RandomUtil.GetRandom(-3, 2)).Distinct().Order());
        foreach (var (least, most, name) in new[] { (5, 5, "minNum:5 maxNum:5"), (7, 3, "minNum:7 maxNum:3"), (-3, 0, "minNum:0 maxNum:0") })
            Assert.Equal(name, Assert.Throws<ArgumentOutOfRangeException>(() => RandomUtil.GetRandom(least, most)).ParamName);

        int[] all = [1, 2, 3, 4];
        Assert.Equal(all, RandomUtil.GetRandomArray(all, 4).Order());
        Assert.Empty(RandomUtil.GetRandomArray(all, 5));
        Assert.Throws<ArgumentNullException>(() => RandomUtil.GetRandomArray<int>(null!, 1));
    }

    [Fact]
    public void A_total_is_split_into_parts()
    {
        for (int i = 0; i < 200; i++)
        {
            int[] parts = RandomUtil.GetRandom(3, 10, 100, 30, 100);
            Assert.InRange(parts[0], 10, 80);
            Assert.InRange(parts[2], 10, Math.Max(10, 90 - parts[0] - parts[1]));
        }
        Assert.Empty(RandomUtil.GetRandom(-1, 10, 100, 30, 100));
        Assert.Throws<ArgumentOutOfRangeException>(() => RandomUtil.GetRandom(101, 10, 100, 30, 100));
    }

    static List<int> Draw(Func<int> draw) => [.. Enumerable.Range(0, 3000).Select(_ => draw())];
}
