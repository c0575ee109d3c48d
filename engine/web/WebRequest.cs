using System.Net.Http.Headers;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Engine;

/// <summary>
/// A request that is under way from the moment it is made. An answer of the server is a finished request whatever its
/// status; <see cref="TransportFailed"/> means that there is no answer.
/// </summary>
public sealed class WebRequest : Operation
{
    /// <summary>Without a length, each stretch of this size covers half of the way that is left.</summary>
    const float UnknownLength = 1 << 20;

    static readonly List<WebRequest> Running = [];
    static HttpClient? client;

    readonly CancellationTokenSource cancel = new();
    readonly double deadline;
    Task? work;
    string? reason;

    WebRequest(float timeOut)
    {
        deadline = timeOut > 0 ? Clock.ExactReal + timeOut : double.MaxValue;
        App.BeginOutside();
        Completed += static _ => App.EndOutside();
    }

    public bool TransportFailed { get; private set; }

    /// <summary>Empty when all is well; also tells of a status that is an error.</summary>
    public string ErrorText { get; private set; } = "";

    /// <summary>The HTTP status, 0 without an answer.</summary>
    public long Status { get; private set; }

    /// <summary>Grows with every piece of the answer.</summary>
    public long ReceivedBytes { get; private set; }

    public byte[] Bytes { get; private set; } = [];
    public string Text => Files.ToText(Bytes);

    /// <summary>An answer with a status of success.</summary>
    public bool HasSucceeded => IsDone && !TransportFailed && Status is >= 200 and < 300;

    /// <param name="timeOut">Seconds of real time; 0 for none.</param>
    public static WebRequest Get(string address, float timeOut = 0) => Send(HttpMethod.Get, address, null, timeOut);

    public static WebRequest Post(string address, WebForm form, float timeOut = 0) =>
        Send(HttpMethod.Post, address, form.ToContent(), timeOut);

    /// <summary>Ends the request as failed, unless it has ended.</summary>
    public void Abort() => Abort("aborted");

    /// <summary>Part of a frame's arrivals: ends what takes too long.</summary>
    internal static void Step()
    {
        for (int i = Running.Count - 1; i >= 0; i--)
        {
            if (Running[i].work!.IsCompleted)
                Running.RemoveAt(i);
            else if (Clock.ExactReal > Running[i].deadline)
                Running[i].Abort("timed out");
        }
    }

    internal static void Stop()
    {
        foreach (var request in Running)
            request.Abort("the program ends");
        Task.WaitAll([.. Running.Select(request => request.work!)], TimeSpan.FromSeconds(2));
        Running.Clear();
        client?.Dispose();
        client = null;
    }

    static WebRequest Send(HttpMethod method, string address, HttpContent? content, float timeOut)
    {
        var request = new WebRequest(timeOut);
        var sender = client ??= MakeClient();
        request.work = Task.Run(() => request.Run(sender, method, address, content));
        Running.Add(request);
        return request;
    }

    static HttpClient MakeClient() => new(new SocketsHttpHandler
    {
        SslOptions = { RemoteCertificateValidationCallback = Certificates.Accept },
        PooledConnectionLifetime = TimeSpan.FromMinutes(2),
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    void Abort(string why)
    {
        reason ??= why;
        cancel.Cancel();
    }

    async Task Run(HttpClient sender, HttpMethod method, string address, HttpContent? content)
    {
        try
        {
            using var message = new HttpRequestMessage(method, address) { Content = content };
            using var answer = await sender.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancel.Token);
            Bytes = await Receive(answer.Content);
            Status = (long)answer.StatusCode;
            if (Status >= 400)
                ErrorText = $"{Status} {answer.ReasonPhrase}";
            Finish(Bytes);
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException
            or InvalidOperationException or UriFormatException or NotSupportedException)
        {
            TransportFailed = true;
            ErrorText = reason ?? error.Message;
            Fail(ErrorText);
        }
    }

    async Task<byte[]> Receive(HttpContent content)
    {
        using var stream = await content.ReadAsStreamAsync(cancel.Token);
        var received = new MemoryStream();
        byte[] buffer = new byte[64 * 1024];
        float length = content.Headers.ContentLength ?? 0;
        while (await stream.ReadAsync(buffer, cancel.Token) is int count and > 0)
        {
            received.Write(buffer, 0, count);
            ReceivedBytes = received.Length;
            Progress = length > 0 ? Math.Min(received.Length / length, 1) : received.Length / (received.Length + UnknownLength);
        }
        return received.ToArray();
    }
}

/// <summary>
/// Fields of a form, sent in the order in which they were added: as text in the address form, or in parts as soon as one
/// of them is binary.
/// </summary>
public sealed class WebForm
{
    readonly record struct Field(string Name, byte[] Value, string? FileName, string Type);

    readonly List<Field> fields = [];

    public void Add(string name, string value) =>
        fields.Add(new Field(name, Encoding.UTF8.GetBytes(value), null, "text/plain; charset=utf-8"));

    /// <param name="fileName">Without one, the name of the field with ".dat".</param>
    /// <param name="type">Without one, plain bytes.</param>
    public void AddBinary(string name, byte[] value, string? fileName = null, string? type = null) => fields.Add(new Field(
        name, value, string.IsNullOrEmpty(fileName) ? name + ".dat" : fileName, string.IsNullOrEmpty(type) ? "application/octet-stream" : type));

    internal HttpContent ToContent() => fields.Exists(field => field.FileName != null)
        ? InParts()
        : new FormUrlEncodedContent(fields.Select(field => KeyValuePair.Create(field.Name, Encoding.UTF8.GetString(field.Value))));

    ByteArrayContent InParts()
    {
        string boundary = Guid.NewGuid().ToString("N");
        var body = new MemoryStream();
        foreach (var field in fields)
        {
            string file = field.FileName == null ? "" : $"; filename=\"{Quote(field.FileName)}\"";
            string head = $"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quote(field.Name)}\"{file}\r\n"
                + $"Content-Type: {OneLine(field.Type)}\r\n\r\n";
            body.Write(Encoding.UTF8.GetBytes(head));
            body.Write(field.Value);
            body.Write("\r\n"u8);
        }
        body.Write(Encoding.UTF8.GetBytes($"--{boundary}--\r\n"));
        var content = new ByteArrayContent(body.ToArray());
        content.Headers.ContentType = MediaTypeHeaderValue.Parse($"multipart/form-data; boundary=\"{boundary}\"");
        return content;
    }

    /// <summary>As browsers do, so that no name can end its line.</summary>
    static string Quote(string text) => text.Replace("\r", "%0D").Replace("\n", "%0A").Replace("\"", "%22");

    static string OneLine(string text) => text.ReplaceLineEndings(" ");
}

/// <summary>The one rule for the certificates of servers, for every connection of the program.</summary>
public static class Certificates
{
    /// <summary>Only when the chain leads to a trusted root and the name is that of the host.</summary>
    public static bool Accept(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None;
}
