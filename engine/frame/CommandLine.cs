using System.Globalization;

namespace Engine;

/// <summary>
/// Reads options. Each is an entry: its name, the form of its value, what it does. The program adds entries of its own to
/// those of the engine.
/// </summary>
public sealed class CommandLine(string usage)
{
    readonly record struct Entry(string Name, string Value, string Help, Func<string, bool> Take);

    readonly List<Entry> entries = [];

    /// <summary>An option without a value.</summary>
    public void Add(string name, string help, Action take) =>
        entries.Add(new Entry(name, "", help, _ => { take(); return true; }));

    /// <param name="take">Says whether the value makes sense.</param>
    public void Add(string name, string value, string help, Func<string, bool> take) =>
        entries.Add(new Entry(name, value, help, take));

    public void AddEngine(EngineOptions options)
    {
        Add("--headless", "run without drawing, as fast as the processor allows", () => options.Form = RunForm.Headless);
        Add("--offscreen", "draw without a display", () => options.Form = RunForm.Offscreen);
        Add("--frames", "N", "end after N frames", text => Whole(text, 1, value => options.Frames = value));
        Add("--size", "WxH", "size of the picture, at first 1334x750", text => Size(text, options));
        Add("--seed", "N", "start the random numbers at N: two such runs are equal", text => Whole(text, int.MinValue, value => options.Seed = value));
        Add("--device", "phone|desktop", "the kind of device the game sees", text =>
        {
            options.IsPhone = text == "phone";
            return text is "phone" or "desktop";
        });
        Add("--quality", "0|1|2", "how much is drawn", text => Whole(text, 0, value => options.Quality = value) && options.Quality <= 2);
        Add("--network", "none|carrier|local", "the network the game sees", text =>
        {
            options.Network = text;
            return text is "none" or "carrier" or "local";
        });
        Add("--home", "DIR", "folder for saved files", text => (options.Home = text) != "");
        Add("--packaged", "DIR", "folder of the content that came with the program", text => Directory.Exists(options.Packaged = text));
        Add("--log", "keep the engine's log on", () => options.KeepLog = true);
        Add("--capture", "FILE.png", "save the last frame's picture", text => CanWrite(options.Capture = text));
        Add("--times", "FILE.csv", "save how long the phases of each frame took", text => CanWrite(options.Times = text));
    }

    /// <summary>Nothing when all is well; otherwise the exit code, and the reason has been printed.</summary>
    public int? Read(string[] words)
    {
        for (int i = 0; i < words.Length; i++)
        {
            if (words[i] is "--help" or "-h")
            {
                PrintHelp();
                return 0;
            }
            int index = entries.FindIndex(entry => entry.Name == words[i]);
            if (index < 0)
                return Refuse($"unknown option {words[i]}; --help lists them all");
            var option = entries[index];
            if (option.Value != "" && ++i == words.Length)
                return Refuse($"{option.Name} needs a value: {option.Value}");
            try
            {
                if (!option.Take(option.Value == "" ? "" : words[i]))
                    return Refuse($"{option.Name} takes {option.Value}, not \"{words[i]}\"");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return Refuse($"{option.Name} {words[i]}: {error.Message}");
            }
        }
        return null;
    }

    void PrintHelp()
    {
        Console.WriteLine(usage);
        foreach (var option in entries)
            Console.WriteLine($"  {option.Name + " " + option.Value,-32} {option.Help}");
        Console.WriteLine($"  {"--help",-32} this list");
    }

    static int Refuse(string reason)
    {
        Console.Error.WriteLine(reason);
        return 2;
    }

    /// <summary>Takes a whole number that is not below the least; says whether it was one.</summary>
    public static bool Whole(string text, int least, Action<int> take)
    {
        if (!int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) || value < least)
            return false;
        take(value);
        return true;
    }

    /// <summary>Found out before the program runs for nothing.</summary>
    static bool CanWrite(string path)
    {
        bool isNew = !File.Exists(path);
        File.OpenWrite(path).Dispose();
        if (isNew)
            File.Delete(path);
        return true;
    }

    static bool Size(string text, EngineOptions options)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && Whole(parts[0], 64, value => options.Width = value) && options.Width <= 8192
            && Whole(parts[1], 64, value => options.Height = value) && options.Height <= 8192;
    }
}

public enum RunForm { Window, Offscreen, Headless }

/// <summary>How the engine is started. See <see cref="CommandLine"/> for what each option means.</summary>
public sealed class EngineOptions
{
    /// <summary>Of the window.</summary>
    public string Title { get; set; } = "";

    /// <summary>Of the folder in which players' files lie unless <see cref="Home"/> names another one.</summary>
    public string Folder { get; set; } = "engine";

    public RunForm Form { get; set; }

    /// <summary>Every frame counts for the same time, and work is done in the same order. A window has it only when told so.</summary>
    public bool IsRepeatable
    {
        get => field || Form != RunForm.Window;
        set;
    }

    public int? Frames { get; set; }
    public int Width { get; set; } = 1334;
    public int Height { get; set; } = 750;
    public int? Seed { get; set; }
    public bool IsPhone { get; set; }
    public int? Quality { get; set; }
    public string? Network { get; set; }
    public string? Home { get; set; }
    public string? Packaged { get; set; }
    public bool KeepLog { get; set; }
    public string? Capture { get; set; }
    public string? Times { get; set; }

    /// <summary>The one place that knows the forms.</summary>
    internal Form MakeForm()
    {
        if (Form != RunForm.Headless)
            return Windowed.WindowedForm.Make(this);
        if (Capture != null)
            throw new StartException("Without drawing there is no picture to save: use --offscreen in place of --headless.");
        Seed ??= 1;
        return Headless.HeadlessForm.Make(this);
    }
}
