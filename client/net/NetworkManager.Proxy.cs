using System.Net.Security;
using System.Net.Sockets;
using System.Text;

namespace Client;

public sealed partial class NetworkManager
{
    const int ProxyPort = 4450;

    /// <summary>
    /// Asks for an address through a proxy, over TLS, and gives the answer's text, empty on any failure. The frame waits for it.
    /// </summary>
    /// <param name="timeout">Milliseconds for each read and write, or -1 for no limit.</param>
    public string SendSSLProxyRequest(string url, string proxyId, string method, Dictionary<string, string>? paramsMap, int timeout)
    {
        if (method == "GET")
            url = BuildGETURL(url, paramsMap);
        var address = new Uri(url, UriKind.Absolute);
        string shown = url.Split('?')[0]; // parameters may be secrets, which have no place in a log
        try
        {
            using var client = new TcpClient(proxyId, ProxyPort);
            using var stream = new SslStream(client.GetStream(), leaveInnerStreamOpen: false, Certificates.Accept)
            {
                ReadTimeout = timeout, WriteTimeout = timeout,
            };
            stream.AuthenticateAsClient(address.Host);
            stream.Write(Encoding.UTF8.GetBytes(ProxyRequest.Write(address, method, paramsMap)));
            stream.Flush();

            var (status, reason, body) = ProxyRequest.Read(stream);
            if (status == 200)
                return body;
            LogUtil.LogError($"send request error, url:{shown}, responseCode:{status}, error:{reason}");
        }
        catch (Exception error)
        {
            LogUtil.LogError($"send request error,msg:{error.Message}, url:{shown}");
        }
        return "";
    }

    /// <summary>The parameters stand in the address as they are.</summary>
    public string BuildGETURL(string url, Dictionary<string, string>? paramsMap) =>
        paramsMap == null ? url : url + (url.Contains('?') ? '&' : '?') + ProxyRequest.Join(paramsMap);
}
