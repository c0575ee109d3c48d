namespace Tools;

sealed class Text : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) => Each<string>(row, Words, "text");
}
