namespace Engine.Headless;

sealed class HeadlessSpeaker : ISpeaker
{
    public IVoice? Open(int channels, int rate) => null;

    public void Step() { }

    public void Dispose() { }
}
