/*
 * Builds the text of an HTTP request for a proxy and reads one answer from a stream. Write uses
 * Join for a form body. Read collects bytes until FindEnd sees the blank line, takes the length
 * from ReadLength and reads on for the rest. The stream stays open and belongs to the caller.
 */
using System.Globalization;
using System.Text;

namespace Client;

/// <summary>One request and its answer over a connection to a proxy, which is told the whole address.</summary>
static class ProxyRequest
{
    const string LineEnd = "\r\n", LengthField = "Content-Length:";
    const int MAX_READ = 2048;

    public static string Join(Dictionary<string, string> parameters) => string.Join('&', parameters.Select(pair => $"{pair.Key}={pair.Value}"));

    public static string Write(Uri address, string method, Dictionary<string, string>? parameters)
    {
        string head = $"{method} {address.AbsoluteUri} HTTP/1.1{LineEnd}Host: {address.Host}{LineEnd}";
        // Only a POST carries the parameters; for another method they are left out.
        if (method != "POST" || parameters == null)
            return head + LineEnd;
        string body = Join(parameters);
        // The length counts bytes, not characters: the body "a=é" has 3 characters but 4 bytes.
        return $"{head}Content-Type: application/x-www-form-urlencoded; charset=UTF-8{LineEnd}"
            + $"{LengthField} {Encoding.UTF8.GetByteCount(body)}{LineEnd}{LineEnd}{body}";
    }

    /// <summary>The status is -1 when the stream ends before the header does; a body that is cut off counts as far as it came.</summary>
    /// <exception cref="FormatException">The header has no status or no length.</exception>
    public static (int Status, string Reason, string Body) Read(Stream stream)
    {
        var received = new MemoryStream();
        int end;
        while ((end = FindEnd(received)) < 0)
        {
            if (!ReadOn(stream, received))
                return (-1, "", "");
        }
        string header = Encoding.UTF8.GetString(received.GetBuffer(), 0, end);
        string[] status = header.Split(LineEnd)[0].Split(' ');
        if (status.Length < 3)
            throw new FormatException($"the answer begins with \"{status[0]}\"");

        // Skips the four bytes of the blank line: a header that ends at 80 puts the body at 84.
        int start = end + 2 * LineEnd.Length;
        int length = ReadLength(header);
        while (received.Length - start < length && ReadOn(stream, received))
        {
        }
        // Bytes beyond the stated length are dropped; if the stream ended after 6 of 10 bytes,
        // count is 6.
        int count = (int)Math.Clamp(received.Length - start, 0, length);
        return (int.Parse(status[1], CultureInfo.InvariantCulture), status[2], Encoding.UTF8.GetString(received.GetBuffer(), start, count));
    }

    /// <summary>
    /// Searches from the start each time, so a blank line split between two reads is still found.
    /// </summary>
    static int FindEnd(MemoryStream received) => received.GetBuffer().AsSpan(0, (int)received.Length).IndexOf("\r\n\r\n"u8);

    static int ReadLength(string header)
    {
        int field = header.IndexOf(LengthField, StringComparison.Ordinal);
        if (field < 0)
            throw new FormatException("the answer does not say how long it is");
        string text = header[(field + LengthField.Length)..].Split(LineEnd)[0];
        // Refusing a sign keeps the length from being negative, which Math.Clamp in Read would
        // reject; the space after the colon is still allowed.
        return int.Parse(text, NumberStyles.Integer & ~NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
    }

    static bool ReadOn(Stream stream, MemoryStream received)
    {
        byte[] buffer = new byte[MAX_READ];
        int count = stream.Read(buffer);
        received.Write(buffer, 0, count);
        return count > 0;
    }
}
