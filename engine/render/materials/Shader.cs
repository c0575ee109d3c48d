using Engine.Lua;

namespace Engine;

// What content can say of shaders and materials, and how it is read.

/// <summary>
/// Names a way of drawing and the properties that its materials have. The name stays readable, also where several names
/// share a program: the game tells materials apart by it.
/// </summary>
[LuaBound]
public sealed class Shader : EngineObject
{
    /// <summary>The usual queues: of solid things, of those with holes, and of clear ones.</summary>
    public const int SolidQueue = 2000, CutoutQueue = 2450, ClearQueue = 3000;

    static readonly Dictionary<string, Shader> BuiltIns = [];

    public Shader(string name, ShaderProgram program = ShaderProgram.Surface, int queue = SolidQueue)
    {
        (Name, Program, Queue) = (name, program, queue);
        Defaults.Set(new PropertyValue(PropertyNames.Colour, PropertyKind.Colour, Vector4.One));
        Defaults.Set(new PropertyValue(PropertyNames.MainTexture, PropertyKind.Texture, PropertyValue.WholeTexture));
        if (program != ShaderProgram.Surface)
            return;
        Defaults.Set(new PropertyValue(PropertyNames.Cloth, PropertyKind.Colour, Vector4.One));
        foreach (int property in new[] { PropertyNames.Grey, PropertyNames.Dissolve, PropertyNames.Flash })
            Defaults.Set(new PropertyValue(property, PropertyKind.Number, default));
    }

    /// <summary>For models that bring no material of their own.</summary>
    public static Shader Usual => BuiltIn("Model/Diffuse", ShaderProgram.Surface, SolidQueue);

    public ShaderProgram Program { get; }

    /// <summary>Drawn from low to high; from 3000 on, things are clear and drawn from far to near.</summary>
    public int Queue { get; }

    /// <summary>How it mixes with what lies behind.</summary>
    public Blending Blending { get; init; }

    internal PropertySet Defaults { get; } = new();

    public bool Has(string property) => Defaults.TryGet(PropertyNames.Of(property), out _);

    /// <summary>A shader that the engine itself needs, whatever the content brings.</summary>
    internal static Shader BuiltIn(string name, ShaderProgram program, int queue, Blending blending = Blending.None)
    {
        lock (BuiltIns)
        {
            if (!BuiltIns.TryGetValue(name, out var shader))
                BuiltIns[name] = shader = new Shader(name, program, queue) { Blending = blending };
            return shader;
        }
    }
}

/// <summary>What the graphics card runs for a shader. Many shaders share one.</summary>
public enum ShaderProgram
{
    /// <summary>Lit by sun and sky, with shadows and fog.</summary>
    Surface,

    /// <summary>A flat colour over everything behind it.</summary>
    Overlay,

    /// <summary>A texture that shines by itself: effects.</summary>
    Effect,

    /// <summary>Ground that blends four textures.</summary>
    Terrain,

    /// <summary>Passes the picture on.</summary>
    Copy,

    /// <summary>Closing eyelids with a straight edge.</summary>
    Blink,

    /// <summary>The same with round ones.</summary>
    BlinkCurved,
}

/// <summary>How something is put over what stands behind it.</summary>
public enum Blending
{
    /// <summary>Covers it.</summary>
    None,

    /// <summary>Lets it shine through as much as the alpha says.</summary>
    Mix,

    /// <summary>Adds its light to it.</summary>
    Add,
}

/// <summary>
/// Reads a <c>.shader</c> file: the shader's full name, the program that draws it, and the properties its materials have.
/// <code>
/// shader Model/Diffuse program=surface queue=2000 blending=none
///   number _Grey 0
///   colour _Color #ffffff
///   vector _Wind 1,0,0,0
///   texture _ShiHua_Tex
/// </code>
/// Every shader has _Color and _MainTex.
/// </summary>
public static class ShaderText
{
    /// <summary>Nothing when the text names no shader; mistakes are added to the list.</summary>
    public static Shader? Read(string text, string file, List<SourceMistake> mistakes)
    {
        var values = new SourceValues(file, mistakes);
        var roots = SourceText.Read(text, values);
        if (roots.Count != 1 || roots[0].Kind != "shader" || roots[0].Plain.Count != 1)
        {
            values.Report(1, "a shader file has one line \"shader NAME program=…\", and its properties below");
            return null;
        }
        var node = roots[0];
        var program = node.Take("program") is { } word ? values.Choice<ShaderProgram>(word) : ShaderProgram.Surface;
        var blending = node.Take("blending") is { } choice ? values.Choice<Blending>(choice) : Blending.None;
        int usual = blending == Blending.None ? Shader.SolidQueue : Shader.ClearQueue;
        int queue = node.Take("queue") is { } number ? values.Whole(number) : usual;
        values.ReportRest(node);
        var shader = new Shader(node.Plain[0].Value, program, queue) { Blending = blending };
        foreach (var property in node.Children)
        {
            if (PropertyText.Read(property, values) is not { } value)
                continue;
            if (value.Kind == PropertyKind.Texture && property.Plain.Count > 1)
                values.Report(property.Line, "the picture of a texture is named by the materials");
            shader.Defaults.Set(value);
        }
        return shader;
    }
}

