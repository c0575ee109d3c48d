namespace Engine;

public static partial class App
{
    static readonly List<WindowEvent> Events = [];

    /// <summary>
    /// One frame, phase by phase. Each folder of the engine has its line here. The game itself runs in the hooks, which call the
    /// components: its managers, and among them <see cref="LuaDriver"/> with the scripts.
    /// </summary>
    static void RunFrame()
    {
        Clock.Advance(Form.Ticker.Next(FrameRate));
        Timers.Begin();

        ReadEvents();
        Timers.End(Phase.Events);

        WebRequest.Step();
        Arrivals.Run();
        Scenes.Step();
        PathSystem.Step();
        Timers.End(Phase.Arrivals);

        Hooks.Start();
        Timers.End(Phase.Start);

        Hooks.Update();
        Timers.End(Phase.Update);

        Trees.Run();
        Timers.End(Phase.Trees);

        DelayedCalls.Run();
        Routines.Update();
        Timers.End(Phase.Calls);

        Tween.RunAll(Clock.Delta);
        UI.Stage.Current.Update(Clock.RealDelta);
        Timers.End(Phase.Tweens);

        SequencePlayer.RunAll();
        Animators.Run();
        FlatRig.RunAll();
        Particles.Run();
        Timers.End(Phase.Animation);

        Physics.Step();
        Timers.End(Phase.Physics);

        Hooks.Late();
        Timers.End(Phase.Late);

        Destruction.Run();
        Timers.End(Phase.Destruction);

        if (!Form.Window.IsHidden)
            Draw();
        Timers.End(Phase.Drawing);

        Routines.LateUpdate();
        Settings.Step();
        Form.Speaker.Step();
        Pictures.Capture();
        if (!Form.Window.IsHidden)
            Form.Window.Swap();
        Timers.End(Phase.End);
        Timers.EndFrame(Clock.Frame);
    }

    static void Draw()
    {
        UI.Stage.Current.Arrange();
        Pictures.Draw();
        UI.Stage.Current.Draw();
    }

    /// <summary>What the folders of the engine need before the first frame.</summary>
    static void StartServices()
    {
        Assets.Start();
        UI.Stage.Start();
    }

    static void StopServices()
    {
        LuaEntry.CloseAll();
        UI.Stage.Current.Dispose();
        Tween.Reset();
        Gesture.Reset();
        InputEvents.Reset();
        Events.Clear();
        Pictures.Stop();
        SequencePlayer.Reset();
        Animators.Reset();
        FlatRig.Reset();
        Physics.Reset();
        Pools.Stop();
        WebRequest.Stop();
        Assets.Stop();
        Settings.Stop();
        Folders.Stop();
    }

    static void ReadEvents()
    {
        InputEvents.BeginFrame();
        Form.Window.ReadEvents(Events);
        UI.Stage.Current.BeginFrame();
        int handled = 0;
        while (handled < Events.Count && !InputEvents.MustWait(Events[handled]))
            Handle(Events[handled++]);
        Events.RemoveRange(0, handled);
        Gesture.ReadAll();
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
                if (happened.Kind == WindowEventKind.Pause)
                    CancelTouches();
                Tell(Pause, happened.Kind == WindowEventKind.Pause);
                break;
            default:
                InputEvents.Handle(happened);
                UI.Stage.Current.Handle(happened);
                break;
        }
    }

    /// <summary>A window that is put away hears of no release.</summary>
    static void CancelTouches()
    {
        foreach (var finger in Touches.Fingers.ToArray())
        {
            if (!finger.IsOver)
                Handle(InputEvents.Cancel(finger));
        }
    }

    static void Tell(Action<bool>? handlers, bool value)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run("A notice of the window failed", handler, value);
    }
}
