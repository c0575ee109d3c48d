namespace Engine;

public enum RunForm { Window, Offscreen, Headless }

/// <summary>How the engine is started. See <see cref="CommandLine"/> for what each option means.</summary>
public sealed class EngineOptions
{
    /// <summary>Of the window.</summary>
    public string Title { get; set; } = "";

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
