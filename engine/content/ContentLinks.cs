namespace Engine;

/// <summary>Where the references of a content file lead: to assets of its own bundle, then of the other open ones, and to its own objects.</summary>
public sealed class ContentLinks(Bundle? bundle, params IReadOnlyList<SceneObject> roots)
{
    public EngineObject? Asset(in AssetReference reference)
    {
        if ((bundle?.Load(reference.Type, reference.Name) ?? Assets.Find(reference.Type, reference.Name)) is { } found)
            return found;
        EngineLog.Error($"{reference.File}:{reference.Line}: there is no {reference.Type.Name} \"{reference.Name}\" in an open bundle");
        return null;
    }

    /// <summary>An object, its transform or its component, by the path from its root.</summary>
    public object? Part(in AssetReference reference)
    {
        var thing = Find(reference.Name);
        object? part = thing;
        if (reference.Type == typeof(Transform))
            part = thing?.Transform;
        else if (reference.Type != typeof(SceneObject))
            part = thing?.Components.FirstOrDefault(reference.Type.IsInstanceOfType);
        if (part == null)
            EngineLog.Error($"{reference.File}:{reference.Line}: there is no {reference.Type.Name} at \"^{reference.Name}\"");
        return part;
    }

    /// <summary>A template has one root, which the path leaves out; a scene has several, and the path starts with one of them.</summary>
    SceneObject? Find(string path)
    {
        if (path == "")
            return roots.FirstOrDefault();
        if (roots.Count == 1 && roots[0].Transform.Find(path) is { } below)
            return below.Object;
        foreach (var root in roots)
        {
            if (path == root.Name)
                return root;
            if (path.StartsWith(root.Name + "/", StringComparison.Ordinal) && root.Transform.Find(path[(root.Name.Length + 1)..]) is { } found)
                return found.Object;
        }
        return null;
    }
}
