namespace Engine;

sealed partial class PictureBuilder
{
    readonly ItemList stillShadows = new(), movingShadows = new();
    ulong lastStill;

    /// <summary>
    /// Shadows of what stands still are drawn once and kept, until one of those things changes or the camera looks elsewhere.
    /// </summary>
    void AddShadows(Camera camera)
    {
        if (ProjectedShadow.For(camera) is not { } shadow)
        {
            (picture.SunView, lastStill) = (null, 0);
            return;
        }
        var view = SunArea.View(camera, picture.Light.ToSun);
        picture.SunView = view;
        picture.ShadowSize = shadow.TextureWidth;
        picture.ShadowSoftness = shadow.BlurLevel * shadow.BlurSize * 0.8f;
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
        NarrowToMoving(view);
    }

    /// <summary>
    /// What moves has a map that covers no more than it needs, so that figures throw sharp shadows. It too changes by steps.
    /// </summary>
    void NarrowToMoving(in Matrix4x4 view)
    {
        var (min, max) = (Vector2.One, -Vector2.One);
        foreach (ref readonly var item in movingShadows.Items)
        {
            var bounds = item.View.WorldBounds;
            var centre = Vector3.Transform(bounds.Centre, view);
            var reach = new Vector2(bounds.Size.Length() / 2) * new Vector3(view.M11, view.M21, view.M31).Length();
            (min, max) = (Vector2.Min(min, new Vector2(centre.X, centre.Y) - reach), Vector2.Max(max, new Vector2(centre.X, centre.Y) + reach));
        }
        if (max.X < min.X)
        {
            picture.MovingPlace = new Vector4(0, 0, -1, -1); // nothing lies there
            return;
        }
        (min, max) = (Vector2.Max(min, -Vector2.One), Vector2.Min(max, Vector2.One));
        const float step = 1 / 16f;
        var from = new Vector2(MathF.Floor(min.X / step), MathF.Floor(min.Y / step)) * step;
        float size = MathF.Ceiling(MathF.Max(max.X - from.X, max.Y - from.Y) / step) * step;
        // from −1..1 of the whole to −1..1 of the part, and the same for 0..1
        float scale = 2 / size;
        var offset = -(from * scale + Vector2.One);
        picture.MovingSunView = view * Matrix4x4.CreateScale(scale, scale, 1) * Matrix4x4.CreateTranslation(offset.X, offset.Y, 0);
        picture.MovingPlace = new Vector4(scale, scale, (offset.X + 1 - scale) / 2, (offset.Y + 1 - scale) / 2);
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
                (moves ? movingShadows : stillShadows).Add(looks[part].Key, new PictureItem(view, part, 0));
                if (!moves)
                    still += (looks[part].Key ^ (ulong)view.InstanceId << 24 ^ (ulong)view.PlaceVersion) * 0x9E3779B97F4A7C15;
            }
        }
    }
}
