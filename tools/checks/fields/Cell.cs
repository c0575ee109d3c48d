namespace Tools;

/// <summary>A cell of the school's grid that lies on the ground of the school.</summary>
sealed class Cell : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) =>
        Each<double>(row, Words, "number", cell => content.SchoolGround is not { } ground || ground.Holds(content.PlaceOf((int)cell))
            ? null : $"is {cell}, which lies outside the ground of the school");
}
