namespace Tests;

/// <summary>What the test scripts need beside the client: its clock, its log, and objects to work on.</summary>
[LuaBound(Name = "Test")]
public static class ScriptTools
{
    /// <summary>The log since it was last asked for.</summary>
    internal static List<string> Log { get; } = [];

    public static string Home => Folders.Persistent;

    public static void Frames(int count) => App.RunFrames(count);

    public static string TakeLog()
    {
        string text = string.Join('\n', Log);
        Log.Clear();
        return text;
    }

    public static bool IsQuitting => App.IsQuitting;

    /// <summary>A setting as it lies in the store, behind its whole key.</summary>
    public static string Stored(string key) => Settings.Get(key, "");

    public static Dictionary<string, SceneObject> Things(string key, SceneObject thing) => new() { [key] = thing };
}
