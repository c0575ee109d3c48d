using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The models of buildings have the points where the game hangs names, effects and people.</summary>
sealed class BuildingPoints : Check
{
    const double HouseWithFunction = 1;

    static readonly string[] OfAll = ["HeadPoint"], OfHouses = ["HeadPoint", "fx_BuildingPoint", "fx_Fazhen"];

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        if (content.Table("BuildingTemplate") is not { } buildings || content.Table("ClientModelTemplate") is not { } models)
            return;
        foreach (var (id, row) in buildings.Rows)
        {
            if (row.GetValueOrDefault("nBuildModelId") is not double model || !models.Rows.TryGetValue((int)model, out var names)
                || names.GetValueOrDefault("szModelName") is not string name || content.ReadPacked("BuildABs/Model/" + name, name + ".object") is not { } text)
                continue;
            var points = row.GetValueOrDefault("nBuildCateGory") is HouseWithFunction ? OfHouses : OfAll;
            foreach (string point in points.Where(point => !Regex.IsMatch(text, $@"\bobject {point}\b")))
                found.Add(new SourceMistake(buildings.File, buildings.Lines.GetValueOrDefault(id, 1), $"row {id}: its model {name} has no point {point}"));
            if (!text.Contains("tag=BuildUnit layer=BuildUnit", StringComparison.Ordinal))
                found.Add(new SourceMistake(buildings.File, buildings.Lines.GetValueOrDefault(id, 1), $"row {id}: its model {name} lacks the tag and layer BuildUnit"));
        }
    }
}
