using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Windowed;

/// <summary>The window with its OpenGL context. All of it belongs to the main thread.</summary>
sealed unsafe partial class SdlWindow : IWindow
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
}
