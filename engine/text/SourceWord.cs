namespace Engine;

/// <summary>A word of a source line, or a <c>key=value</c> pair.</summary>
public readonly record struct SourceWord(string Key, string Value, int Line);
