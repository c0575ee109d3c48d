using System.Globalization;

namespace Tests.Platform;

/// <summary>The phone's side of the program, played by a test script: what was called with what, and what is answered.</summary>
[LuaBound(Name = "Phone")]
public sealed class PlayedPhone : IMainActivity
{
    readonly List<string> calls = [];
    readonly Dictionary<string, object> results = [];

    public static PlayedPhone Start()
    {
        var phone = new PlayedPhone();
        Device.Activity = phone;
        return phone;
    }

    /// <summary>The last step of the game's start.</summary>
    public static void StartChannel() => LuaHelper.GetSdkMananger()!.InitSDK();

    /// <summary>What a method gives. Others give nothing, which is an error for whoever expects something.</summary>
    public void Set(string method, object result) => results[method] = result;

    /// <summary>A message to the object that listens, and the frame in which it arrives.</summary>
    public void Say(string message, string text)
    {
        World.Send("GameManager", message, text);
        App.RunFrames(1);
    }

    /// <summary>All calls since this was last asked: "method(a|b)".</summary>
    public string TakeCalls()
    {
        string text = string.Join(' ', calls);
        calls.Clear();
        return text;
    }

    /// <summary>The events that were recorded, with their properties.</summary>
    public static string Events() => string.Join(' ', Analytics.Events.Select(happened => happened.Name + Describe(happened.Properties)));

    public static string User() => Describe(Analytics.User);

    public static bool IsTracking() => Analytics.Enabled && !Analytics.HasOptedOut;

    void IMainActivity.Call(string method, params object?[] arguments) => calls.Add($"{method}({string.Join('|', arguments.Select(argument => argument ?? "nil"))})");

    T IMainActivity.Call<T>(string method, params object?[] arguments)
    {
        ((IMainActivity)this).Call(method, arguments);
        return (T)Convert.ChangeType(results[method], typeof(T), CultureInfo.InvariantCulture);
    }

    static string Describe(IReadOnlyDictionary<string, object?> properties) => properties.Count == 0 ? "" : "{" + string.Join(',', properties.Select(pair =>
        $"{pair.Key}={(pair.Value is IEnumerable<object?> list ? string.Join('+', list) : Convert.ToString(pair.Value, CultureInfo.InvariantCulture))}")) + "}";
}
