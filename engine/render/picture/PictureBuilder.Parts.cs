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

    readonly ItemList stillShadows = new(), movingShadows = new();
    ulong lastStill;
    int shadowForm;

    /// <summary>
    /// Shadows of what stands still are drawn once and kept, until one of those things changes or the camera looks elsewhere.
    /// </summary>
    void AddShadows(Camera camera)
    {
        if (ProjectedShadow.For(camera) is not { } shadow)
        {
            picture.SunView = null; // the kept shadows stay good for the camera that has them
            return;
        }
        var view = SunArea.View(camera, picture.Light.ToSun);
        picture.SunView = view;
        picture.ShadowSize = shadow.TextureWidth;
        picture.ShadowSoftness = shadow.BlurLevel * shadow.BlurSize * 0.8f;
        shadowForm = CountFigures() > MostInked ? CrowdShadow : Tiny;
        CollectShadows(shadow.Mask(camera), new Frustum(view), out ulong still);
        still ^= (ulong)view.GetHashCode() << 32 ^ (ulong)shadow.TextureWidth;
        picture.StillShadowsChanged = still != lastStill || picture.StillShadowsMissing;
        picture.StillShadowsMissing = false;
        lastStill = still;
        if (picture.StillShadowsChanged)
        {
            stillShadows.Sort();
            AddBatches(stillShadows, picture.StillShadows);
        }
        movingShadows.Sort();
        AddBatches(movingShadows, picture.MovingShadows);
    }

    /// <param name="still">Stands for all that stands still, whatever its order.</param>
    void CollectShadows(int mask, in Frustum frustum, out ulong still)
    {
        stillShadows.Clear();
        movingShadows.Clear();
        still = 0;
        foreach (var renderer in Renderers.All)
        {
            if ((mask >> renderer.Object.Layer & 1) == 0 || renderer is not ModelView { Mesh: not null, CastsShadow: true } view
                || view.Transform.Root == UI.Stage.Current.Object.Transform)
                continue;
            view.FollowTransform();
            if (!frustum.Sees(view.Centre, view.Reach))
                continue;
            bool moves = view is SkinnedView || !view.StandsStill;
            var looks = view.Looks;
            for (int part = 0; part < looks.Length; part++)
            {
                if (looks[part].IsClear)
                    continue;
                (moves ? movingShadows : stillShadows).Add(looks[part].Key, new PictureItem(view, part, 0, Simpler: view is SkinnedView ? shadowForm : 0));
                if (!moves)
                    still += (looks[part].Key ^ (ulong)view.InstanceId << 24 ^ (ulong)view.PlaceVersion) * 0x9E3779B97F4A7C15;
            }
        }
    }
}
