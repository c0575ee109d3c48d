/*
 * Turns object, scene and data files into functions that make their assets. Reading happens once:
 * SourceText gives nodes, and ObjectPlan.Read turns them into a tree of plans, reporting mistakes.
 * Each later call walks that tree in two passes: ObjectPlan.Make builds the objects and components
 * and queues their field settings, then ObjectReader.Make runs the queue. A field may therefore
 * refer to an object that stands further down in the file.
 */
namespace Engine;

// The files ".object", ".scene" and ".data". What they say is read once as a plan, from which objects are made.

/// <summary>Reads ".object" files: one object template.</summary>
static class ObjectReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var nodes = SourceText.Read(file.Text, values);
        // With several nodes the mistake is reported, but the first is still read, so its own
        // mistakes show up too.
        if (nodes.Count != 1)
            values.Report(nodes.Count > 1 ? nodes[1].Line : 1, "a file holds one object, and all else indented below it");
        var plan = nodes.Count == 0 ? null : ObjectPlan.Read(nodes[0], values);
        return () => plan == null ? null : Make([plan], file)[0];
    }

    /// <summary>The objects of a file, each still a template.</summary>
    public static List<SceneObject> Make(List<ObjectPlan> plans, AssetFile file)
    {
        var roots = new List<SceneObject>();
        // The links keep this very list, still empty here. The roots added below are visible to
        // them by the time the fields are applied.
        var links = new ContentLinks(file.Bundle, roots);
        var fields = new List<Action>();
        foreach (var plan in plans)
            roots.Add(plan.Make(null, links, fields));
        foreach (var apply in fields)
            apply();
        return roots;
    }
}

/// <summary>Reads ".scene" files: the root objects of a scene.</summary>
static class SceneReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        // Read gives null for a line it cannot use; OfType drops those, and the other roots
        // remain.
        var plans = SourceText.Read(file.Text, values).Select(node => ObjectPlan.Read(node, values)).OfType<ObjectPlan>().ToList();
        return () =>
        {
            var scene = new SceneAsset();
            scene.Templates.AddRange(ObjectReader.Make(plans, file));
            return scene;
        };
    }
}

/// <summary>Reads ".data" files: <c>data ClassName field=value</c>, with a line below for each record of its lists.</summary>
static class DataReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var nodes = SourceText.Read(file.Text, values);
        if (nodes.Count != 1 || nodes[0].Kind != "data" || nodes[0].Plain.Count != 1)
        {
            values.Report(nodes.Count > 1 ? nodes[1].Line : 1, "a file holds one \"data ClassName\" and its fields");
            return static () => null;
        }
        string name = nodes[0].Plain[0].Value;
        // An abstract class is refused because CreateInstance below could not make it.
        if (ContentTypes.Find(name) is not { IsAbstract: false } type || !type.IsAssignableTo(typeof(DataAsset)))
        {
            values.Report(nodes[0].Line, $"there is no data class \"{name}\"");
            return static () => null;
        }
        var fields = ContentFields.Read(type, nodes[0], values);
        return () =>
        {
            var data = (DataAsset)Activator.CreateInstance(type)!;
            fields.Apply(data, new ContentLinks(file.Bundle));
            return data;
        };
    }
}

/// <summary>
/// A scene object as a content file describes it: its place, its components and what stands below it. A "use" line is a
/// copy of another template, to which the line may add.
/// </summary>
sealed class ObjectPlan
{
    readonly List<(Type Type, ContentFields Fields)> components = [];
    readonly List<ObjectPlan> children = [];
    /// <summary>
    /// The name is null only for a "use" line without a name setting; the copy then keeps its
    /// template's name.
    /// </summary>
    string? name, tag;
    AssetReference? used;
    /// <summary>
    /// Null means that the text does not set it, so a copy keeps what its template has.
    /// </summary>
    int? layer;
    bool active = true;
    Vector3? position, euler, scale;

