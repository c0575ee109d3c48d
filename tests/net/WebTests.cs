using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Tests.Net;

public class WebTests : NetworkTest
{
    const string NotFound = "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";

    [Fact]
    public void Answers_reach_the_scripts_whatever_their_status()
    {
        using var server = LocalServer.With(NotFound);
        Scripts.Run($$"""
            network:WWWRequest("{{server.Address}}", function(text, status) answer = text .. status end)
            local data = network:PrepareHttpReqData("{{server.Address}}", "7")
            data:AddParam("name", "青云")
            data:AddBinaryData("log", "text", "log.txt", "text/plain")
            network:HttpRequest(data)
            network:HttpRequest(HttpRequestData(3, "{{server.Address}}", "8"))
            """);
        string heard = "";
        Until(() => (heard += TakeCalls() + "\n").Split("OnHttpResponse").Length == 3);
        Until(() => Global("answer") is "gone404");
        Assert.Matches(@"OnHttpResponse 7 gone Client.HttpRequestData 404", heard);
        Assert.Matches(@"OnHttpResponse 8 gone Client.HttpRequestData 404", heard);
    }

    [Fact]
    public void The_host_hears_an_answer_first_and_a_failure_only_when_it_asked()
    {
        using var server = LocalServer.With(NotFound);
        var heard = new List<string>();
        Network.HttpPost(Network.PrepareHttpReqData(server.Address, "-100"), text => heard.Add(text + TakeCalls()));
        Until(() => heard.Count > 0);
        Assert.Equal("gone", heard[0]);
        Assert.StartsWith("POST / HTTP/1.1", server.Received);
        Assert.StartsWith("OnHttpResponse -100 gone", TakeCalls());

        server.Dispose();
        Network.HttpPost(Network.PrepareHttpReqData(server.Address, "-100"), heard.Add, () => heard.Add("failed"));
        Until(() => heard.Count > 1);
        Assert.Equal(("failed", ""), (heard[1], TakeCalls()));
    }

    [Fact]
    public void Pictures_take_the_size_of_the_answer()
    {
        byte[] png = new Texture2D(3, 2).ToPng();
        using var server = new LocalServer(async (stream, request) =>
        {
            byte[] body = request.Contains("/picture") ? png : [1, 2, 3];
            await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n"));
            await stream.WriteAsync(body);
        });
        var pictures = new List<Texture2D>();
        Network.StartWWWLoadImg(server.Address + "picture", 8, 8, pictures.Add);
        Until(() => pictures.Count == 1);
        Network.StartWWWLoadImg(server.Address + "text", 8, 8, pictures.Add);
        Until(() => pictures.Count == 2);
        Assert.Equal((3, 2, 8), (pictures[0].Width, pictures[0].Height, pictures[1].Width));
    }

    [Theory]
    [InlineData("http://a.b/c", "GET", false, "GET http://a.b/c HTTP/1.1\r\nHost: a.b\r\n\r\n")]
    [InlineData("https://A.b:81?x=青 y", "PUT", true, "PUT https://a.b:81/?x=%E9%9D%92%20y HTTP/1.1\r\nHost: a.b\r\n\r\n")]
    [InlineData("http://a.b/c", "POST", true,
        "POST http://a.b/c HTTP/1.1\r\nHost: a.b\r\nContent-Type: application/x-www-form-urlencoded; charset=UTF-8\r\nContent-Length: 18\r\n\r\nname=松风堂&a=1")]
    public void A_proxy_is_told_the_whole_address(string address, string method, bool withParameters, string request) =>
        Assert.Equal(request, ProxyRequest.Write(new Uri(address), method, withParameters ? Parameters : null));

    [Fact]
    public void Parameters_are_added_to_an_address_as_they_are()
    {
        Assert.Equal("http://a/?name=松风堂&a=1", Network.BuildGETURL("http://a/", Parameters));
        Assert.Equal("http://a/?b&name=松风堂&a=1", Network.BuildGETURL("http://a/?b", Parameters));
        Assert.Equal("http://a/?", Network.BuildGETURL("http://a/", []));
        Assert.Equal("http://a/", Network.BuildGETURL("http://a/", null));
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nX: 1\r\nContent-Length: 6\r\n\r\n青云more", 200, "青云")]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 9\r\n\r\ncut", 404, "cut")]
    [InlineData("HTTP/1.1 200 OK\r\n", -1, "")]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 1\r\n\r\na", null, "")]
    [InlineData("HTTP/1.1 200\r\nContent-Length: 1\r\n\r\na", null, "")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: x\r\n\r\na", null, "")]
    public void An_answer_is_read_however_it_is_cut(string answer, int? status, string body)
    {
        foreach (int part in (int[])[1, 3, 1000])
        {
            var stream = new SlowStream(Encoding.UTF8.GetBytes(answer), part);
            if (status == null)
                Assert.Throws<FormatException>(() => ProxyRequest.Read(stream));
            else
                Assert.Equal((status, body), (ProxyRequest.Read(stream) is var read ? read.Status : 0, read.Body));
        }
    }

    [Fact]
    public void A_proxy_with_a_false_certificate_gets_no_request()
    {
        // the port is fixed, so each process has an address of its own
        string address = $"127.{Environment.ProcessId >> 16 & 255}.{Environment.ProcessId >> 8 & 255}.{Environment.ProcessId & 255}";
        using var key = RSA.Create(2048);
        using var certificate = new CertificateRequest("CN=a.b", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        using var listener = new TcpListener(IPAddress.Parse(address), 4450);
        listener.Start();
        string? received = null;
        var server = new Thread(() =>
        {
            using var client = listener.AcceptTcpClient();
            using var stream = new SslStream(client.GetStream());
            try
            {
                stream.AuthenticateAsServer(certificate);
                received = new StreamReader(stream).ReadLine();
            }
            catch (Exception error) when (error is IOException or System.Security.Authentication.AuthenticationException)
            {
                // The client has turned away.
            }
        });
        server.Start();
        Assert.Equal("", Network.SendSSLProxyRequest("https://a.b/page", address, "GET", new() { ["token"] = "secret" }, 10_000));
        Assert.True(server.Join(10_000));
        Assert.Null(received);
        Assert.EndsWith("url:https://a.b/page", Assert.Single(Errors));
        Assert.Throws<UriFormatException>(() => Network.SendSSLProxyRequest("a.b", address, "GET", null, 10_000));
    }

    static Dictionary<string, string> Parameters => new() { ["name"] = "松风堂", ["a"] = "1" };

    /// <summary>Gives a few bytes at a time.</summary>
    sealed class SlowStream(byte[] bytes, int part) : MemoryStream(bytes)
    {
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, part));

        public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(buffer.Length, part)]);
    }
}
