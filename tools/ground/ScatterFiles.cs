namespace Tools;

/// <summary>
/// Strews copies of models over the ground of a scene, into an object template that the scene uses:
/// <code>
/// scatter
///   grow tree_green tree_pine count=80 from=-60,-100 to=60,-50 scale=1,1.7 apart=4
///   keep from=-54,-43 to=62,52        # nothing grows here
/// </code>
/// </summary>
static class ScatterFiles
{
    public static byte[] Make(string name, string text, ContentValues values, Land? land)
    {
        var template = new TemplateText(name);
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1 || roots[0].Kind != "scatter")
            values.Report(1, "expected first: scatter");
        var areas = roots.SelectMany(root => root.Children).Select(line => (Line: line, Area: Described<ScatterArea>.Read(line, values))).ToList();
        foreach (var word in areas.Where(area => area.Area is Grow).SelectMany(area => area.Line.Plain))
            values.References.Add(new AssetReference(typeof(SceneObject), word.Value, values.File, word.Line));
        Keep[] free = [.. areas.Select(area => area.Area).OfType<Keep>()];
        template.Line($"object {template.Name}", () =>
        {
            foreach (var (line, area) in areas)
            {
                if (area is Grow grow)
                    Strew(template, line, grow, free, land);
            }
        });
        return template.ToBytes();
    }

    static void Strew(TemplateText template, SourceNode line, Grow grow, Keep[] free, Land? land)
    {
        var random = new Random(line.Line * 977 + grow.Count);
        var places = new List<Vector2>();
        for (int tries = 0; places.Count < grow.Count && tries < grow.Count * 30; tries++)
        {
            var place = grow.From + (grow.To - grow.From) * new Vector2(random.NextSingle(), random.NextSingle());
            if (!grow.Free && free.Any(area => area.Holds(place, grow.Margin)) || places.Exists(other => Vector2.Distance(other, place) < grow.Apart))
                continue;
            places.Add(place);
            string model = line.Plain[random.Next(line.Plain.Count)].Value;
            float height = land?.HeightAt(place.X, place.Y) ?? 0, scale = float.Lerp(grow.Scale.X, grow.Scale.Y, random.NextSingle());
            template.Line($"use {model} position={place.X:0.##},{height:0.##},{place.Y:0.##} euler=0,{random.Next(360)},0 scale={scale:0.##}");
        }
    }
}
