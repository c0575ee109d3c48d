using Engine.Lua;

namespace Engine;

/// <summary>A text or any other bytes.</summary>
[LuaBound]
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    string? text;

    public byte[] Bytes { get; } = bytes;

    [LuaBound] public string Text => text ??= Files.ToText(Bytes);
}
