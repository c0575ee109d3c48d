namespace Tests.Lua;

public sealed class BindingTests : IDisposable
{
    readonly LuaHost host = new();

    public BindingTests()
    {
        Engine.LuaBindings.Register(host);
        LuaBindings.Register(host);
    }

    public void Dispose() => host.Dispose();

    [Theory]
    // members
    [InlineData("return Tools.Add(2, 3)", 5.0)]
    [InlineData("return Tools.Length('héllo')", 5.0)]
    [InlineData("return Tools.Bytes('\\255\\0')", 255.0)]
    [InlineData("return Tools.Raw(1, nil, 3)", 3.0)]
    [InlineData("return UnitKind.Monster", 5.0)]
    [InlineData("local b = Game.Building('x') return b.Level .. b.Name .. b:Describe()", "3xbuilding x")]
    [InlineData("return Game.Building.New('x', 8).Level + Game.Building('x', nil).Level", 11.0)]
    [InlineData("local b = Game.Building() b.Level = 9 b:Damage(2) b.Kind = UnitKind.Monster return b.Level + b.Kind", 12.0)]
    [InlineData("return Version(3, 4).Major", 3.0)]
    [InlineData("return Store.Instance.Stock", 4.0)]
    [InlineData("Visitors.Instance:Add(2) return Visitors.Instance.Count > 0", true)]
    [InlineData("return Tools.TypeName(typeof(Unit)) .. Tools.TypeName('Game.Building')", "UnitBuilding")]
    [InlineData("return tostring(Version(1, 2))", "1.2")]
    // results beside the result
    [InlineData("local whole, half, rest = Tools.TryHalve(7) return tostring(whole) .. half .. rest", "false3odd")]
    [InlineData("local a, b = Tools.Swap(1, 2) return a .. b", "21")]
    // forms of one method
    [InlineData("local b = Game.Building() return b:Pick(1) .. ' ' .. b:Pick(1.5) .. ' ' .. b:Pick('a')", "int float text")]
    [InlineData("local b = Game.Building() return b:Pick(Unit()) .. ' ' .. b:Pick(b)", "unit building")]
    [InlineData("local b = Game.Building() return b:Pick(Vector3(1)) .. ' ' .. b:Pick(print) .. ' ' .. b:Pick(true)", "vector action object")]
    [InlineData("local b = Game.Building() return b:Pick(1, false) .. ' ' .. b:Move('gate') .. b:Move(2)", "int, flag gate2")]
    // copied values
    [InlineData("local u = Unit() local p = u.Position p.x = 9 return u.Position.x", 1.0)]
    [InlineData("local u = Unit() u.Position = u.Position * 2 + Vector3(0, 0, 1) return tostring(u.Position)", "(2, 4, 7)")]
    [InlineData("return Tools.Twice({ x = 1, z = 4 }) == Vector3(2, 0, 8)", true)]
    [InlineData("return Tools.Fade(Colour(1, 0, 0, 1)).a", 0.5)]
    [InlineData("return Tools.Paint('#ff0033').b == Tools.Paint(Colour(1, 0, 0.2)).b and Tools.Perhaps(nil) == nil", true)]
    [InlineData("return tostring(Vector3(3, 0, 4):Unit() * 10 / 2) .. Vector2(3, 4):Distance(Vector2())", "(3, 0, 4)5")]
    [InlineData("local q = Angles.ToRotation(Vector3(0, 90, 0)) local v = q * q * Vector3(0, 1, 2) return v:Distance(Vector3(0, 1, -2)) < 1e-5", true)]
    [InlineData("return tostring(Vector3(1, 0, 0):Cross(Vector3(0, 1, 0))) .. tostring(Quaternion()) .. tostring(Maths.Blend(Vector3(), Vector3(2), 0.5))", "(0, 0, 1)(0, 0, 0, 1)(1, 0, 0)")]
    // collections
    [InlineData("local n = Tools.Numbers n[1] = 21 return n.Count .. ',' .. n[1] .. ',' .. table.concat(n:ToTable(), ' ')", "3,21,10 21 30")]
    [InlineData("local p = Tools.Prices p:Set('tea', 4) return p:Get('tea') + p:ToTable().rice", 5.5)]
    [InlineData("return Tools.Sum({ Vector3(1, 2, 3), { x = 4 } })", 10.0)]
    [InlineData("return Tools.Total({ a = { 1, 2 }, b = { 3 } })", 6.0)]
    // script functions as delegates
    [InlineData("return Tools.Apply(function(v) return v * 2 end, 21)", 42.0)]
    [InlineData("local f = function(v) return v + 1 end Tools.Handler = f return Tools.Handler == f and Tools.Handler(1)", 2.0)]
    [InlineData("K = 0 local f = function(v) K = K + v end Tools.add_Changed(f) Tools.Raise(2) Tools.remove_Changed(f) Tools.Raise(3) return K", 2.0)]
    public void Script_uses_bound_classes(string script, object expected) => Assert.Equal(expected, host.Run(script)![0]);