/// <summary>
/// Reads a <c>.material</c> file: a shader and values for its properties.
/// <code>
/// material shader=Model/Diffuse queue=2000
///   texture _MainTex trim scale=1,1 offset=0,0
///   colour _Color #ffe0c0
/// </code>
/// </summary>
static class MaterialText
{
    /// <param name="Texture">Leads to the picture when there is one.</param>
    readonly record struct Property(SourceNode Line, PropertyValue Value, ValueMaker? Texture)
    {
        public string Name => Line.Plain[0].Value;
    }

    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var roots = SourceText.Read(file.Text, values);
        if (roots.Count != 1 || roots[0].Kind != "material" || roots[0].Take("shader") is not { } name)
        {
            values.Report(1, "a material file has one line \"material shader=NAME\", and its values below");
            return static () => null;
        }
        var shader = values.Read(typeof(Shader), name);
        int? queue = roots[0].Take("queue") is { } number ? values.Whole(number) : null;
        values.ReportRest(roots[0]);
        var properties = roots[0].Children.Select(line => Read(line, values)).OfType<Property>().ToList();
        return () =>
        {
            var links = new ContentLinks(file.Bundle);
            var material = new Material((Shader?)shader(links));
            if (queue != null)
                material.Queue = queue.Value;
            foreach (var property in properties)
            {
                if (material.Shader?.Has(property.Name) == false)
                    values.Report(property.Line.Line, $"the shader \"{material.Shader.Name}\" has no property \"{property.Name}\"");
                material.Values.Set(property.Value with { Texture = (Texture?)property.Texture?.Invoke(links) });
            }
            return material;
        };
    }

    static Property? Read(SourceNode line, ContentValues values)
    {
        if (PropertyText.Read(line, values) is not { } value)
            return null;
        bool hasPicture = value.Kind == PropertyKind.Texture && line.Plain.Count > 1;
        return new Property(line, value, hasPicture ? values.Read(typeof(Texture), line.Plain[1]) : null);
    }
}

/// <summary>A line of a shader or material file: <c>number NAME 0.5</c>, <c>colour NAME #rrggbb</c>, <c>vector NAME 1,0,0,0</c>, <c>texture NAME PICTURE</c>.</summary>
static class PropertyText
{
    /// <summary>All but the picture of a texture, which only materials name.</summary>
    public static PropertyValue? Read(SourceNode line, SourceValues values)
    {
        if (line.Plain.Count == 0)
        {
            values.Report(line.Line, $"{line.Kind} needs the name of a property");
            return null;
        }
        int property = PropertyNames.Of(line.Plain[0].Value);
        var given = line.Plain.Count > 1 ? line.Plain[1] : default;
        PropertyValue? value = line.Kind switch
        {
            "number" => new(property, PropertyKind.Number, new Vector4(given.Value == null ? 0 : values.Number(given))),
            "colour" => new(property, PropertyKind.Colour, ReadColour(given, values)),
            "vector" => new(property, PropertyKind.Vector, given.Value == null ? default : new Vector4(values.Numbers(given, 4))),
            "texture" => ReadTexture(line, property, values),
            _ => null,
        };
        if (value == null)
            values.Report(line.Line, $"\"{line.Kind}\" is none of: number, colour, vector, texture");
        values.ReportRest(line);
        return value;
    }

    static Vector4 ReadColour(SourceWord word, SourceValues values)
    {
        if (word.Value == null)
            return Vector4.One;
        if (!Colour32.TryParse(word.Value, out var colour))
            values.Report(word.Line, $"\"{word.Value}\" is no colour: write #rrggbb or #rrggbbaa");
        return colour.ToVector();
    }

    static PropertyValue ReadTexture(SourceNode line, int property, SourceValues values)
    {
        var place = PropertyValue.WholeTexture;
        if (line.Take("scale") is { } scale && values.Pair(scale) is var size)
            (place.X, place.Y) = (size.X, size.Y);
        if (line.Take("offset") is { } offset && values.Pair(offset) is var start)
            (place.Z, place.W) = (start.X, start.Y);
        return new PropertyValue(property, PropertyKind.Texture, place);
    }
}
