namespace Tests.Protocol;

public class PacketParamTests
{
    [Fact]
    public void Values_keep_their_exact_type()
    {
        var bag = new PacketParam { ["level"] = 3, ["name"] = "玄月", ["kind"] = WireType.UInt8, ["nothing"] = null };
        Assert.Equal(3, bag.Get<int>("level"));
        Assert.Equal("玄月", bag.Get<string>("name"));
        Assert.Null(bag.Get<string>("missing"));
        Assert.Null(bag.Get<string>("nothing"));
        Assert.Null(bag["missing"]);
        Assert.Throws<InvalidCastException>(() => bag.Get<ushort>("level"));
        Assert.Throws<InvalidCastException>(() => bag.Get<int>("kind"));
        Assert.Throws<InvalidCastException>(() => bag.Get<int>("nothing"));
        Assert.Throws<InvalidCastException>(() => bag.Get<string>("level"));
        Assert.Throws<KeyNotFoundException>(() => bag.Get<int>("missing"));
        Assert.Throws<KeyNotFoundException>(() => bag.Get("missing"));
    }

    [Fact]
    public void Names_stay_in_the_order_in_which_they_came()
    {
        var bag = new PacketParam();
        bag.Add("b", 1);
        bag.Add("a", 2);
        bag.Add("b", 3);
        Assert.Equal([new("b", 3), new("a", 2)], bag.ToArray());

        var seen = new List<string>();
        bag.Foreach((name, _) => { seen.Add(name); return false; });
        Assert.Equal(["b"], seen);

        bag.Clear();
        bag.Add("c", 4);
        Assert.Equal([new("c", 4)], bag.ToArray());
    }

    [Fact]
    public void A_bag_for_one_value_has_no_names()
    {
        var bag = new PacketResult(5);
        bag.Add("a", 1);
        bag["a"] = 1;
        bag.Clear();
        Assert.Null(bag["a"]);
        Assert.Empty(bag.ToArray());
        Assert.Equal(5, bag.GetValue<int>());
        Assert.Throws<InvalidCastException>(() => bag.GetValue<uint>());
        bag.SetValue<string?>(null);
        Assert.Null(bag.GetValue<string>());
        Assert.False(bag.HasValue);
    }
}
