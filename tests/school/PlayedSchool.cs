using Engine.Headless;
using Practice;
using Tests.Protocol;
using Tests.Servers;

namespace Tests.School;

/// <summary>
/// The whole game with a practice server beside it, and hands for the player. On a virtual screen the game is used with a real
/// mouse. Its clock and the server's go as fast as they can.
/// </summary>
public sealed partial class PlayedSchool : IDisposable
{
    const int Buildings = 940, LoginComplete = 939, Teams = 950, Disciples = 956;

    readonly VirtualScreen? screen;
    readonly string window = "";
    Vector2 at;
    long heard;

    /// <param name="isDrawn">Draws in memory, for pictures.</param>
    /// <param name="more">So many disciples more than usual live there.</param>
    /// <param name="folder">Where the school is kept; without one it is there only once.</param>
    /// <param name="start">The server's first second.</param>
    /// <param name="change">Changes the server's settings.</param>
    public PlayedSchool(bool isOnScreen = false, bool isDrawn = false, int more = 0, string? folder = null, uint start = 1_800_000_000,
        Func<string, string>? change = null)
    {
        screen = isOnScreen ? new VirtualScreen(1400, 800) : null;
        Server = new PracticeServer(new PracticeOptions { HasOwnClock = true, StartTime = start, Folder = folder, Settings = change?.Invoke(SettingsWith(more)) ?? SettingsWith(more) });
        Game = new PlayedGame(change: options =>
        {
            options.Engine.Form = isOnScreen ? RunForm.Window : isDrawn ? RunForm.Offscreen : RunForm.Headless;
            options.Engine.IsRepeatable = true;
            options.Server = ("127.0.0.1", Server.PortOf(ServerRole.Login));
        });
        Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        var net = LuaHelper.GetNetManager()!;
        Server.Unanswered += visitor => net.HearNothing(visitor.Role switch
        {
            ServerRole.Login => NetServerType.Login,
            ServerRole.Common => NetServerType.Comm,
            _ => NetServerType.Gate,
        }, visitor.Heard);
        if (isOnScreen)
        {
            window = VirtualScreen.Do($"search --onlyvisible --pid {Environment.ProcessId}");
            VirtualScreen.Do($"windowfocus --sync {window}");
            App.Form.Window.IsHidden = true; // drawing would take most of the time
        }
    }

    public PracticeServer Server { get; }
    public PlayedGame Game { get; }

    public static ObjectManager Objects => LuaHelper.GetObjectManager()!;
    public static Camera Eye => CameraController.Instance!.camera!;

    public void Dispose()
    {
        Game.Dispose();
        Server.Dispose();
        screen?.Dispose();
    }

    static string SettingsWith(int more)
    {
        E_AIType[] begun = [E_AIType.Ramble, E_AIType.DaZuo, E_AIType.HuangHua, E_AIType.Dancing, E_AIType.PlaySword, E_AIType.BuyWeapon];
        string disciples = string.Concat(Enumerable.Range(0, more).Select(i =>
            $"  disciple p{i} {1001 + i % 8} level={20 + i % 10} strength={12 + i * 7 % 48} life=900 blow=60 activity={(int)begun[i % begun.Length]} begun-ago=0\n"));
        string settings = File.ReadAllText(Path.Combine(Repository.Root, "practice/practice.settings"));
        return settings.Insert(settings.IndexOf("  disciple ", StringComparison.Ordinal), disciples); // the first character's
    }

