using Engine.UI;

namespace Engine;

sealed partial class PictureBuilder
{
    /// <summary>How far things in the interface may reach towards the viewer and away from him, in its units.</summary>
    const float Depth = 4000;

    /// <summary>Of the line around figures, in units of the interface.</summary>
    const float InkWidth = 1.2f;

    /// <summary>Portraits are lit from over the viewer's left shoulder, whatever the hour.</summary>
    static readonly Vector3 FromTheFront = Vector3.Normalize(new Vector3(-0.35f, 0.6f, -0.72f));

    /// <summary>
    /// A scene object in the interface, seen from straight ahead without perspective. What is cut off where its window ends and
    /// what reaches beyond are two pictures; nothing when there is nothing of that kind.
    /// </summary>
    public ScenePicture? Build(in ObjectDraw inside, Vector2 screen, bool isCut)
    {
        var (origin, scale) = (inside.State.Origin, inside.State.Scale);
        var view = Matrix4x4.CreateScale(2 * scale.X / screen.X, 2 * scale.Y / screen.Y, 0.5f / Depth)
            * Matrix4x4.CreateTranslation(2 * origin.X / screen.X - 1, 1 - 2 * origin.Y / screen.Y, 0.5f);
        picture.Reset();
        (picture.Target, picture.Clear, picture.Background) = (null, ClearMode.Colour, Colour.Clear);
        (picture.Width, picture.Height) = ((int)screen.X, (int)screen.Y);
        picture.Eye = new Vector3(0, 0, -Depth);
        picture.Light = Daylight.Current with { ToSun = FromTheFront, FogRange = default };
        (picture.View, picture.SunView, picture.Ink) = (view * ScenePicture.FullDepth, null, Quality.Level > 0 ? InkWidth : 0);

        wantsCut = isCut;
        Collect(new Frustum(view), mask: -1, inside.Object.Transform);
        wantsCut = null;
        if (solids.Items.IsEmpty && clears.Items.IsEmpty)
            return null;
        var room = isCut ? inside.State.Clip : new Rect(0, 0, screen.X, screen.Y);
        picture.Clip = room.Intersect(Measure(view, screen));
        solids.Sort();
        AddBatches(solids, picture.Solids);
        clears.Sort();
        AddBatches(clears, picture.Clears);
        AddHighlights(Stage.Current.Camera, new Frustum(view), mask: -1, inside.Object.Transform);
        return picture;
    }

    /// <summary>Materials for windows end in "UI". A comparison that somebody has set goes before the name: 3 is cut off, 8 is not.</summary>
    static bool IsCut(Renderer renderer, Material? material)
    {
        if (renderer.Overrides?.Values.TryGet(PropertyNames.StencilComparison, out var comparison) == true)
            return comparison.Vector.X == 3;
        return material?.Shader?.Name is { } name && (name.EndsWith("_UI", StringComparison.Ordinal) || name.EndsWith("-UI", StringComparison.Ordinal));
    }

    bool IsLeftOut(Renderer renderer, Material? material) => wantsCut is { } cut && IsCut(renderer, material) != cut;

    /// <summary>The part of the screen that is drawn on, in pixels from the top left.</summary>
    Rect Measure(in Matrix4x4 view, Vector2 screen)
    {
        const float glow = 16;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var list in (ReadOnlySpan<ItemList>)[solids, clears])
        {
            foreach (ref readonly var item in list.Items)
            {
                var bounds = item.View.WorldBounds;
                var (a, b) = (Vector3.Transform(bounds.Min, view), Vector3.Transform(bounds.Max, view));
                min = Vector2.Min(min, new Vector2(a.X, -b.Y));
                max = Vector2.Max(max, new Vector2(b.X, -a.Y));
            }
        }
        var (from, to) = ((min + Vector2.One) / 2 * screen, (max + Vector2.One) / 2 * screen);
        return new Rect(from.X - glow, from.Y - glow, to.X - from.X + 2 * glow, to.Y - from.Y + 2 * glow);
    }
}