    [Theory]
    [InlineData("Tools.Add('x', 3)", "script:1: bad argument #1 (number expected, got string)")]
    [InlineData("Tools.Add(3)", "script:1: bad argument #2 (number expected, got nil)")]
    [InlineData("Unit().Move(5, 1)", "script:1: bad argument #1 (Unit expected, got number)")]
    [InlineData("Game.Building.Damage(Unit(), 1)", "script:1: bad argument #1 (Building expected, got Unit)")]
    [InlineData("Tools.Twice({ x = 'a' })", "script:1: number in field 'x' expected, got string")]
    [InlineData("Game.Building():Pick(1, 2, 3)", "script:1: no form of Game.Building.Pick takes (Building, number, number, number)")]
    [InlineData("local x = Game.Building().Secret", "script:1: no member Game.Building.Secret")]
    [InlineData("local x = Store.Instance.Unmarked", "script:1: no member Store.Unmarked")]
    [InlineData("local x = Visitors.Instance.Hidden", "script:1: no member Visitors.Hidden")]
    [InlineData("Tools.Paint('red')", "script:1: bad argument #1 (Colour32 expected, got string)")]
    [InlineData("Unit().Nope = 1", "script:1: cannot set Unit.Nope")]
    [InlineData("Game.Building():Fail()", "script:1: InvalidOperationException: no such building")]
    [InlineData("local x = Tools.Numbers[99]", "script:1: ArgumentOutOfRangeException")]
    [InlineData("Tools.Signed({})", "script:1: bad argument #1 (64-bit integer expected, got table)")]
    public void Mistakes_name_the_scripts_line(string script, string expected)
    {
        var error = Assert.Throws<LuaException>(() => host.Run(script, "=script"));
        Assert.StartsWith(expected, error.Message);
    }

    [Theory]
    [InlineData("return 905", 905L)]
    [InlineData("return 9007199254740993LL", 9007199254740993)]
    [InlineData("return '9007199254740993'", 9007199254740993)]
    [InlineData("return '#-9223372036854775808'", long.MinValue)]
    [InlineData("return '0xff'", 255L)]
    [InlineData("return 18446744073709551614ULL", -2L)]
    public void Integers_of_64_bits_are_exact_in_every_form(string script, long expected)
    {
        using var value = (LuaFunction)host.Run("return function() " + script + " end")![0]!;
        Assert.Equal(expected, value.Begin().Run<long>());
        Assert.Equal((ulong)expected, value.Begin().Run<ulong>());

        using var echo = (LuaFunction)host.Run("return function(v) return Tools.Signed(v), Tools.Unsigned(v), IdText(v) end")![0]!;
        var results = echo.Call(expected)!;
        Assert.Equal(expected, Convert.ToInt64(results[0]));
        Assert.Equal((ulong)expected, expected < 0 ? results[1] : Convert.ToUInt64(results[1]));
        Assert.Equal(expected.ToString(), results[2]);
    }
}
