namespace Practice;

/// <summary>The cells on which schools are built, numbered from 1.</summary>
static class Ground
{
    static readonly int cells = Count();

    public static bool Has(int cell) => cell >= 1 && cell <= cells;

    /// <summary>As the game itself finds out.</summary>
    static int Count()
    {
        var values = new SourceValues("mg101.data", []);
        var grid = SourceText.Read(ContentFiles.Read("data/grids/mg101.data"), values)[0];
        var size = values.Triple(grid.Take("renderTo")!.Value) - values.Triple(grid.Take("renderFrom")!.Value);
        return (int)size.X * (int)size.Z;
    }
}
