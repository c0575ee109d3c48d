namespace Client;

/// <summary>Lets the texture of a surface flow, such as that of a lake, after a while.</summary>
[InContent]
public sealed class UVOffset_new : Component
{
    /// <summary>In real time.</summary>
    public float delayTime = 5;
    public Vector2 speed = new(1, 0);

    readonly Overrides matProp = new();
    Renderer? render;
    Vector4 _mainTexST;
    double time;

    protected override void OnFirstFrame()
    {
        time = Clock.ExactReal;
        (render, _mainTexST) = TextureScroll.Begin(this);
    }

    protected override void OnFrame()
    {
        if (render == null || Clock.ExactReal - time <= delayTime)
            return;
        _mainTexST += new Vector4(0, 0, speed.X, speed.Y) * Clock.Delta;
        TextureScroll.Show(render, matProp, _mainTexST);
    }
}

/// <summary>What components share that move a texture over its surface.</summary>
static class TextureScroll
{
    const string MainTexture = "_MainTex";

    /// <summary>Scale and offset as the material has them.</summary>
    public static (Renderer?, Vector4) Begin(Component component)
    {
        var view = component.Object.Get<Renderer>();
        if (view?.Originals is not [var material, ..])
            return (null, default);
        var (scale, offset) = (material.GetScale(MainTexture), material.GetOffset(MainTexture));
        return (view, new Vector4(scale.X, scale.Y, offset.X, offset.Y));
    }

    public static void Show(Renderer view, Overrides values, Vector4 place)
    {
        // whole repetitions cannot be seen, and small numbers stay exact for days
        values.Set("_MainTexScaleOffset", place with { Z = place.Z % 1, W = place.W % 1 });
        view.Overrides = values;
    }
}
