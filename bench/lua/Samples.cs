namespace Bench.Lua;

/// <summary>What the measured scripts call.</summary>
[LuaBound]
public class Building
{
    public int Level;
    public Vector3 Position { get; set; }

    public int Damage(int amount) => Level -= amount;
    public int Pick(int value) => 1;
    public int Pick(string value) => 2;
    public int Pick(Building value) => 3;
}

[LuaBound]
public static class Sample
{
    public static Building Shared { get; } = new();

    public static int Add(int a, int b) => a + b;
    public static int Length(string text) => text.Length;
    public static string Echo(string text) => text;
    public static ulong Large(ulong value) => value;

    public static int Sum(LuaTable table)
    {
        using (table)
            return table.Get<int>("a") + table.Get<int>("b");
    }
}
