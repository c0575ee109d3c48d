using System.Numerics;
using Engine.Lua;

[assembly: LuaBind(typeof(Version), Members = [".ctor", nameof(Version.Major), nameof(Version.CompareTo)])]
[assembly: LuaBind(typeof(Tests.Lua.Single<Tests.Lua.Store>), Name = "StoreSingle")]

namespace Tests.Lua;

[LuaBound]
public enum UnitKind { None, Disciple, Monster = 5 }

[LuaBound]
public class Unit
{
    public string Name = "unit";
    public int Level;
    public ulong Owner;
    public UnitKind Kind { get; set; }
    public Vector3 Position { get; set; } = new(1, 2, 3);
    public Unit? Next { get; set; }

    public virtual string Describe() => "unit " + Name;
    public int Move(int steps) => steps;
}

[LuaBound(Name = "Game.Building")]
public class Building : Unit
{
    public Building() { }

    public Building(string name, int level = 3) => (Name, Level) = (name, level);

    public override string Describe() => "building " + Name;
    public int Damage(int amount) => Level -= amount;
    public string Move(string place) => place;
    public void Fail() => throw new InvalidOperationException("no such building");

    public string Pick(int value) => "int";
    public string Pick(float value) => "float";
    public string Pick(string value) => "text";
    public string Pick(Unit value) => "unit";
    public string Pick(Building value) => "building";
    public string Pick(Vector3 value) => "vector";
    public string Pick(Action value) => "action";
    public string Pick(object value) => "object";
    public string Pick(int value, bool flag = true) => "int, flag";

    [LuaHidden]
    public int Secret() => 7;
}

public class Single<T> where T : new()
{
    public static T Instance { get; } = new();
}

[LuaBound]
public class Store : Single<Store>
{
    [LuaBound] public int Stock = 4;
    public int Unmarked = 1;
}

/// <summary>Scripts know the derived class alone, yet get what the base marks for them.</summary>
public abstract class Counter<T> where T : class, new()
{
    [LuaBound] public static T Instance { get; } = new();
    [LuaBound] public int Count;
    public int Hidden;
}

[LuaBound]
public class Visitors : Counter<Visitors>
{
    public int Add(int more) => Count += more;
}

[LuaBound]
public static class Tools
{
    public static readonly Building Shared = new("shared");
    public static List<int> Numbers { get; } = [10, 20, 30];
    public static Dictionary<string, double> Prices { get; } = new() { ["rice"] = 1.5 };
    public static Func<int, int>? Handler { get; set; }
    public static event Action<int>? Changed;
    public static LuaFunction? Kept;

    public static int Add(int a, int b) => a + b;
    public static int Length(string text) => text.Length;
    public static string? Echo(string? text) => text;
    public static object? Same(object? value) => value;
    public static int Bytes(byte[] bytes) => bytes[0];
    public static long Signed(long value) => value;
    public static ulong Unsigned(ulong value) => value;
    public static bool TryHalve(int value, out int half, out string kind)
    {
        half = value / 2;
        kind = value % 2 == 0 ? "even" : "odd";
        return kind == "even";
    }

    public static void Swap(ref int a, ref int b) => (a, b) = (b, a);
    public static int Apply(Func<int, int> function, int value) => function(value);
    public static void Raise(int value) => Changed?.Invoke(value);
    public static float Sum(List<Vector3> points) => points.Sum(point => point.X + point.Y + point.Z);
    public static int Total(Dictionary<string, int[]> groups) => groups.Sum(group => group.Value.Sum());
    public static Vector3 Twice(Vector3 value) => value * 2;
    public static Colour Fade(Colour colour) => colour with { A = 0.5f };
    public static Colour32 Paint(Colour32 colour) => colour;
    public static Colour32? Perhaps(Colour32? colour) => colour;
    public static string TypeName(Type type) => type.Name;
    public static void Keep(LuaFunction function) => Kept = function;
    public static int Raw(LuaCall call) => call.Return(call.Count);

    public static int Close(LuaCall call)
    {
        call.Host.Dispose();
        return 0;
    }
}
