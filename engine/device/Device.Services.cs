namespace Engine;

public static partial class Device
{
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
