namespace Engine;

public static partial class App
{
    static readonly List<WindowEvent> Events = [];

    /// <summary>One frame, phase by phase. Each folder of the engine has its line here.</summary>
    static void RunFrame()
    {
        Clock.Advance(Form.Ticker.Next(FrameRate));
        Timers.Begin();

        ReadEvents();
        Timers.End(Phase.Events);

        WebRequest.Step();
        Arrivals.Run();
        Scenes.Step();
        Timers.End(Phase.Arrivals);

        Hooks.Start();
        Timers.End(Phase.Start);

        Hooks.Update();
        Timers.End(Phase.Update);

        Timers.End(Phase.Trees);

        DelayedCalls.Run();
        Routines.Update();
        Timers.End(Phase.Calls);

        Timers.End(Phase.Tweens);

        Animators.Run();
        Timers.End(Phase.Animation);

        Timers.End(Phase.Physics);

        Hooks.Late();
        Timers.End(Phase.Late);

        Destruction.Run();
        Timers.End(Phase.Destruction);

        Timers.End(Phase.Drawing);

        Routines.LateUpdate();
        Settings.Step();
        Form.Window.Swap();
        Timers.End(Phase.End);
        Timers.EndFrame(Clock.Frame);
    }

    /// <summary>What the folders of the engine need before the first frame.</summary>
    static void StartServices()
    {
    }

    static void StopServices()
    {
        Animators.Reset();
        WebRequest.Stop();
        Assets.Stop();
        Settings.Stop();
        Folders.Stop();
    }

    static void ReadEvents()
    {
        Events.Clear();
        Form.Window.ReadEvents(Events);
        foreach (var happened in Events)
            Handle(happened);
    }

    static void Handle(WindowEvent happened)
    {
        switch (happened.Kind)
        {
            case WindowEventKind.Quit:
                Quit();
                break;
            case WindowEventKind.Focus or WindowEventKind.NoFocus:
                Tell(Focus, happened.Kind == WindowEventKind.Focus);
                break;
            case WindowEventKind.Pause or WindowEventKind.Resume:
                Tell(Pause, happened.Kind == WindowEventKind.Pause);
                break;
        }
    }

    static void Tell(Action<bool>? handlers, bool value)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run("A notice of the window failed", handler, value);
    }
}
