using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;
using Engine.UI;

namespace Engine;

// The console, one of its commands, and what it looks like.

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

/// <summary>A named command with typed arguments.</summary>
sealed class ConsoleCommand(string name, Delegate action)
{
    readonly ParameterInfo[] parameters = action.Method.GetParameters();

    public string Name { get; } = name;

    /// <summary>The name with its arguments, for the list of commands.</summary>
    public string Usage => string.Join(' ', parameters.Select(parameter => $"<{parameter.Name}: {Describe(parameter.ParameterType)}>").Prepend(Name));

    /// <summary>Runs the command, or tells what is wrong with the words.</summary>
    public string? Run(ReadOnlySpan<string> words)
    {
        if (words.Length != parameters.Length)
            return $"{Name} takes {parameters.Length} arguments: {Usage}";
        object?[] arguments = new object?[words.Length];
        for (int i = 0; i < words.Length; i++)
        {
            if (!TryRead(words[i], parameters[i].ParameterType, out arguments[i]))
                return $"\"{words[i]}\" is no {Describe(parameters[i].ParameterType)}: {Usage}";
        }
        try
        {
            action.Method.Invoke(action.Target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
            return null;
        }
        catch (Exception error)
        {
            EngineLog.Failure($"The command {Name} failed", error);
            return $"{Name} failed: {error.Message}";
        }
    }

    static bool TryRead(string word, Type type, out object? value)
    {
        bool isRead = true;
        value = word;
        if (type == typeof(int))
            (isRead, value) = (int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int whole), whole);
        else if (type == typeof(float))
            (isRead, value) = (float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float number), number);
        else if (type == typeof(bool))
            (isRead, value) = (bool.TryParse(word, out bool flag), flag);
        return isRead;
    }

    static string Describe(Type type) =>
        type == typeof(int) ? "whole number" : type == typeof(float) ? "number" : type == typeof(bool) ? "true or false" : "text";
}

/// <summary>What the console looks like: lines over the upper part of the screen, and a field to type into.</summary>
sealed class ConsoleView
{
    const float LineHeight = 24, EntryHeight = 40, Margin = 12, Part = 0.6f;
    const int AboveAll = 1000;

    static readonly TextFormat Writing = new() { Size = 17 };
    static readonly TextLayout Layout = new();

    readonly UIComponent panel = new() { Name = "DebugConsole", Order = AboveAll, Opaque = true };
    readonly UIGraph ground = new() { Colour = new Colour32(12, 16, 20, 225) };
    readonly UIList list = new();
    readonly UITextInput entry = new() { Prompt = "Type a command, such as help, and press Enter", Format = Writing with { Size = 19 } };
    readonly UIGraph entryGround = new() { Colour = new Colour32(40, 50, 58, 240) };

    public ConsoleView(Action<string> run)
    {
        list.NewItem = () => new UIText { Format = Writing, Width = list.Width, Height = LineHeight, Touchable = false };
        foreach (var part in new UIElement[] { ground, list, entryGround, entry })
            panel.Add(part);
        entry.OnSubmit.Add(() =>
        {
            string line = entry.Text;
            entry.Text = "";
            run(line);
        });
        panel.Visible = false;
        Stage.Current.Root.Add(panel);
    }

    public bool Visible
    {
        get => panel.Visible;
        set
        {
            panel.Visible = value;
            Stage.Current.Focus = value ? entry : null;
        }
    }

    /// <summary>Stays at the end unless somebody has scrolled up.</summary>
    public void Show(List<ConsoleLine> lines)
    {
        var size = Stage.Current.Root.Size with { Y = MathF.Round(Stage.Current.Root.Height * Part) };
        float end = list.ItemCount * LineHeight - list.Height;
        bool follows = list.Scrolled >= end - LineHeight;
        (panel.Size, ground.Size, list.Position) = (size, size, new Vector3(Margin, 8, 0));
        list.Size = size - new Vector2(2 * Margin, EntryHeight + 16);
        (entryGround.Position, entryGround.Size) = (new Vector3(0, size.Y - EntryHeight, 0), size with { Y = EntryHeight });
        (entry.Position, entry.Size) = (entryGround.Position, entryGround.Size);
        list.Show(lines.Count, (index, item) =>
        {
            var text = (UIText)item;
            (text.Text, text.Colour) = (lines[index].Text, lines[index].Colour);
        });
        if (follows)
            list.ScrollTo(float.MaxValue);
    }

    /// <summary>A text in pieces that are no wider than the screen.</summary>
    public static IEnumerable<string> Break(string text)
    {
        Layout.Arrange(text.AsMemory(), markup: false, Writing, Stage.Current.Root.Width - 2 * Margin);
        string[] pieces = new string[Layout.Lines.Length];
        for (int i = 0, start = 0; i < pieces.Length; i++)
        {
            int end = start;
            for (int character = Layout.Lines[i].First; character < Layout.Lines[i].End; character++)
                end += new Rune(Layout.Glyphs[character].Character).Utf16SequenceLength;
            (pieces[i], start) = (text[start..end], end);
        }
        return pieces;
    }

    public void Dispose() => panel.Dispose();
}
