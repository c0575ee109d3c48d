namespace Practice;

/// <summary>How the practice server is started. A port of 0 is any free one.</summary>
public sealed class PracticeOptions
{
    public int LoginPort { get; set; }
    public int GatePort { get; set; }
    public int CommonPort { get; set; }

    /// <summary>The world's first second; without one, the present.</summary>
    public uint? StartTime { get; set; }

    /// <summary>The clock stands still but for <see cref="PracticeServer.Advance"/>.</summary>
    public bool HasOwnClock { get; set; }

    /// <summary>A world of one's own, in place of "practice.settings" beside the program.</summary>
    public string? Settings { get; set; }

    /// <summary>Where the schools are kept. Without a folder they begin anew at each start.</summary>
    public string? Folder { get; set; }

    /// <summary>How long it waits for another server to leave that folder.</summary>
    public TimeSpan Patience { get; set; }

    /// <summary>Sets aside what is kept there.</summary>
    public bool BeginsAnew { get; set; }

    /// <summary>Hears what whoever started the server must know.</summary>
    public Action<string> Warn { get; set; } = _ => { };

    /// <summary>Hears what a person who runs the server wants to know; never an account, a password or a session.</summary>
    public Action<string> Log { get; set; } = _ => { };

    public int PortOf(ServerRole role) => role switch
    {
        ServerRole.Login => LoginPort,
        ServerRole.Gate => GatePort,
        _ => CommonPort,
    };
}
