using Engine.Headless;

namespace Tests;

public class InputTests : EngineTest
{
    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    static void Add(WindowEventKind kind, float x, float y, float number = 1) =>
        Window.Add(new WindowEvent(kind, new Vector2(x, y), number));

    [Fact]
    public void A_click_within_one_frame_is_seen_in_two()
    {
        int clicks = 0;
        var panel = new UIComponent { Size = new Vector2(100, 100), Opaque = true };
        Stage.Current.Root.Add(panel);
        panel.OnClick.Add(() => clicks++);
        for (int i = 0; i < 2; i++)
        {
            Add(WindowEventKind.PointerDown, 20, 50);
            Add(WindowEventKind.PointerUp, 20, 50);
        }

        string seen = "";
        for (int i = 0; i < 5; i++)
        {
            App.RunFrames(1);
            seen += (Pointer.Down ? "down" : "") + (Pointer.Up ? "up" : "") + (Pointer.Held ? "+ " : " ");
        }
        Assert.Equal(("down+ up down+ up  ", 2), (seen, clicks));
        Assert.Equal(new Vector2(20, 700), Pointer.Position);
        Assert.True(Stage.Current.IsTouchOnUI);
    }

    [Fact]
    public void A_new_size_of_the_window_does_not_wait_behind_clicks()
    {
        for (int i = 0; i < 3; i++)
        {
            Add(WindowEventKind.PointerDown, 20, 50);
            Add(WindowEventKind.PointerUp, 20, 50);
        }
        Window.Resize(800, 600);
        App.RunFrames(1);
        Assert.Equal(new Vector2(800, 600), Stage.Current.Root.Size * Stage.Current.Root.ContentScale);
    }

    [Fact]
    public void A_window_that_is_put_away_lets_go_of_the_button_without_a_click()
    {
        int clicks = 0;
        var drag = Gesture.Service.Add<DragGesture>();
        var panel = new UIComponent { Size = new Vector2(100, 100), Opaque = true };
        Stage.Current.Root.Add(panel);
        panel.OnClick.Add(() => clicks++);
        Add(WindowEventKind.PointerDown, 20, 50);
        Window.Add(new WindowEvent(WindowEventKind.Pause));
        App.RunFrames(1);
        Assert.True(Pointer.Held);
        App.RunFrames(1);
        Window.Add(new WindowEvent(WindowEventKind.Resume));
        Add(WindowEventKind.PointerMove, 60, 50);
        App.RunFrames(2);
        Assert.Equal((false, 0, GestureState.Failed, 0), (Pointer.Held, Touches.Fingers.Length, drag.State, clicks));
    }

    [Fact]
    public void Fingers_are_told_apart_and_the_first_one_is_the_pointer()
    {
        Add(WindowEventKind.TouchBegin, 10, 10, 0);
        Add(WindowEventKind.TouchBegin, 60, 10, 1);
        App.RunFrames(1);
        Add(WindowEventKind.TouchMove, 60, 30, 1);
        App.RunFrames(1);
        Assert.Equal("1 Stationary, 2 Moved", Describe());
        Assert.Equal(new Vector2(10, 740), Pointer.Position);
        Add(WindowEventKind.TouchEnd, 10, 10, 0);
        App.RunFrames(1);
        Assert.Equal(("1 Ended, 2 Stationary", true), (Describe(), Pointer.Up));
        Add(WindowEventKind.TouchCancel, 60, 30, 1);
        App.RunFrames(1);
        Assert.Equal(("2 Cancelled", false), (Describe(), Pointer.Up));
        App.RunFrames(1);
        Assert.Equal("", Describe());

        static string Describe() => string.Join(", ", Touches.All.ToArray().Select(touch => $"{touch.Id} {touch.Phase}"));
    }

    [Fact]
    public void A_mouse_that_moves_on_after_its_release_is_no_second_finger()
    {
        var drag = Gesture.Service.Add<DragGesture>();
        for (int i = 0; i < 3; i++)
        {
            Add(WindowEventKind.PointerDown, 20, 20);
            App.RunFrames(1);
            Assert.Equal((1, 0), (drag.FingerCount, Touches.All.Length));
            Add(WindowEventKind.PointerUp, 20, 20);
            Add(WindowEventKind.PointerMove, 60, 20);
            App.RunFrames(2);
        }
    }

