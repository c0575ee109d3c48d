namespace Engine;

sealed partial class PictureBuilder
{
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
