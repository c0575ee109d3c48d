namespace Engine;

/// <summary>
/// The running program. One runs at a time; <see cref="Stop"/> leaves nothing behind, so that a test can start the next one
/// in the same process.
/// </summary>
public static partial class App
{
    static readonly List<Action> Resets = [];
    static int waitingOutside, mainThread;
    static bool quits, keepScreenOn;

    public static EngineOptions Options { get; private set; } = new();
    public static Form Form { get; internal set; } = null!;
    public static PhaseTimers Timers { get; private set; } = new();
    public static bool IsPlaying { get; private set; }

    /// <summary>Frames a second.</summary>
    public static int FrameRate { get; set; } = 30;

    public static bool KeepScreenOn
    {
        get => keepScreenOn;
        set
        {
            keepScreenOn = value;
            Form.Window.KeepScreenOn(value);
        }
    }

    /// <summary>Connects, web requests and sent messages whose answer has not been read yet. A fixed clock waits for them.</summary>
    public static int WaitingOutside => Volatile.Read(ref waitingOutside);

    internal static RoutineScheduler Routines { get; private set; } = new();
    internal static bool HasFixedClock => IsPlaying && Form.Ticker.IsFixed;

    public static event Action<bool>? Focus, Pause;
    public static event Action? Quitting;

    /// <summary>Starts the engine in the form that the options choose. The program then makes its first scene and calls <see cref="Run"/>.</summary>
    public static void Start(EngineOptions options)
    {
        if (IsPlaying)
            throw new InvalidOperationException("The engine is running already.");
        Options = options;
        mainThread = Environment.CurrentManagedThreadId;
        Clock.Reset();
        Folders.Start();
        Settings.Start();
        Form = options.MakeForm();
        if (options.Seed is { } seed)
            Chance.Seed(seed);
        IsPlaying = true;
        if (options.Times is { } times)
            Timers.WriteTo(times);
        StartServices();
    }

    /// <summary>Runs frames until the program quits or has run the frames it was asked for.</summary>
    public static void Run()
    {
        while (!quits && (Options.Frames is not { } frames || Clock.Frame < frames))
            RunFrame();
    }

    public static void RunFrames(int count)
    {
        for (int i = 0; i < count && !quits; i++)
            RunFrame();
    }

    /// <summary>Whether the condition came true within so many frames.</summary>
    public static bool RunUntil(Func<bool> condition, int mostFrames)
    {
        for (int i = 0; i < mostFrames && !quits; i++)
        {
            if (condition())
                return true;
            RunFrame();
        }
        return condition();
    }

    /// <summary>The frame is run to its end, then the program stops.</summary>
    public static void Quit() => quits = true;

    public static bool IsQuitting => quits;

    /// <summary>Runs something on the main thread, when the next frame's arrivals are handled.</summary>
    public static void Post(Action action) => Arrivals.Add(action);

    /// <summary>Registers what frees the static fields of a game class when the program stops.</summary>
    public static void OnReset(Action reset)
    {
        lock (Resets)
            Resets.Add(reset);
    }

    public static void BeginOutside() => Interlocked.Increment(ref waitingOutside);

    public static void EndOutside() => Interlocked.Decrement(ref waitingOutside);

    /// <summary>Objects, scripts, interface and window belong to the main thread.</summary>
    public static void RequireMainThread(string operation)
    {
        if (IsPlaying && Environment.CurrentManagedThreadId != mainThread)
            throw new InvalidOperationException($"{operation} was called from another thread than the main one.");
    }

    /// <summary>Tells everybody, destroys the scenes and what was kept, and frees all that is static.</summary>
    public static void Stop()
    {
        if (!IsPlaying)
            return;
        quits = true;
        foreach (var handler in Delegate.EnumerateInvocationList(Quitting))
            Guard.Run("A part of the program failed to quit", handler);
        Scenes.CloseAll();
        StopServices();
        foreach (var reset in Resets.ToArray().Reverse())
            Guard.Run("A reset failed", reset);
        Timers.Close();
        Form.Workers.Dispose();
        Form.Speaker.Dispose();
        Form.Painter.Dispose();
        Form.Window.Dispose();
        Reset();
    }

    internal static void WaitForArrival(TimeSpan most) => Arrivals.Wait(most);

    static void Reset()
    {
        Hooks.Reset();
        DelayedCalls.Reset();
        Destruction.Reset();
        Arrivals.Reset();
        Scenes.Reset();
        Layers.Reset();
        Device.Reset();
        PathSystem.Reset();
        Trees.Reset();
        CrashReports.Reset();
        Analytics.Reset();
        EngineLog.Reset();
        Routines = new RoutineScheduler();
        Timers = new PhaseTimers();
        (Focus, Pause, Quitting) = (null, null, null);
        (waitingOutside, quits, keepScreenOn, FrameRate) = (0, false, false, 30);
        Form = null!;
        IsPlaying = false;
    }
}
