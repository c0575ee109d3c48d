namespace Tools;

/// <summary>What the player is offered can be built: a house or decoration of level 0 becomes the row with the next id.</summary>
sealed class FinishedBuildings : Check
{
    const double Site = 0, House = 1, Decoration = 2;

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        if (content.Table("BuildingTemplate") is not { } buildings)
            return;
        foreach (var (id, row) in buildings.Rows)
        {
            if (row.GetValueOrDefault("iBuildLevel") is Site && row.GetValueOrDefault("nBuildCateGory") is House or Decoration && !buildings.Rows.ContainsKey(id + 1))
                found.Add(new SourceMistake(buildings.File, buildings.Lines.GetValueOrDefault(id, 1), $"row {id} is a building site, and there is no row {id + 1} for what it becomes"));
        }
    }
}
