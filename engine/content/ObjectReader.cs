namespace Engine;

/// <summary>Reads ".object" files: one object template.</summary>
static class ObjectReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var nodes = SourceText.Read(file.Text, values);
        if (nodes.Count != 1)
            values.Report(nodes.Count > 1 ? nodes[1].Line : 1, "a file holds one object, and all else indented below it");
        var plan = nodes.Count == 0 ? null : ObjectPlan.Read(nodes[0], values);
        return () => plan == null ? null : Make([plan], file)[0];
    }

    /// <summary>The objects of a file, each still a template.</summary>
    public static List<SceneObject> Make(List<ObjectPlan> plans, AssetFile file)
    {
        var roots = new List<SceneObject>();
        var links = new ContentLinks(file.Bundle, roots);
        var fields = new List<Action>();
        foreach (var plan in plans)
            roots.Add(plan.Make(null, links, fields));
        foreach (var apply in fields)
            apply();
        return roots;
    }
}
