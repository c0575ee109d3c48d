using System.Net;
using System.Net.Sockets;

namespace Client;

static partial class Util
{
    const int WebPort = 80;

    [LuaBound]
    public static bool NetAvailable => Device.Network != Reach.None;

    /// <summary>The way to the network is a local one, a cable too.</summary>
    [LuaBound]
    public static bool IsWifi => Device.Network == Reach.Local;

    /// <summary>The way to the network is that of a mobile phone.</summary>
    [LuaBound]
    public static bool IsNet => Device.Network == Reach.Carrier;

    /// <summary>The screen without the notch.</summary>
    [LuaBound]
    public static Rect GetDeviceSafeArea() => LuaHelper.GetDeviceManager()!.GetDeviceSafeArea();

    /// <summary>How far the notch reaches into the screen from the left, in pixels.</summary>
    [LuaBound]
    public static float GetDeviceStatusBarHeight() => GetDeviceSafeArea().X;

    /// <summary>The address that a connection to the outside goes out from; empty without one. Holds the frame until it is known.</summary>
    [LuaBound]
    public static string GetLocalIPByConnect()
    {
        if (BuildSettings.AddressProbe == "")
            return "";
        try
        {
            using var connection = new TcpClient(BuildSettings.AddressProbe, WebPort);
            return ((IPEndPoint)connection.Client.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException)
        {
            return "";
        }
    }

    [LuaBound]
    public static List<string> GetLocalIPs()
    {
        var addresses = new List<string>();
        try
        {
            addresses.AddRange(Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork).Select(address => address.ToString()));
        }
        catch (SocketException)
        {
            // A device without a network has no name that could be found.
        }
        return addresses.Count > 0 ? addresses : ["127.0.0.1"];
    }
}
