using SDL;

namespace Engine;

/// <summary>The program cannot start on this machine. The message says what its user can do.</summary>
public sealed class StartException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>On standard error, and in a box for whoever started the program without a console.</summary>
    public unsafe void Tell(EngineOptions options)
    {
        Console.Error.WriteLine(Message);
        if (options.Form == RunForm.Window)
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, options.Title, Message, null);
    }
}
