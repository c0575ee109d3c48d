using System.Globalization;
using System.Net.NetworkInformation;

namespace Engine;

/// <summary>The machine that the program runs on, as the game is meant to see it.</summary>
public static class Device
{
    static DeviceKind? kind;

    public static DeviceKind Kind
    {
        get => kind ?? (App.Options.IsPhone ? DeviceKind.Android : DeviceKind.Desktop);
        set => kind = value;
    }

    /// <summary>The phone's side of the program; the client sets a stand-in.</summary>
    public static IMainActivity? Activity { get; set; }

    public static bool IsPhone => Kind is DeviceKind.Android or DeviceKind.IPhone;

    internal static void Reset()
    {
        (kind, Activity) = (null, null);
        ResetFacts();
        ResetNetwork();
        ResetServices();
    }

    const string IdKey = "device-id";

    static (string Vendor, string Name)? graphics;
    static int? cores;
    static string? model;

    /// <summary>Of the graphics: told by the window that draws; a phone is a strong one.</summary>
    public static string GraphicsVendor { get => graphics?.Vendor ?? (IsPhone ? "ARM" : Draw.Painter?.CardMaker ?? ""); set => graphics = (value, GraphicsName); }

    public static string GraphicsName { get => graphics?.Name ?? (IsPhone ? "Mali-G78" : Draw.Painter?.CardName ?? ""); set => graphics = (GraphicsVendor, value); }

    public static int Cores { get => cores ?? (IsPhone ? 8 : Environment.ProcessorCount); set => cores = value; }

    public static string Model { get => model ?? Kind.ToString(); set => model = value; }

    /// <summary>A random text that stays the same for this installation.</summary>
    public static string UniqueId
    {
        get
        {
            string id = Settings.Get(IdKey, "");
            if (id == "")
                Settings.Set(IdKey, id = string.Concat(Enumerable.Range(0, 4).Select(_ => Chance.NewSeed().ToString("x8"))));
            return id;
        }
    }

    static void ResetFacts() => (graphics, cores, model) = (null, null, null);

    const double AskEvery = 1;

    /// <summary>Where the system tells how well each wireless interface receives, and the best that it says.</summary>
    const string WirelessFile = "/proc/net/wireless";
    const float BestLink = 70;

    static Reach? fixedNetwork, foundNetwork;
    static int? fixedSignal;
    static double askedAt;
    static bool isAsking;

    /// <summary>A local network whenever any interface works, the machine's own included; "--network" fixes it.</summary>
    public static Reach Network
    {
        get => fixedNetwork ?? App.Options.Network switch
        {
            "none" => Reach.None,
            "carrier" => Reach.Carrier,
            "local" => Reach.Local,
            _ => FindNetwork(),
        };
        set => fixedNetwork = value;
    }

    /// <summary>From 0 to 3, the best; a cable counts as that.</summary>
    public static int WirelessSignal
    {
        get => fixedSignal ?? (App.Options.Form == RunForm.Window && File.Exists(WirelessFile) ? SignalIn(File.ReadAllText(WirelessFile)) : 3);
        set => fixedSignal = value;
    }

    /// <summary>Two lines of titles, then one for each interface: its name, its state, and the quality of its link.</summary>
    internal static int SignalIn(string wireless)
    {
        var links = wireless.Split('\n').Skip(2).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(words => words.Length > 2).Select(words => float.TryParse(words[2], CultureInfo.InvariantCulture, out float link) ? link : 0).ToArray();
        return links.Length == 0 ? 3 : Math.Clamp((int)MathF.Ceiling(links.Max() / BestLink * 3), 0, 3);
    }

    /// <summary>
    /// The first answer is waited for. Later ones come from another thread, as the system takes long and says much. Without a window
    /// the first one holds, so that two runs are equal.
    /// </summary>
    static Reach FindNetwork()
    {
        if (foundNetwork == null)
        {
            askedAt = Clock.ExactReal;
            foundNetwork = AskForNetwork();
        }
        else if (App.Options.Form == RunForm.Window && !isAsking && Clock.ExactReal - askedAt >= AskEvery)
        {
            (isAsking, askedAt) = (true, Clock.ExactReal);
            App.Form.Workers.Run(static () =>
            {
                var found = AskForNetwork();
                App.Post(() => (foundNetwork, isAsking) = (found, false));
            });
        }
        return foundNetwork.Value;
    }

    static Reach AskForNetwork() =>
        NetworkInterface.GetAllNetworkInterfaces().Any(found => found.OperationalStatus != OperationalStatus.Down) ? Reach.Local : Reach.None;

    static void ResetNetwork() => (fixedNetwork, foundNetwork, fixedSignal, askedAt, isAsking) = (null, null, null, 0, false);

    static Device() => ResetServices();

    /// <summary>The charge and what a full one would be; −1 for what the device does not tell.</summary>
    public static (int Level, int Scale) Battery { get; set; }

    /// <summary>Of the carrier, in dBm.</summary>
    public static int CarrierSignal { get; set; }

    /// <summary>How much to draw, 0 to 2, until the player chooses: all of it only with a graphics card.</summary>
    public static int SuggestedQuality => App.Options.Quality ?? (Draw.Painter?.IsSoftware == false ? 2 : 1);

    /// <summary>Calls a function of the phone's own classes.</summary>
    public static int CallStatic(string className, string method, params object?[] arguments) => (className, method) switch
    {
        ("GetWIFIRssi", "GetWIFISignalStrength") => WirelessSignal,
        ("GetWIFIRssi", "GetTeleSignalStrength") => CarrierSignal,
        _ => throw new MissingMethodException($"The phone has no \"{className}.{method}\"."),
    };

    /// <summary>Opens a web page outside the program. Other kinds of addresses could start programs and are refused.</summary>
    public static void OpenAddress(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var target) && target.Scheme is "http" or "https")
            App.Form.Window.OpenAddress(target.AbsoluteUri);
        else
            EngineLog.Error($"\"{address}\" is no address of a web page and is not opened");
    }

    /// <summary>A desktop does not shake.</summary>
    public static void Vibrate() => EngineLog.Plain("The device vibrates");

    /// <summary>Shows a packaged video over the whole screen. There is no decoder on a desktop, so it is over at once.</summary>
    public static Operation PlayVideo(string path)
    {
        EngineLog.Plain($"The video \"{path}\" is passed over: there is nothing here to play it");
        var operation = new Operation();
        operation.Finish(null);
        return operation;
    }

    static void ResetServices() => (Battery, CarrierSignal) = ((100, 100), -60);
}

/// <summary>What the program runs on. Only the first two are ever found; the others are for tests of code that asks.</summary>
public enum DeviceKind { Desktop, Android, IPhone, Console, Editor }

/// <summary>What the device reaches the world through.</summary>
public enum Reach { None, Carrier, Local }
