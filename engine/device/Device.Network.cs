using System.Globalization;
using System.Net.NetworkInformation;

namespace Engine;

public static partial class Device
{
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
}
