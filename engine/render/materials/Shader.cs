using Engine.Lua;

namespace Engine;

/// <summary>
/// Names a way of drawing and the properties that its materials have. The name stays readable, also where several names
/// share a program: the game tells materials apart by it.
/// </summary>
[LuaBound]
public sealed class Shader : EngineObject
{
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
