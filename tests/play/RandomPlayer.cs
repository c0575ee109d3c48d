using Engine.Headless;
using Engine.UI;
using Practice;
using Tests;
using Tests.School;

namespace Bench.Hours;

/// <summary>
/// Presses whatever there is to press, and now and then does what takes more than a click. What ends a stay is pressed less
/// often, or nothing else would come to its end.
/// </summary>
sealed class RandomPlayer(PlayedSchool school, int seed)
{
    readonly Random dice = new(seed);
    readonly Dictionary<string, int> done = [];

    /// <summary>How often each thing was done.</summary>
    public IReadOnlyDictionary<string, int> Done => done;

    /// <summary>What was done last, for whoever looks for the cause of a failure.</summary>
    public Queue<string> Last { get; } = new();

    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    Vector2 AnyPixel => new(dice.Next(Window.Width), dice.Next(Window.Height));

    /// <summary>Seconds for which there has been nothing to press: sooner or later every wait must end.</summary>
    public int StuckFor { get; set; }

    /// <returns>How many seconds it took.</returns>
    public int Act()
    {
        int seconds = ActFreely();
        bool isFree = PlayedGame.UI("Tip/Wait") == null && PlayedGame.UI("Loading/Main") == null && Buttons().Count > 0;
        StuckFor = isFree ? 0 : StuckFor + seconds;
        return seconds;
    }

    int ActFreely()
    {
        if (PlayedGame.UI("Login/Main") is UIComponent { Visible: true } login && PlayedGame.UI("Tip/Wait") == null)
            return LogIn(login);
        int seconds = (World.First<Book>() != null ? 85 : dice.Next(100)) switch // the picture book has no buttons
        {
            < 58 => Press(),
            < 66 => Tap(),
            < 74 => Drag(),
            < 80 => Hold(),
            < 84 => Turn(),
            < 85 => Resize(),
            < 86 => Escape(),
            < 87 => TroubleConnection(),
            < 92 => Idle(120),
            _ => Idle(20),
        };
        school.Pass(1);
        return seconds + 1;
    }

    int LogIn(UIComponent login)
    {
        if (dice.Next(10) > 0)
        {
            ((UITextInput)login.Child("inputAccount")!).Text = "player";
            ((UITextInput)login.Child("inputPassword")!).Text = dice.Next(10) > 0 ? "player" : "wrong";
            Click("log in", login.Child("btnEnter")!);
        }
        else
            Press();
        school.Pass(5);
        return 5;
    }

    int Press()
    {
        var buttons = Buttons();
        if (buttons.Count == 0)
            return Tap();
        var alike = Any([.. buttons.GroupBy(button => button.Name)]); // there are many signs over fields, and one way to build
        var button = Any([.. alike]);
        int patience = button.Name switch { "btnQuit" => 20, "btnLeave" or "btnDiscard" or "btnSkip" or "btnEnd" => 5, _ => 1 };
        if (dice.Next(patience) > 0)
            return 0;
        Click(button.Name == "" ? $"{button.Parent?.Name} {((UIButton)button).Title}" : button.Name, button);
        if (button.Name == "btnQuit")
            school.Click(button); // he means it
        return 0;
    }

    static List<UIElement> Buttons() =>
        InternalUtil.GetAssignChildrens(Stage.Current.Root, element => element is UIButton && IsReachable(element), false);

    static bool IsReachable(UIElement element)
    {
        for (var outer = element; outer != null; outer = outer.Parent)
        {
            if (!outer.InternalVisible)
                return false;
        }
        var middle = element.ToRoot(element.Size / 2);
        return Stage.Current.Root.HitTest(middle)?.IsWithin(element) == true;
    }

    void Click(string what, UIElement element)
    {
        Note(what);
        school.Click(element);
        if (dice.Next(8) == 0 && !element.IsDisposed)
            school.Click(element); // some people click twice everywhere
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
        Window.Add(new WindowEvent(WindowEventKind.Wheel, AnyPixel, dice.Next(-5, 6)));
        return 0;
    }

    int Escape()
    {
        Note("press Escape");
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: "Escape"));
        school.Pass(3); // twice in a row it would end the game
        return 3;
    }

    int Resize()
    {
        Note("resize");
        Window.Resize(dice.Next(200, 3000), dice.Next(200, 2000));
        school.Pass(1);
        if (dice.Next(2) == 0)
            Window.Resize(1334, 750);
        return 1;
    }

    /// <summary>For a while answers take their time, or half of a message comes and then nothing more.</summary>
    int TroubleConnection()
    {
        if (dice.Next(2) == 0)
        {
            Note("wait for answers");
            school.Server.Delay = (uint)dice.Next(1, 5);
            for (int i = 0; i < 6; i++)
            {
                Press();
                school.Pass(2);
            }
            school.Server.Delay = 0;
            return 12;
        }
        Note("lose the connection");
        var role = dice.Next(2) == 0 ? ServerRole.Gate : ServerRole.Common;
        if (dice.Next(2) == 0)
            school.Server.SendBytes(role, new byte[dice.Next(1, 12)]);
        school.Server.Drop(role);
        return 0;
    }

    int Idle(int most)
    {
        int seconds = dice.Next(most);
        school.Pass(seconds);
        return seconds;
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

    void Note(string what)
    {
        done[what] = done.GetValueOrDefault(what) + 1;
        Last.Enqueue(what);
        if (Last.Count > 12)
            Last.Dequeue();
    }
}
