using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <summary>The window with its OpenGL context. All of it belongs to the main thread.</summary>
sealed unsafe class SdlWindow : IWindow
{
    const string Packages = "libegl1 libgl1 libgl1-mesa-dri";

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    bool isUnseen;

    /// <param name="offscreen">Needs no display; the window exists only in memory.</param>
    public SdlWindow(int width, int height, bool offscreen)
    {
        if (offscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        else
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // fingers are told once, as fingers
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException(offscreen
                ? $"The program cannot draw without a display ({SDL_GetError()}). On Debian, install {Packages}."
                : $"There is no display to open a window on ({SDL_GetError()}). Start from a desktop, or draw without a window: --offscreen.");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        // some systems give a core context only when asked for this as well
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);

        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        // where windows are counted in pixels, a dense screen needs more of them
        float density = offscreen ? 1 : MathF.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));
        float scale = density * (offscreen ? 1 : FitOfDisplay(width * density, height * density));
        window = SDL_CreateWindow(Title, (int)(width * scale), (int)(height * scale), flags);
        if (window != null)
            context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            string reason = SDL_GetError() ?? "";
            SDL_Quit();
            throw new StartException($"The graphics driver cannot draw with OpenGL 3.3 ({reason}). On Debian, install {Packages}.");
        }
        // a picture changes between two of the display, or it would tear; the frame rate is kept by the program: not every display can
        SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
        if (!offscreen)
            SDL_SetWindowMinimumSize(window, 480, 270);
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        MeasureSize();
    }

    public GL Gl { get; }
    public int Width { get; private set; }
    public int Height { get; private set; }

    public bool IsHidden
    {
        get => isUnseen || (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0;
        set => isUnseen = value;
    }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    static string Title => App.Options.Title;

    /// <summary>Pixels for one unit of the window, in which the system counts the mouse.</summary>
    float Density => SDL_GetWindowPixelDensity(window) is var density and > 0 ? density : 1;

    public void Swap() => SDL_GL_SwapWindow(window);

    public void SetTextInput(Rect? place)
    {
        if (place is not { } caret)
        {
            SDL_StopTextInput(window);
            return;
        }
        var area = new SDL_Rect
        {
            x = (int)(caret.X / Density), y = (int)(caret.Y / Density), w = (int)(caret.Width / Density), h = (int)(caret.Height / Density),
        };
        SDL_SetTextInputArea(window, &area, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    public void KeepScreenOn(bool on)
    {
        if (on)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
    }

    public void SetIcon(UI.UITexture picture)
    {
        var image = picture.Paint(1);
        fixed (Colour32* pixels = image.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(image.Width, image.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, image.Width * sizeof(Colour32));
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public void OpenAddress(string address)
    {
        if (!SDL_OpenURL(address))
            EngineLog.Error($"The address {address} could not be opened: {SDL_GetError()}");
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    /// <summary>What a window shrinks by, so that none of it lies beyond a small display.</summary>
    static float FitOfDisplay(float width, float height)
    {
        const int titleBar = 32;
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)
            ? MathF.Min(1, MathF.Min(free.w / width, (free.h - titleBar) / height))
            : 1;
    }

    void MeasureSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
    }

    readonly List<SDL_FingerID> fingers = [];
    bool hidesPress;

    public void ReadEvents(List<WindowEvent> events)
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            if (Translate(next) is not { } happened)
                continue;
            // SDL hears of no release either: it holds the button for pressed, and keeps the next press to itself
            if (happened.Kind == WindowEventKind.Pause)
            {
                hidesPress = (SDL_GetMouseState(null, null) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
            }
            else if (hidesPress && happened.Kind is WindowEventKind.PointerDown or WindowEventKind.PointerUp && InputEvents.IsFinger(happened))
            {
                hidesPress = false;
                if (happened.Kind == WindowEventKind.PointerUp && !IsHidden)
                    events.Add(happened with { Kind = WindowEventKind.PointerDown });
            }
            events.Add(happened);
        }
    }

    WindowEvent? Translate(in SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                return new WindowEvent(WindowEventKind.Quit);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                return new WindowEvent(WindowEventKind.Focus);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                return new WindowEvent(WindowEventKind.NoFocus);
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                return new WindowEvent(WindowEventKind.Pause);
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                return new WindowEvent(WindowEventKind.Resume);
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                MeasureSize();
                return null;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return new WindowEvent(WindowEventKind.PointerMove, new Vector2(next.motion.x, next.motion.y) * Density);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                return new WindowEvent(WindowEventKind.PointerDown, new Vector2(next.button.x, next.button.y) * Density, next.button.button);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                return new WindowEvent(WindowEventKind.PointerUp, new Vector2(next.button.x, next.button.y) * Density, next.button.button);
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                float notches = next.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -next.wheel.y : next.wheel.y;
                return new WindowEvent(WindowEventKind.Wheel, new Vector2(next.wheel.mouse_x, next.wheel.mouse_y) * Density, notches);

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                return Finger(WindowEventKind.TouchBegin, next.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                return Finger(WindowEventKind.TouchMove, next.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                return Finger(WindowEventKind.TouchEnd, next.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                return Finger(WindowEventKind.TouchCancel, next.tfinger);

            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                return new WindowEvent(WindowEventKind.Key, Text: SDL_GetKeyName(next.key.key) ?? "",
                    Shift: (next.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                    Control: (next.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0);
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return new WindowEvent(WindowEventKind.Text, Text: Marshal.PtrToStringUTF8((nint)next.text.text) ?? "");
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                return new WindowEvent(WindowEventKind.Composition, Number: next.edit.start + Math.Max(0, next.edit.length),
                    Text: Marshal.PtrToStringUTF8((nint)next.edit.text) ?? "");
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                SdlSpeaker.DeviceHasGone();
                return null;
            default:
                return null;
        }
    }

    /// <summary>The system numbers fingers as it likes; here the first free number is taken.</summary>
    WindowEvent Finger(WindowEventKind kind, in SDL_TouchFingerEvent touch)
    {
        int number = fingers.IndexOf(touch.fingerID);
        if (number < 0)
        {
            number = fingers.IndexOf(default);
            if (number < 0)
            {
                number = fingers.Count;
                fingers.Add(default);
            }
            fingers[number] = touch.fingerID;
        }
        if (kind is WindowEventKind.TouchEnd or WindowEventKind.TouchCancel)
            fingers[number] = default;
        return new WindowEvent(kind, new Vector2(touch.x * Width, touch.y * Height), number);
    }
}
