namespace Tools;

sealed class Number : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) => Each<double>(row, Words, "number");
}
