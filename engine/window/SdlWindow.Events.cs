using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Windowed;

sealed unsafe partial class SdlWindow
{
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
