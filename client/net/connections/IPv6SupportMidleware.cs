using System.Net;
using System.Net.Sockets;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>Chooses the address and its family for a connection.</summary>
public static partial class IPv6SupportMidleware
{
    const string Separator = "&&", IPv4Mark = "ipv4", IPv6Mark = "ipv6";

    public static bool IsIPAddress(string text) => DottedQuad().IsMatch(text);

    /// <summary>For an address in numbers.</summary>
    public static void GetIPType(string address, out string newAddress, out AddressFamily family)
    {
        string[] parts = GetIPv6(address).Split(Separator);
        newAddress = parts[0];
        family = parts[1] == IPv6Mark ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork;
    }

    /// <summary>The last address of a family that the name stands for; empty when there is none.</summary>
    public static string? GetIPAddress(string hostName, AddressFamily family)
    {
        if (hostName == "" || (family == AddressFamily.InterNetworkV6 && !Socket.OSSupportsIPv6))
            return null;
        try
        {
            return Dns.GetHostAddresses(hostName).LastOrDefault(address => address.AddressFamily == family)?.ToString() ?? "";
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            LogUtil.LogError($"GetIPAddress error: {error.Message}");
            return "";
        }
    }

    public static string GetIPv6(string host) => host + Separator + IPv4Mark;

    public static string FinalUrl(string url) => url;

    [GeneratedRegex(@"\b\d{1,3}\.\d{1,3}\.\d{1,3}\.\d{1,3}\b")]
    private static partial Regex DottedQuad();
}
