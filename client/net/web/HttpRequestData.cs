using System.Text;

namespace Client;

/// <summary>A web request of the scripts and, later, its answer. Only a POST has a form.</summary>
[LuaBound]
public sealed class HttpRequestData(HttpRequestType reqType, string url, string packetId)
{
    public string url = url;
    public HttpRequestType reqType = reqType;
    public WebForm? wwwForm = reqType == HttpRequestType.POST ? new WebForm() : null;
    /// <summary>The text of the answer.</summary>
    public string? result;

    /// <summary>Comes back with the answer, so that the requester knows it.</summary>
    public string packetId = packetId;

    /// <summary>Adds a field to the form.</summary>
    public void AddParam(string key, string value) => wwwForm?.Add(key, value);

    /// <summary>Adds a file to the form.</summary>
    public void AddBinaryData(string key, string value, string fileName, string mimeType) =>
        wwwForm?.AddBinary(key, Encoding.UTF8.GetBytes(value), fileName, mimeType);
}

[LuaBound]
public enum HttpRequestType { GET, POST, DELETE, PUT }
