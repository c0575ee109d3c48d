namespace Engine;

/// <summary>Something wrong in a content file, in words for whoever wrote the file.</summary>
public sealed record SourceMistake(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}
