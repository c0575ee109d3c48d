namespace Tools;

/// <summary>The name of something packed: the last word, with the field's text behind it, is a bundle. An empty text is none.</summary>
sealed class Packed : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) =>
        Each<string>(row, Words[..^1], "text", name => name == "" || content.Bundles.IsContainHeadName(Words[^1] + name)
            ? null : $"is \"{name}\", and no bundle \"{Words[^1] + name}\" is packed");
}