    /// <summary>From the login panel to the standing school.</summary>
    public void Enter()
    {
        var panel = (UIComponent)PlayedGame.UI("Login/Main")!;
        ((UITextInput)panel.Child("inputAccount")!).Text = "player";
        ((UITextInput)panel.Child("inputPassword")!).Text = "player";
        Click("Login/Main", "btnEnter");
        Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, 900);
    }

    /// <summary>Lets time go by for game and server.</summary>
    public void Pass(int seconds)
    {
        for (int i = 0; i < seconds; i++)
        {
            Advance(() => App.RunFrames(1));
            App.RunFrames(29);
        }
    }

    /// <summary>The server's next second, and a frame that waits for what it has had to say since the last one.</summary>
    public void Advance(Action runFrame)
    {
        App.BeginOutside();
        Server.Advance(1);
        bool isNews = Server.Spoken != heard;
        heard = Server.Spoken;
        if (!isNews)
            App.EndOutside();
        runFrame();
        if (isNews)
            App.EndOutside();
    }

    public static BuildSnapUnit Building(string uid) =>
        Objects.GetBuildingGo(uid)?.Get<BuildSnapUnit>() ?? throw new ArgumentException($"There is no building \"{uid}\"");

    /// <summary>Uid, template, cell and rotation of each building that the game knows.</summary>
    public static string[] Known() => [.. BuildDataMgr.Instance.GetBuildDataDict().Values.Where(build => build.buildTypeId > 0)
        .Select(build => $"{build.uid} {build.tempId} {build.gridIndex} {build.rotationAngle}").Order()];

    /// <summary>The same as the server tells it to somebody who logs in now.</summary>
    public string[] Served() => Served(Buildings, list => Describe(ShareTypes.ReadBUILDING_INSTANCE(list), "m_build_uuid", "m_build_id", "m_build_pos", "m_build_rotation"));

    /// <summary>What each disciple does, as the server has heard it.</summary>
    public string[] ServedDisciples() => Served(Disciples, list => Describe(ShareTypes.ReadCOATARD_INSTANCE(list), "m_coatard_uuid", "m_coatard_ai_type"));

    /// <summary>The teams that the server knows.</summary>
    public string[] ServedTeams() => Served(Teams, list => Describe(ShareTypes.ReadBATTLEARRAY_INSTANCE(list),
        ["m_battlearray_id", .. Enumerable.Range(1, 5).Select(place => $"m_battlearray_pos{place}")]).Trim());

    /// <summary>The records of one kind of list that a login brings.</summary>
    string[] Served(int message, Func<ByteBuffer, string> read)
    {
        using var gate = RawClient.EnterGate(Server);
        var found = new List<string>();
        for (var (id, body) = gate.Receive(); id != LoginComplete; (id, body) = gate.Receive())
        {
            if (id != message)
                continue;
            var list = new ByteBuffer(Hex.Bytes(body));
            for (int count = list.ReadUInt16(); count > 0; count--)
                found.Add(read(list));
        }
        return [.. found.Order()];
    }

    static string Describe(PacketResult record, params string[] fields) => string.Join(' ', fields.Select(record.Get));

    /// <summary>Waits until game and server know the same school.</summary>
    public void Agree()
    {
        if (!App.RunUntil(() => Known().SequenceEqual(Served()), 30))
            Assert.Equal(Served(), Known());
    }

    /// <summary>Clicks what a panel has at a path of names.</summary>
    public void Click(string address, string path)
    {
        var element = PlayedGame.UI(address) ?? throw new ArgumentException($"\"{address}\" is not on the screen");
        foreach (string name in path.Split('/'))
            element = (element as UIComponent)?.Child(name) ?? throw new ArgumentException($"\"{address}\" has no \"{path}\"");
        Click(element);
    }

    /// <summary>The game asks whether that was meant.</summary>
    public void ClickLeave()
    {
        Click("MainPanel/Main", "btnQuit");
        Click("MainPanel/Main", "btnQuit");
    }

    /// <summary>Clicks a button of the menu over the building that is being edited.</summary>
    public void ClickMenu(string name) => Click(MenuButton(name));

    public static UIElement MenuButton(string name) => InternalUtil.GetAssignChildrens(HeadBuildInfoMgr.Instance.mainView!,
        element => element.Name == name && element.InternalVisible && element.Parent!.Name == "operaBuild", false).Single();

    /// <summary>Chooses something to build from the list.</summary>
    public void Order(string name)
    {
        if (PlayedGame.UI("BuildingMain/Main") == null)
            Click("MainPanel/Main", "btnBuild");
        Game.RunUntil(() => PlayedGame.UI("BuildingMain/Main") != null);
        foreach (string page in new[] { "btnHouses", "btnDecorations" })
        {
            Click("BuildingMain/Main", "window/" + page);
            App.RunFrames(1);
            var list = (UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("BuildingMain/Main")!).Child("window")!).Child("list")!;
            for (int i = 0; i < list.Count; i++)
            {
                if (list.At(i) is not UIButton row || row.Title != name)
                    continue;
                Click(row);
                return;
            }
        }
        Assert.Fail($"\"{name}\" cannot be built");
    }

    /// <summary>Fills the school with buildings of all kinds until it has so many.</summary>
    public void Crowd(int buildings)
    {
        LuaHelper.GetLuaManager()!.Lua!.Run($$"""
            local kinds = { 10101, 10301, 10701, 10601, 10201, 11201, 11101, 11501, 50001, 50059 }
            for i = 0, {{buildings - Objects.GetBuildingGoDict().Count - 1}} do
              local id = kinds[i % #kinds + 1]
              local cell = 40 + i % 24 * 4 + 300 * (118 + math.floor(i / 24) * 4)
              Util.UpdateBuildDetail({ m_build_uuid = 'x' .. i, m_build_id = id, m_build_pos = cell }, DataTableManager.GetData(id, 'BuildingTemplate'))
            end
            """);
        Game.RunUntil(() => Objects.GetBuildingGoDict().Count == buildings);
        Pass(6); // they settle on the ground
    }

    public void Click(UIElement element)
    {
        if (App.Options.Form == RunForm.Offscreen && element is UIButton button)
        {
            button.FireClick(); // a picture in memory has no mouse
            return;
        }
        MoveTo(element.ToRoot(element.Size / 2) * Stage.Current.Root.ContentScale);
        Press();
        Release();
    }

    /// <summary>The pixel at which a place of the world is seen.</summary>
    public static Vector2 Pixel(Vector3 place)
    {
        var seen = Eye.ToScreen(place);
        return new Vector2(seen.X, App.Form.Window.Height - seen.Y);
    }

    /// <summary>A pixel of a building, a little above its foot.</summary>
    public static Vector2 Pixel(string uid) => Pixel(Building(uid).Transform.Position + new Vector3(0, 1, 0));

    /// <summary>The pixel at which the middle of a cell is seen.</summary>
    public static Vector2 Pixel(int cell) => Pixel(GridManager.Instance.GetWorldCenterPosByIndex(cell));

    /// <summary>Holds a building until the editor opens with it, or takes it up there.</summary>
    public void TakeUp(string uid)
    {
        MoveTo(Pixel(uid));
        Press();
        Game.RunUntil(() => Building(uid).IsEnableEditor || QVGlobalData.Instance.isEnableLayoutEditor, 60);
        Release();
        Game.RunUntil(() => Building(uid).IsEnableEditor);
        App.RunFrames(2);
    }

    /// <summary>Drags the view until a building stands in the middle.</summary>
    public void LookAt(string uid)
    {
        var middle = new Vector2(App.Form.Window.Width, App.Form.Window.Height) / 2;
        for (int i = 0; i < 12 && middle - Pixel(uid) is var way && way.Length() > 120; i++)
        {
            way *= Math.Min(1, 300 / way.Length());
            Drag(middle - way / 2, middle + way / 2);
            Settle();
        }
    }

    /// <summary>Puts the finger down and drags it.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        const int steps = 8;
        MoveTo(from);
        Press();
        for (int i = 1; i <= steps; i++)
            MoveTo(Vector2.Lerp(from, to, i / (float)steps));
        Release();
    }

    public void Tap(string uid)
    {
        MoveTo(Pixel(uid));
        App.RunUntil(() => !Stage.Current.IsTouchOnUI, 300); // somebody may pass by with a sign over his head
        Press();
        Release();
    }

    /// <summary>Waits until the view has come to rest.</summary>
    public void Settle()
    {
        var last = Vector3.Zero;
        Game.RunUntil(() => Vector3.Distance(last, last = Eye.Transform.Position) < 0.02f, 200);
    }

    public void MoveTo(Vector2 pixel)
    {
        (int x, int y) = ((int)pixel.X, (int)pixel.Y);
        Do(WindowEventKind.PointerMove, pixel, $"mousemove --window {window} {x} {y}", () => Pointer.Position == new Vector2(x, App.Form.Window.Height - y));
    }

    public void Press() => Do(WindowEventKind.PointerDown, at, "mousedown 1", () => Pointer.Held);

    public void Release() => Do(WindowEventKind.PointerUp, at, "mouseup 1", () => !Pointer.Held);

    /// <summary>Turns the mouse wheel, forwards or backwards; only on a screen.</summary>
    public void Turn(int clicks)
    {
        for (int i = 0; i < Math.Abs(clicks); i++)
            Do($"click {(clicks > 0 ? 4 : 5)}", () => InputEvents.Wheel != 0);
    }

    void Do(WindowEventKind kind, Vector2 pixel, string command, Func<bool> isDone)
    {
        at = pixel;
        if (screen != null)
        {
            Do(command, isDone);
            return;
        }
        ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(kind, pixel, 1));
        App.RunFrames(1);
    }

    /// <summary>Does something with the real mouse and waits until the game has heard of it.</summary>
    void Do(string command, Func<bool> isDone)
    {
        VirtualScreen.Do(command);
        App.BeginOutside();
        App.RunFrames(1);
        Game.RunUntil(isDone, 300);
        App.EndOutside();
    }

    /// <summary>Keeps what is on the screen for people who look after the tests.</summary>
    public static void SavePicture(string name)
    {
        bool isHidden = App.Form.Window.IsHidden;
        App.Form.Window.IsHidden = false;
        App.RunFrames(2);
        var picture = new Texture2D(App.Form.Window.Width, App.Form.Window.Height, PixelFormat.Rgb);
        App.Post(() => picture.ReadScreen(new Rect(0, 0, picture.Width, picture.Height), 0, 0));
        App.RunFrames(1);
        Directory.CreateDirectory(Repository.Root + "/build/pictures");
        File.WriteAllBytes($"{Repository.Root}/build/pictures/{name}.png", picture.ToPng());
        picture.DestroyNow();
        App.Form.Window.IsHidden = isHidden;
    }
}
