using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// The developer's window into the running game: errors, the log while it is on, and a line for commands. F12 opens it, or three fingers that stay
/// on the screen, unless that is switched off.
/// </summary>
[InContent]
public sealed class DebugConsole : Component
{
    const int MostLines = 1000, Fingers = 3;
    const float HoldTime = 0.5f;

    static DebugConsole? current;

    readonly ConcurrentQueue<LogEntry> arrived = [];
    readonly List<ConsoleCommand> commands = [];
    readonly List<ConsoleLine> lines = [];
    ConsoleView? view;
    string? lastEntry;
    int repeats;
    float held;

    public static bool Exists => current.IsAlive();

    /// <summary>The one in the scene, if any.</summary>
    public static DebugConsole? Current => current.OrNull();

    /// <summary>Whether keys and fingers open it.</summary>
    public bool OpensByTouch { get; set; } = true;

    /// <summary>Whom the developer would mail a log to.</summary>
    public string Recipient { get; set; } = "";

    public bool Visible => view?.Visible == true;

    /// <summary>The lines it shows, the newest last.</summary>
    public IEnumerable<string> Log => lines.Select(line => line.Text);

    /// <summary>Arguments may be texts, whole numbers, numbers and switches. A new command takes the place of an older one of its name.</summary>
    public void Add(string name, Delegate action)
    {
        commands.RemoveAll(command => command.Name == name);
        commands.Add(new ConsoleCommand(name, action));
    }

    public void Toggle()
    {
        view ??= new ConsoleView(Run);
        view.Visible = !view.Visible;
        if (view.Visible)
            view.Show(lines);
    }

    /// <summary>Runs a line as if it had been typed. Words with blanks stand in quotes.</summary>
    public void Run(string line)
    {
        string[] words = [.. SplitWords(line)];
        if (words.Length == 0)
            return;
        lastEntry = null;
        Write("> " + line, ConsoleLine.Typed);
        if (commands.Find(command => command.Name.Equals(words[0], StringComparison.OrdinalIgnoreCase)) is { } command)
        {
            if (command.Run(words.AsSpan(1)) is { } mistake)
                Write(mistake, ConsoleLine.Wrong);
            return;
        }
        Write($"There is no command \"{words[0]}\"; help lists them all", ConsoleLine.Wrong);
    }

    protected override void OnCreated()
    {
        Add("help", ListCommands);
        current = current.OrNull() ?? this;
        Object.KeepAcrossScenes();
        EngineLog.Shown += Hear;
    }

    protected override void OnDestroyed()
    {
        EngineLog.Shown -= Hear;
        view?.Dispose();
        if (current == this)
            current = null;
    }

    protected override void OnFrame()
    {
        while (arrived.TryDequeue(out var entry))
            Show(entry);
        float before = held;
        held = Touches.All.Length >= Fingers ? held + Clock.RealDelta : 0;
        if (OpensByTouch && (Keys.Down("F12") || before < HoldTime && held >= HoldTime))
            Toggle();
    }

    /// <summary>What fails in each frame must not push everything else out of sight.</summary>
    void Show(LogEntry entry)
    {
        var colour = ConsoleLine.ColourOf(entry.Kind);
        if (entry.Text == lastEntry)
        {
            if (repeats++ > 0)
                lines.RemoveAt(lines.Count - 1);
            Write($"  and {repeats} more times", colour);
            return;
        }
        (lastEntry, repeats) = (entry.Text, 0);
        foreach (string text in entry.Text.Split('\n'))
            Write(text, colour);
    }

    void ListCommands()
    {
        foreach (var command in commands)
            Write("  " + command.Usage, ConsoleLine.Usual);
    }

    /// <summary>On the thread that wrote the entry. What comes in too fast for the frame is dropped.</summary>
    void Hear(LogEntry entry)
    {
        if (arrived.Count < MostLines)
            arrived.Enqueue(entry);
    }

    void Write(string text, Colour32 colour)
    {
        if (lines.Count >= MostLines)
            lines.RemoveRange(0, MostLines / 10);
        lines.AddRange(ConsoleView.Break(text).Select(piece => new ConsoleLine(piece, colour)));
        if (Visible)
            view!.Show(lines);
    }

    static IEnumerable<string> SplitWords(string line) =>
        line.Split('"').SelectMany((part, i) => i % 2 == 1 ? [part] : part.Split(' ', StringSplitOptions.RemoveEmptyEntries));
}

readonly record struct ConsoleLine(string Text, Colour32 Colour)
{
    public static readonly Colour32 Usual = new(214, 220, 224), Typed = new(142, 196, 255), Wrong = new(255, 128, 112), Doubtful = new(255, 208, 112);

    public static Colour32 ColourOf(LogKind kind) => kind switch
    {
        LogKind.Plain => Usual,
        LogKind.Warning => Doubtful,
        _ => Wrong,
    };
}
