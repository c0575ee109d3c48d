namespace Engine;

/// <summary>Keys that were pressed in this frame, by the window's names for them, such as "F12".</summary>
public static class Keys
{
    static readonly List<string> Pressed = [];

    public static bool Down(string key) => Pressed.Contains(key);

    internal static void BeginFrame() => Pressed.Clear();

    internal static void Press(string key) => Pressed.Add(key);
}