    [Fact]
    public void A_drag_starts_after_five_pixels_and_a_press_that_stays_fails()
    {
        var log = new List<string>();
        Gesture.Service.Add<DragGesture>().Changed += drag => log.Add($"{drag.State}{drag.FingerCount} {drag.Moved.X}");
        Add(WindowEventKind.PointerDown, 100, 100);
        App.RunFrames(1);
        foreach (int x in new[] { 103, 106, 116 })
        {
            Add(WindowEventKind.PointerMove, x, 100, 0);
            App.RunFrames(2);
        }
        Add(WindowEventKind.PointerUp, 116, 100);
        App.RunFrames(1);
        Add(WindowEventKind.PointerDown, 100, 100);
        Add(WindowEventKind.PointerUp, 100, 100);
        App.RunFrames(3);
        Assert.Equal(["Ready1 0", "Started1 3", "Moving1 10", "Ended1 0", "Ready1 0", "Failed1 0"], log);

        // all in one long frame
        log.Clear();
        Add(WindowEventKind.PointerDown, 100, 100);
        Add(WindowEventKind.PointerMove, 150, 100);
        Add(WindowEventKind.PointerUp, 160, 100);
        Add(WindowEventKind.PointerMove, 400, 100);
        App.RunFrames(3);
        Assert.Equal(["Ready1 0", "Ended1 60"], log);
    }

    [Fact]
    public void Wheel_and_fingers_pinch()
    {
        var log = new List<string>();
        Gesture.Service.Add<PinchGesture>().Changed += pinch => log.Add($"{pinch.State}{pinch.FingerCount} {MathF.Round(pinch.Change, 2)}");
        Add(WindowEventKind.Wheel, 100, 100, -2);
        App.RunFrames(2);
        Assert.Equal(["Moving1 -1", "Ended1 0"], log);

        log.Clear();
        float centimetre = Window.Width / 15f;
        Add(WindowEventKind.TouchBegin, 100, 100, 0);
        Add(WindowEventKind.TouchBegin, 200, 100, 1);
        App.RunFrames(2);
        Add(WindowEventKind.TouchMove, 200 + centimetre, 100, 1);
        App.RunFrames(2);
        Add(WindowEventKind.TouchEnd, 100, 100, 0);
        App.RunFrames(2);
        Assert.Equal(["Ready2 0", "Started2 1", "Ended2 0"], log);
    }

    [Fact]
    public void Two_fingers_twist()
    {
        float turned = 0;
        var twist = Gesture.Service.Add<TwistGesture>();
        (twist.Pivot, twist.LeastRotation) = (true, 0.25f);
        twist.Changed += gesture => turned += gesture.Angle;
        Add(WindowEventKind.TouchBegin, 100, 100, 0);
        Add(WindowEventKind.TouchBegin, 200, 100, 1);
        App.RunFrames(1);
        Add(WindowEventKind.TouchMove, 100, 0, 1);
        App.RunFrames(1);
        Assert.Equal(90, turned, 0.01f);
    }

    [Fact]
    public void Typing_reaches_the_field_that_was_clicked()
    {
        var input = new UITextInput { Size = new Vector2(300, 40) };
        Stage.Current.Root.Add(input);
        Add(WindowEventKind.PointerDown, 20, 20);
        Add(WindowEventKind.PointerUp, 20, 20);
        App.RunFrames(2);
        Assert.NotNull(Window.TextPlace);
        Window.Add(new WindowEvent(WindowEventKind.Composition, Text: "qing", Number: 4));
        Window.Add(new WindowEvent(WindowEventKind.Text, Text: "青云"));
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "A", Control: true));
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "X", Control: true));
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "V", Control: true));
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "V", Control: true));
        App.RunFrames(1);
        Assert.Equal(("青云青云", "青云"), (input.Text, Window.Clipboard));
        input.Dispose();
        App.RunFrames(1);
        Assert.Null(Window.TextPlace);
    }
}
