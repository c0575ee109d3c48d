namespace Engine.UI;

public sealed partial class Stage
{
    Rect? textPlace;
    UITextInput? typedInto;

    internal void Handle(in WindowEvent happened)
    {
        switch (happened.Kind)
        {
            case WindowEventKind.PointerMove:
                MoveTouch(Touches.Mouse, happened.Position, hovers: true);
                break;
            case WindowEventKind.PointerDown when InputEvents.IsFinger(happened):
                BeginTouch(Touches.Mouse, happened.Position);
                break;
            case WindowEventKind.PointerUp when InputEvents.IsFinger(happened):
                EndTouch(Touches.Mouse, happened.Position);
                break;
            case WindowEventKind.Wheel:
                Wheel(happened.Position, happened.Number);
                break;
            case WindowEventKind.TouchBegin:
                BeginTouch(InputEvents.FingerOf(happened), happened.Position);
                break;
            case WindowEventKind.TouchMove:
                MoveTouch(InputEvents.FingerOf(happened), happened.Position);
                break;
            case WindowEventKind.TouchEnd or WindowEventKind.TouchCancel:
                EndTouch(InputEvents.FingerOf(happened), happened.Position, happened.Kind == WindowEventKind.TouchCancel);
                break;
            case WindowEventKind.Text:
                Focus?.Type(happened.Text);
                break;
            case WindowEventKind.Composition:
                Focus?.Compose(happened.Text, (int)happened.Number);
                break;
            case WindowEventKind.Key when KeyOf(happened) is { } key:
                Focus?.Press(key, happened.Shift);
                break;
        }
    }

    /// <summary>Gives the keys to the next field of the same panel, or to the one before.</summary>
    internal void FocusBeside(UITextInput field, int step)
    {
        UIElement panel = field;
        while (panel.Parent is { } parent && parent != Root)
            panel = parent;
        var fields = new List<UITextInput>();
        Collect(panel);
        if (fields.Count == 0)
            return;
        Focus = fields[(fields.IndexOf(field) + step + fields.Count) % fields.Count];
        Focus.Press(UIKey.SelectAll);

        void Collect(UIElement element)
        {
            if (!element.InternalVisible || !element.Touchable)
                return;
            if (element is UITextInput found)
                fields.Add(found);
            for (int i = 0; element is UIComponent component && i < component.Count; i++)
                Collect(component.At(i));
        }
    }

    /// <summary>Tells the window where its input method may stand, whenever that changes.</summary>
    void PlaceInputMethod()
    {
        Rect? place = null;
        if (Focus is { } field)
        {
            var caret = field.CaretArea;
            place = new Rect(caret.X * Root.ContentScale, caret.Y * Root.ContentScale,
                caret.Width * Root.ContentScale, caret.Height * Root.ContentScale);
        }
        if (place == textPlace && Focus == typedInto)
            return;
        // what the input method was composing for another field must not come into this one
        if (Focus != typedInto)
            App.Form.Window.SetTextInput(null);
        (textPlace, typedInto) = (place, Focus);
        App.Form.Window.SetTextInput(place);
    }

    static UIKey? KeyOf(in WindowEvent key) => (key.Text, key.Control) switch
    {
        ("A", true) => UIKey.SelectAll,
        ("C", true) => UIKey.Copy,
        ("X", true) => UIKey.Cut,
        ("V", true) => UIKey.Paste,
        ("Return" or "Keypad Enter", _) => UIKey.Enter,
        ("Left", _) => UIKey.Left,
        ("Right", _) => UIKey.Right,
        ("Up", _) => UIKey.Up,
        ("Down", _) => UIKey.Down,
        ("Home", _) => UIKey.Home,
        ("End", _) => UIKey.End,
        ("Backspace", _) => UIKey.Backspace,
        ("Delete", _) => UIKey.Delete,
        ("Escape", _) => UIKey.Escape,
        ("Tab", _) => key.Shift ? UIKey.Previous : UIKey.Next,
        _ => null,
    };
}

/// <summary>What listeners are told.</summary>
/// <param name="sender">Where it happened first; the listener's own element is <see cref="Listener.Owner"/>.</param>
[LuaBound]
public sealed class UIEvent(UIElement? sender, Vector2 position = default, object? data = null)
{
    /// <summary>Where it happened first. Owner of the listener is the element that was asked.</summary>
    [LuaBound] public UIElement? Sender { get; } = sender;

    /// <summary>In pixels of the screen, from the top left.</summary>
    [LuaBound] public Vector2 Position { get; } = position;

    /// <summary>The text of a link, or the item of a list.</summary>
    [LuaBound] public object? Data { get; } = data;

    public bool IsStopped { get; private set; }

    /// <summary>Keeps the event from the elements further out.</summary>
    [LuaBound] public void Stop() => IsStopped = true;
}

/// <summary>The keys that a text input knows, beside those that type a character.</summary>
public enum UIKey { Left, Right, Up, Down, Home, End, Backspace, Delete, Enter, Escape, SelectAll, Copy, Cut, Paste, Next, Previous }

/// <summary>The functions that wait for one kind of event. One that fails is logged, and the others still run.</summary>
[LuaBound]
public sealed class Listener
{
    // replaced at each change, so that a function may remove itself or others while it is called
    Delegate[] functions = [];

    public Listener(UIElement? owner)
    {
        Owner = owner;
        Next = owner?.Keep(this);
    }

    /// <summary>Nothing for touches anywhere.</summary>
    [LuaBound] public UIElement? Owner { get; }

    /// <summary>Another one of the same owner.</summary>
    internal Listener? Next { get; }

    /// <summary>The function gets a UIEvent.</summary>
    public void Add(Action function) => functions = [.. functions, function];

    [LuaBound] public void Add(Action<UIEvent> function) => functions = [.. functions, function];

    public void Remove(Action function) => Drop(function);

    [LuaBound] public void Remove(Action<UIEvent> function) => Drop(function);

    [LuaBound] public void Clear() => functions = [];

    public void Call(UIEvent what)
    {
        foreach (var function in functions)
        {
            try
            {
                if (function is Action<UIEvent> informed)
                    informed(what);
                else
                    ((Action)function)();
            }
            catch (Exception error)
            {
                EngineLog.Failure("A listener of the interface failed", error, Owner?.Name ?? "Stage");
            }
        }
    }

    void Drop(Delegate function)
    {
        int index = Array.IndexOf(functions, function);
        if (index >= 0)
            functions = [.. functions[..index], .. functions[(index + 1)..]];
    }
}
