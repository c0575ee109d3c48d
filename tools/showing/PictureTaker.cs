using System.Collections;

namespace Tools;

/// <summary>Keeps the picture of each frame, as the window would show it.</summary>
sealed class PictureTaker : Component
{
    public Texture2D? Picture { get; private set; }

    protected override void OnFirstFrame() => StartRoutine(Take());

    IEnumerator Take()
    {
        while (true)
        {
            yield return WaitForFrameEnd.Instance;
            Picture ??= new Texture2D(App.Options.Width, App.Options.Height, PixelFormat.Rgb);
            Picture.ReadScreen(new Rect(0, 0, Picture.Width, Picture.Height), 0, 0);
        }
    }
}
