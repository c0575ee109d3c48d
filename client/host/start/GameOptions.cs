namespace Client;

/// <summary>How the game is started, beside what the engine itself needs.</summary>
public sealed class GameOptions
{
    public EngineOptions Engine { get; } = new() { Title = "青云学校", Folder = "school" };

    /// <summary>Host and port of the login server. Without them it is the one of the server list.</summary>
    public (string Host, int Port)? Server { get; set; }

    /// <summary>Address of the update server, instead of the one of the build.</summary>
    public string? UpdateServer { get; set; }

    /// <summary>For the practice server that is started beside the game: it sets the kept schools aside.</summary>
    public bool BeginsAnew { get; private set; }

    public void AddTo(CommandLine line)
    {
        line.AddEngine(Engine);
        line.Add("--server", "HOST:PORT", "the login server", text =>
        {
            int colon = text.LastIndexOf(':');
            if (colon < 1 || !ushort.TryParse(text[(colon + 1)..], out ushort port) || port == 0)
                return false;
            Server = (text[..colon], port);
            return true;
        });
        line.Add("--updates", "ADDRESS", "the update server, such as http://127.0.0.1:17180/", text =>
        {
            UpdateServer = text.TrimEnd('/') + "/";
            return Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
        });
        line.Add("--new-school", "begin anew on the practice server; the old school is set aside", () => BeginsAnew = true);
    }
}
