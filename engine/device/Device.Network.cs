using System.Net.NetworkInformation;

namespace Engine;

public static partial class Device
{
    const double AskEvery = 1;

    static Reach? fixedNetwork, foundNetwork;
    static double askedAt;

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

    static Reach FindNetwork()
    {
        if (foundNetwork == null || Clock.ExactReal - askedAt >= AskEvery)
        {
            askedAt = Clock.ExactReal;
            foundNetwork = NetworkInterface.GetAllNetworkInterfaces().Any(found => found.OperationalStatus != OperationalStatus.Down)
                ? Reach.Local
                : Reach.None;
        }
        return foundNetwork.Value;
    }

    static void ResetNetwork() => (fixedNetwork, foundNetwork, askedAt) = (null, null, 0);
}
