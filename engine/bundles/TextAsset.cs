namespace Engine;

/// <summary>A text or any other bytes.</summary>
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    string? text;

    public byte[] Bytes { get; } = bytes;

    public string Text => text ??= Files.ToText(Bytes);
}
