using Engine.Lua;

namespace Engine;

/// <summary>Shows a value from 0 to 1 as a bar that faces the camera.</summary>
[InContent, LuaBound]
public sealed class HealthBar : Component
{
    static readonly Mesh Strip = new("HealthBar",
        [
            new Vertex(new Vector3(0, -0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(0, 0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(1, 0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(1, -0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
        ],
        [0, 1, 2, 0, 2, 3]);

    float value = 1;

    /// <summary>Width and height.</summary>
    public Vector2 Size = new(1, 0.12f);

    public Colour Full = new(0.45f, 0.85f, 0.35f), Low = new(0.95f, 0.4f, 0.25f), Ground = new(0, 0, 0, 0.6f);

    public float Value
    {
        get => value;
        set => this.value = Math.Clamp(value, 0, 1);
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy) => Value = ((HealthBar)original).Value;

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
        Show("ground", 1, Ground, 0);
        Show("filled", value, value > 0.4f ? Full : Low, 1);
    }

    void Show(string name, float part, Colour colour, int order)
    {
        // a copy of a bar has the strips already
        var strip = Transform.Find(name) ?? new SceneObject(name, Transform).Transform;
        var view = strip.Object.GetOrAdd<MeshView>();
        if (view.Mesh == null)
        {
            var shader = Shader.BuiltIn("HealthBar", ShaderProgram.Overlay, Shader.ClearQueue, Blending.Mix);
            (view.Mesh, view.Originals, view.SortingOrder, view.CastsShadow) = (Strip, [new Material(shader)], order, false);
            strip.Object.Layer = Object.Layer;
        }
        if (view.Originals[0].Colour != colour)
            view.Originals[0].Colour = colour;
        strip.LocalPosition = new Vector3(-Size.X / 2, 0, 0);
        strip.LocalScale = new Vector3(Size.X * part, Size.Y, 1);
    }
}
