namespace Tools;

/// <summary>A picture in the package of the interface that the last word names.</summary>
sealed class Icon : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) =>
        Each<string>(row, Words[..^1], "text", name => content.HasAddress($"{Words[^1]}/{name}") ? null : $"is \"{name}\", and {Words[^1]} has no such picture");
}
