using System.Collections;

namespace Client;

/// <summary>
/// Web requests for scripts and host. A request that gets no answer is logged and tells nobody else: whoever must know has
/// a time-out of its own.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>Calls the function with the answer's text and status.</summary>
    public void WWWRequest(string url, LuaFunction? callback) => StartRoutine(WWWGetRequest(url, callback));

    /// <summary>Does what WWWRequest does.</summary>
    public void ReqServerList(string url, LuaFunction? callback) => WWWRequest(url, callback);

    /// <summary>A form to fill and to hand to <see cref="HttpRequest"/>.</summary>
    public HttpRequestData PrepareHttpReqData(string url, string packetId) => new(HttpRequestType.POST, url, packetId);

    /// <summary>The answer goes to the scripts' "Network.OnHttpResponse".</summary>
    public void HttpRequest(HttpRequestData data) => StartRoutine(WWWRoute(data, null, null, 0));

    /// <summary>The same, and the host hears the answer first.</summary>
    /// <param name="timeOut">Seconds after which the request has failed; 0 for none.</param>
    internal void HttpPost(HttpRequestData data, Action<string> callback, Action? failed = null, float timeOut = 0) =>
        StartRoutine(WWWRoute(data, callback, failed, timeOut));

    /// <summary>The picture takes its size from the answer; the one given is that of an answer that is no picture.</summary>
    internal void StartWWWLoadImg(string url, int width, int height, Action<Texture2D> callback) =>
        StartRoutine(WWWLoadImg(url, width, height, callback));

    static IEnumerator WWWGetRequest(string url, LuaFunction? callback)
    {
        var request = WebRequest.Get(url);
        yield return request;
        using (callback)
        {
            if (request.TransportFailed)
                Util.Log("WWWGetRequest error :" + request.ErrorText);
            else
                callback?.Call(request.Text, request.Status);
        }
    }

    static IEnumerator WWWRoute(HttpRequestData data, Action<string>? callback, Action? failed, float timeOut)
    {
        var request = data is { reqType: HttpRequestType.POST, wwwForm: { } form }
            ? WebRequest.Post(data.url, form, timeOut)
            : WebRequest.Get(data.url, timeOut);
        yield return request;
        if (request.TransportFailed)
        {
            Util.LogError(request.ErrorText);
            failed?.Invoke();
            yield break;
        }
        data.result = request.Text;
        callback?.Invoke(data.result);
        Util.CallMethod("Network.OnHttpResponse", data.packetId, data.result, data, request.Status);
    }

    static IEnumerator WWWLoadImg(string url, int width, int height, Action<Texture2D> callback)
    {
        var request = WebRequest.Get(url);
        yield return request;
        if (request.TransportFailed)
        {
            LogUtil.LogError("WWWLoadImg error :" + request.ErrorText);
            yield break;
        }
        var picture = new Texture2D(width, height);
        var decoding = picture.LoadAsync(request.Bytes);
        yield return decoding;
        if (decoding.Error != null)
            LogUtil.LogError($"WWWLoadImg error: the answer is no picture: {decoding.Error}");
        callback(picture);
    }
}