    public static ObjectPlan? Read(SourceNode node, ContentValues values)
    {
        if (node.Kind is not ("object" or "use") || node.Plain.Count != 1)
        {
            values.Report(node.Line, "here stands \"object NAME\" or \"use TEMPLATE\"");
            return null;
        }
        var plan = new ObjectPlan { name = node.Plain[0].Value };
        if (node.Kind == "use")
        {
            // For "use" the plain word names the template, not the object. The name setting must
            // be taken before ReadSettings, which ends with ReportRest.
            plan.used = new AssetReference(typeof(SceneObject), plan.name, values.File, node.Line);
            values.References.Add(plan.used.Value);
            plan.name = node.Take("name")?.Value;
        }
        plan.ReadSettings(node, values);
        foreach (var line in node.Children)
        {
            // Whatever is no component is read as a child, so an unknown kind is reported by the
            // check at the top of this method.
            if (line.Kind == "component")
                plan.ReadComponent(line, values);
            else if (Read(line, values) is { } child)
                plan.children.Add(child);
        }
        return plan;
    }

    /// <summary>Makes the object with all below it. Fields are set last, since they may refer to any of the objects.</summary>
    public SceneObject Make(Transform? parent, ContentLinks links, List<Action> fields)
    {
        var thing = MakeObject(links);
        if (parent != null)
            thing.Transform.SetParent(parent, keepWorld: false);
        // Place is set after the parent, as these values are local to it.
        var place = thing.Transform;
        (place.LocalPosition, place.LocalScale) = (position ?? place.LocalPosition, scale ?? place.LocalScale);
        if (euler != null)
            place.LocalEuler = euler.Value;
        (thing.Tag, thing.Layer) = (tag ?? thing.Tag, layer ?? thing.Layer);
        if (!active)
            thing.SetActive(false);
        foreach (var (type, settings) in components)
        {
            // The component is added at once, so that references can find it, but its fields wait
            // in the shared queue.
            var component = thing.Add(type);
            fields.Add(() => settings.Apply(component, links));
        }
        foreach (var child in children)
            child.Make(place, links, fields);
        return thing;
    }

    SceneObject MakeObject(ContentLinks links)
    {
        if (used is not { } reference)
            return SceneObject.NewTemplate(name!);
        // If the template is not found, Asset has logged it, and an empty object takes its place
        // so that what stands below still has a parent.
        return links.Asset(reference) is SceneObject template
            ? ObjectCopy.MakeTemplate(template, name ?? template.Name)
            : SceneObject.NewTemplate(name ?? reference.Name);
    }

    void ReadSettings(SourceNode node, ContentValues values)
    {
        if (node.Take("position") is { } at)
            position = values.Triple(at);
        if (node.Take("euler") is { } turn)
            euler = values.Triple(turn);
        // One number scales all axes alike: "2" gives 2,2,2, while "1,2,1" is read as three.
        if (node.Take("scale") is { } size)
            scale = size.Value.Contains(',') ? values.Triple(size) : new Vector3(values.Number(size));
        if (node.Take("active") is { } on)
            active = values.Switch(on);
        tag = node.Take("tag")?.Value;
        if (node.Take("layer") is { } layerName)
        {
            // An unknown layer is negative; it is reported and 0 is used.
            layer = Math.Max(Layers.Number(layerName.Value), 0);
            if (Layers.Number(layerName.Value) < 0)
                values.Report(node.Line, $"there is no layer \"{layerName.Value}\"");
        }
        values.ReportRest(node);
    }

    void ReadComponent(SourceNode line, ContentValues values)
    {
        string className = line.Plain.Count == 1 ? line.Plain[0].Value : "";
        if (ContentTypes.Find(className) is not { IsAbstract: false } type || !type.IsAssignableTo(typeof(Component)))
        {
            values.Report(line.Line, $"there is no component \"{className}\"");
            return;
        }
        // Remembers where this component's references begin. With 3 known before and 2 added, a
        // MeshShape marks entries 3 and 4. AssetReference is a struct, so the changed copy must be
        // written back.
        int known = values.References.Count;
        components.Add((type, ContentFields.Read(type, line, values)));
        for (int i = known; type == typeof(MeshShape) && i < values.References.Count; i++)
            values.References[i] = values.References[i] with { AsShape = true };
    }
}
