namespace Engine;

/// <summary>The machine that the program runs on, as the game is meant to see it.</summary>
public static partial class Device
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
}

/// <summary>What the program runs on. Only the first two are ever found; the others are for tests of code that asks.</summary>
public enum DeviceKind { Desktop, Android, IPhone, Console, Editor }

/// <summary>What the device reaches the world through.</summary>
public enum Reach { None, Carrier, Local }
