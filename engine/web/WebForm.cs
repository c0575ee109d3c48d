using System.Net.Http.Headers;
using System.Text;

namespace Engine;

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
