namespace Tests.Web;

public class WebRequestTests : EngineTest
{
    [Fact]
    public void An_answer_arrives_with_text_and_status()
    {
        using var server = LocalServer.With("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\n\uFEFFhello");
        var request = WebRequest.Get(server.Address + "version.txt");
        Assert.False(request.IsDone);
        Assert.True(App.RunUntil(() => request.IsDone, 100));
        Assert.Equal(("hello", 200L, false, ""), (request.Text, request.Status, request.TransportFailed, request.ErrorText));
        Assert.Equal(0, App.WaitingOutside);
    }

    [Fact]
    public void An_error_status_is_an_answer_and_no_connection_is_a_failure()
    {
        using var server = LocalServer.With("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
        var refused = WebRequest.Get(server.Address);
        string address = server.Address;
        Assert.True(App.RunUntil(() => refused.IsDone, 100));
        Assert.Equal(("gone", 404L, false, "404 Not Found"), (refused.Text, refused.Status, refused.TransportFailed, refused.ErrorText));
        server.Dispose();
        foreach (string nowhere in new[] { address, "no address", "ftp://127.0.0.1/" })
        {
            var failed = WebRequest.Get(nowhere);
            Assert.True(App.RunUntil(() => failed.IsDone, 100), nowhere);
            Assert.True(failed.TransportFailed && failed.Error != null && failed.Status == 0, nowhere);
        }
    }

    [Fact]
    public void A_form_is_sent_in_order_as_text_or_in_parts()
    {
        using var server = LocalServer.With("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        var form = new WebForm();
        form.Add("name", "青 云&=");
        form.Add("a", "1");
        var request = WebRequest.Post(server.Address, form);
        Assert.True(App.RunUntil(() => request.IsDone, 100));
        Assert.EndsWith("\r\n\r\nname=%E9%9D%92+%E4%BA%91%26%3D&a=1", server.Received);

        form.AddBinary("log", "text"u8.ToArray(), "a\"\r\nX: y.txt", "text/plain");
        request = WebRequest.Post(server.Address, form);
        Assert.True(App.RunUntil(() => request.IsDone, 100));
        Assert.Contains("multipart/form-data", server.Received);
        Assert.Contains("name=\"name\"\r\nContent-Type: text/plain; charset=utf-8\r\n\r\n青 云&=\r\n", server.Received);
        Assert.Contains("name=\"log\"; filename=\"a%22%0D%0AX: y.txt\"\r\nContent-Type: text/plain\r\n\r\ntext\r\n", server.Received);
    }

    [Fact]
    public void Progress_moves_without_a_length()
    {
        var go = new TaskCompletionSource();
        using var server = new LocalServer(async (stream, _) =>
        {
            await stream.WriteAsync("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nhalf"u8.ToArray());
            await go.Task;
        });
        var request = WebRequest.Get(server.Address);
        Assert.True(App.RunUntil(() => request.Progress > 0, 1000));
        Assert.False(request.IsDone);
        Assert.True(request.Progress < 1);
        go.SetResult();
        Assert.True(App.RunUntil(() => request.IsDone, 1000));
        Assert.Equal("half", request.Text);
    }

    [Fact]
    public void A_silent_server_times_out()
    {
        using var server = new LocalServer((_, _) => Task.Delay(-1));
        var request = WebRequest.Get(server.Address, timeOut: 1);
        Assert.True(App.RunUntil(() => request.IsDone, 100));
        Assert.Equal((true, "timed out"), (request.TransportFailed, request.ErrorText));
    }

    [Fact]
    public void An_aborted_request_fails_once()
    {
        using var server = new LocalServer((_, _) => Task.Delay(-1));
        var request = WebRequest.Get(server.Address);
        int ends = 0;
        request.Completed += _ => ends++;
        request.Abort();
        Assert.True(App.RunUntil(() => request.IsDone, 100));
        request.Abort();
        App.RunFrames(3);
        Assert.Equal((1, "aborted"), (ends, request.Error));
    }
}
