namespace Engine.Headless;

sealed class HeadlessSpeaker : ISpeaker
{
    public void Dispose() { }
}
