using Engine.Headless;
using Tests.School;

namespace Tests.Play;

/// <summary>
/// Presses whatever there is to press, and now and then does what takes more than a click. What ends a stay is pressed less
/// often, or nothing else would come to its end.
/// </summary>
public sealed class RandomPlayer(PlayedSchool school, Random dice)
{
    readonly Dictionary<string, int> done = [];

    /// <summary>How often each thing was done.</summary>
    public IReadOnlyDictionary<string, int> Done => done;

    /// <summary>What was done last, for whoever looks for the cause of a failure.</summary>
    public Queue<string> Last { get; } = new();

    /// <summary>Hears of everything that is done.</summary>
    public Action<string> Noted { get; set; } = _ => { };

    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    Vector2 AnyPixel => new(dice.Next(Window.Width), dice.Next(Window.Height));

    /// <returns>How many seconds it took.</returns>
    public int Act()
    {
        if (World.First<Book>() != null) // the picture book has no buttons
            return Escape();
        return dice.Next(100) switch
        {
            < 66 => Press(),
            < 75 => Tap(),
            < 84 => Drag(),
            < 92 => Hold(),
            < 97 => Turn(),
            _ => Escape(),
        };
    }

    /// <param name="password">Not everybody knows his own.</param>
    public void LogIn(string password = "player")
    {
        Note("log in");
        var panel = (UIComponent)PlayedGame.UI("Login/Main")!;
        ((UITextInput)panel.Child("inputAccount")!).Text = "player";
        ((UITextInput)panel.Child("inputPassword")!).Text = password;
        school.Click("Login/Main", "btnEnter");
    }

    public int Press()
    {
        var buttons = Buttons.All();
        if (buttons.Count == 0)
            return Tap();
        var alike = Any([.. buttons.GroupBy(Buttons.NameOf)]); // there are many signs over fields, and one way to build
        var button = Any([.. alike]);
        int patience = button.Name switch { "btnQuit" => 20, "btnLeave" or "btnDiscard" or "btnSkip" or "btnEnd" => 5, _ => 1 };
        if (dice.Next(patience) > 0)
            return 0;
        Click(button);
        if (button.Name == "btnQuit")
            school.Click(button); // he means it
        return 0;
    }

    public void Click(UIElement button)
    {
        Note(Buttons.NameOf(button));
        school.Click(button);
        if (dice.Next(8) == 0 && !button.IsDisposed)
            school.Click(button); // some people click twice everywhere
    }

    public int Escape()
    {
        Note("press Escape");
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "Escape"));
        school.Pass(3); // twice in a row it would end the game
        return 3;
    }

    public int Resize()
    {
        Note("resize");
        Window.Resize(dice.Next(200, 3000), dice.Next(200, 2000));
        school.Pass(1);
        if (dice.Next(2) == 0)
            Window.Resize(1334, 750);
        return 1;
    }

    public void Note(string what)
    {
        done[what] = done.GetValueOrDefault(what) + 1;
        Last.Enqueue(what);
        if (Last.Count > 12)
            Last.Dequeue();
        Noted(what);
    }

    /// <summary>A building or a person, or whatever lies there.</summary>
    int Tap()
    {
        Note("tap");
        school.MoveTo(AnyThing());
        school.Press();
        school.Release();
        return 0;
    }

    int Drag()
    {
        Note("drag");
        school.Drag(AnyPixel, AnyPixel);
        return 0;
    }

    /// <summary>Takes a building up and drags it elsewhere.</summary>
    int Hold()
    {
        Note("hold");
        school.MoveTo(AnyThing());
        school.Press();
        school.Pass(2);
        for (int i = dice.Next(10); i > 0; i--)
            school.MoveTo(AnyPixel);
        school.Release();
        return 2;
    }

    int Turn()
    {
        Note("turn the wheel");
        if (dice.Next(2) == 0)
            Buttons.Scroll(dice.Next(-5, 6));
        else
            Window.Add(new WindowEvent(WindowEventKind.Wheel, AnyPixel, dice.Next(-5, 6)));
        return 0;
    }

    Vector2 AnyThing()
    {
        if (CameraController.Instance?.camera is null)
            return AnyPixel;
        var things = PlayedSchool.Objects.GetBuildingGoDict().Values.Concat(PlayedSchool.Objects.GetPlayerGos().Values)
            .Where(thing => thing.IsAlive()).Select(thing => PlayedSchool.Pixel(thing.Transform.Position + Vector3.UnitY))
            .Where(pixel => pixel.X > 0 && pixel.Y > 0 && pixel.X < Window.Width && pixel.Y < Window.Height).ToArray();
        return things.Length > 0 && dice.Next(4) > 0 ? Any(things) : AnyPixel;
    }

    T Any<T>(T[] all) => all[dice.Next(all.Length)];
}
