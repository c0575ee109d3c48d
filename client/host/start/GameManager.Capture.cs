namespace Client;

// Pictures of the screen for the scripts, to be shared.
public sealed partial class GameManager
{
    const string CaptureFolder = "ShareData";

    /// <summary>Saves a part of the screen and gives the file's path to the function, or an empty text when that failed.</summary>
    public void StartScreenCapture(string fileName, int x, int y, int targetWidth, int targetHeight, int width, int height,
        PixelFormat format, LuaFunction? function) =>
        StartRoutine(Capture(fileName, new Rect(x, y, targetWidth, targetHeight), width, height, format, function));

    static IEnumerator<object?> Capture(string fileName, Rect part, int width, int height, PixelFormat format, LuaFunction? function)
    {
        yield return RoutineConst.WaitForFrame;
        string path = "";
        try
        {
            var picture = new Texture2D(width, height, format, mipmaps: false);
            picture.ReadScreen(part, 0, 0);
            byte[] png = picture.ToPng();
            picture.DestroyNow();
            path = Folders.Inside(Util.DataPath + CaptureFolder, fileName + ".png") ?? throw new ArgumentException($"\"{fileName}\" is no name for a file.");
            Files.Replace(path, png);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            EngineLog.Error($"The screen could not be saved as \"{fileName}\": {error.Message}");
            path = "";
        }
        using (function)
            function?.Call(path);
    }
}
