using System.Text.Json;

namespace Engine;

/// <summary>Stands in for the phone's side on a desktop: it logs in with one account, never takes money, and has no notch.</summary>
public sealed class DesktopActivity : IMainActivity
{
    readonly Dictionary<string, Func<object?[], object?>> methods;
    string listener = "";

    /// <param name="account">Without one, each login fails.</param>
    public DesktopActivity(string account = "", string token = "", int channel = 0)
    {
        string user = JsonSerializer.Serialize(new { userId = account, userToken = token, userName = account, msg = "" });
        string failure = JsonSerializer.Serialize(new { msg = "no channel account" });
        methods = new Dictionary<string, Func<object?[], object?>>
        {
            ["setSdkListener"] = arguments =>
            {
                listener = (string)arguments[0]!;
                return Answer("onInitSuccess");
            },
            ["requestLogin"] = _ => account != "" ? Answer("onLoginSuccess", user) : Answer("onLoginFailed", failure),
            ["requestSwitchLogin"] = _ => account != "" ? Answer("onSwitchAccountSuccess", user) : Answer("onLoginFailed", failure),
            ["requestLogout"] = _ => Answer("onLogoutSuccess"),
            ["ShowQuestion"] = _ => Answer("onOpenQuestionError"),
            ["requestPay"] = _ => Answer("onPayFailed"),
            ["queryAddiction"] = _ => Answer("onQueryAddictionResult"),
            ["requestRealNameAuth"] = _ => Answer("onRealNameAuthResult"),
            ["exitGame"] = _ =>
            {
                App.Quit();
                return null;
            },
            ["getChannelType"] = _ => channel,
            ["GetDeviceIdentifier"] = _ => Device.UniqueId,
            ["IsPermissionGranted"] = _ => true,
            ["GetStatusBarHeight"] = _ => 0,
            ["GetDownloadedApkSize"] = _ => 0L,
        };
        foreach (string silent in new[] { "requestUpdateRole", "ShareById", "ShareByImagePath", "enterUserCenter", "onHideSplash", "WeChaPay", "DeleteDownloadedFile", "DownloadAndInstallAPK" })
            methods.Add(silent, _ => null);
        foreach (string text in new[] { "getUserId", "getServerListId", "getChannelName", "getChannelVersion", "getSDKVersion", "getConfigValue", "GetMacAddress", "GetDownloadingApkProgress" })
            methods.Add(text, _ => "");
        foreach (string flag in new[] { "IsHasQuestion", "isChannelHasExitDialog", "IsNotchDevice", "IsDownloadedApk", "IsDowningApk" })
            methods.Add(flag, _ => false);
    }

    public void Call(string method, params object?[] arguments) => Run(method, arguments);

    public T Call<T>(string method, params object?[] arguments) => (T)Run(method, arguments)!;

    object? Run(string method, object?[] arguments) => methods.TryGetValue(method, out var run)
        ? run(arguments)
        : throw new MissingMethodException($"The main activity has no method \"{method}\".");

    object? Answer(string message, string text = "")
    {
        World.Send(listener, message, text);
        return null;
    }
}

/// <summary>
/// What lies outside the program on a phone: channel, package updates, notch. It is called by name and answers later, with
/// a message to a scene object.
/// </summary>
public interface IMainActivity
{
    /// <summary>An unknown method is an error to the caller.</summary>
    void Call(string method, params object?[] arguments);

    T Call<T>(string method, params object?[] arguments);
}
