namespace Tools;

/// <summary>
/// Reads "tables/fields.txt", which says what the client reads from each table, and looks whether every row has it:
/// <code>
/// table BuildingTemplate
///   number iBuildLevel iRowCount
///   text szBuildName
///   row nBuildModelId ClientModelTemplate    # the id of a row there
///   cell nGridIndex                          # a cell of the school's grid that lies on its ground
///   between iDialogStart iDialogEnd ClientTextTemplate
///   packed szModelName BuildABs/Model/       # a bundle
/// </code>
/// </summary>
sealed class TableFields : Check
{
    public const string FileName = "tables/fields.txt";

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        if (content.Sources.Find(FileName) is not { } file)
            return;
        var values = new ContentValues(content.PathOf(file), found);
        foreach (var line in SourceText.Read(file.Text, values))
        {
            if (line is not { Kind: "table", Plain.Count: 1 } || content.Table(line.Plain[0].Value) is not { } table)
            {
                values.Report(line.Line, "expected: table NAME, of a table that can be read");
                continue;
            }
            int from = line.Take("from") is { } first ? values.Whole(first) : 0, to = line.Take("to") is { } last ? values.Whole(last) : int.MaxValue;
            foreach (var rule in line.Children.Select(child => Described<FieldRule>.Read(child, values)?.With(child)).OfType<FieldRule>())
            {
                foreach (var (id, row) in table.Rows.Where(row => row.Key >= from && row.Key <= to))
                {
                    foreach (string mistake in rule.Look(row, content))
                        found.Add(new SourceMistake(table.File, table.Lines.GetValueOrDefault(id, 1), $"row {id}: {mistake}"));
                }
            }
        }
    }
}
