using Engine.UI;

namespace Engine;

/// <summary>
/// Finds out what a camera sees and sorts it: solid things so that near ones hide far ones before those are painted, clear
/// ones from far to near. Nothing is allocated once the lists are long enough.
/// </summary>
sealed partial class PictureBuilder
{
    /// <summary>More figures are a crowd. Their ink lines would cost as much as they do themselves, and nobody would see them.</summary>
    const int MostInked = 60;

    /// <summary>Pixels of a figure's box below which the first of its simpler forms does, then the next ones.</summary>
    static readonly float[] SimplerBelow = [130, 100, 80, 45];

    /// <summary>At the lowest quality, figures are as simple as others are who look this much smaller.</summary>
    const float PlainDetail = 0.5f;

    const int Tiny = 4, CrowdShadow = 5;

    /// <summary>For particles without a material.</summary>
    static readonly Material Spark = new(Shader.BuiltIn("Effect/Spark", ShaderProgram.Effect, Shader.ClearQueue, Blending.Add));

    readonly ItemList solids = new(), clears = new();
    readonly ScenePicture picture = new();

    /// <summary>Leaves out what is cut off by windows, or all else.</summary>
    bool? wantsCut;

    /// <summary>The picture is good until the next one is built.</summary>
    public ScenePicture Build(Camera camera, RenderTexture? target)
    {
        picture.Reset();
        (picture.Target, picture.Clear, picture.Background) = (target, camera.Clear, camera.Background);
        (picture.Width, picture.Height) = ((int)camera.Size.X, (int)camera.Size.Y);
        picture.Eye = camera.Transform.Position;
        picture.Light = Daylight.Current;
        var view = camera.View * camera.Projection;
        picture.View = view * ScenePicture.FullDepth;

        var frustum = new Frustum(view);
        Collect(frustum, camera.Mask, within: null);
        solids.Sort();
        AddBatches(solids, picture.Solids);
        int figures = CountFigures();
        if (figures > MostInked && App.Form.Painter.IsSoftware)
            // the other processors paint the land while this one is busy with the crowd
            picture.Solids.Sort(static (a, b) => (a.IsSkinned, a.Distance).CompareTo((b.IsSkinned, b.Distance)));
        else
            picture.Solids.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        clears.Sort();
        AddBatches(clears, picture.Clears);
        AddShadows(camera);
        AddHighlights(camera, frustum, camera.Mask, within: null);
        WorldPanel.Collect(picture.Panels, picture.View, camera.Mask);
        picture.Ink = Quality.Level > 0 && figures is > 0 and <= MostInked ? Math.Clamp(0.0011f * SunArea.Distance(camera), 0.006f, 0.014f) : 0;
        return picture;
    }

    int CountFigures()
    {
        int count = 0;
        foreach (var batch in picture.Solids)
            count += batch.IsSkinned ? batch.Count : 0;
        return count;
    }

    /// <param name="within">Only what stands below it; otherwise all but what the interface shows.</param>
    static bool IsWanted(Renderer renderer, int mask, Transform? within) => (mask >> renderer.Object.Layer & 1) != 0
        && (within == null ? renderer.Transform.Root != Stage.Current.Object.Transform : renderer.Transform.IsBelow(within));

    void Collect(in Frustum frustum, int mask, Transform? within)
    {
        solids.Clear();
        clears.Clear();
        // the height of the picture for a thing as high as it is far away
        float detail = Quality.Level > 0 ? 1 : PlainDetail;
        float pixels = picture.Height * new Vector3(picture.View.M12, picture.View.M22, picture.View.M32).Length() / 2;
        foreach (var renderer in Renderers.All)
        {
            if (!IsWanted(renderer, mask, within))
                continue;
            if (renderer is ParticleView { Count: > 0 } particles && !IsLeftOut(particles, particles.Originals.Count > 0 ? particles.Originals[0] : null))
                Collect(particles, frustum);
            if (renderer is not ModelView { Mesh: not null } view)
                continue;
            view.FollowTransform();
            if (!frustum.Sees(view.Centre, view.Reach))
                continue;
            // large things such as the ground come last: most of them is hidden by what stands on them
            float distance = Vector3.Distance(picture.Eye, view.Centre);
            // what stands in the interface is looked at closely
            float height = view.Reach.Y * 2 * pixels / distance;
            int simpler = view is SkinnedView && within == null ? HowSimple(height * detail) : 0;
            var looks = view.Looks;
            for (int part = 0; part < looks.Length; part++)
            {
                if (IsLeftOut(view, looks[part].Material))
                    continue;
                if (looks[part].IsClear)
                    clears.Add(ClearKey(looks[part].Material.Queue, view.SortingOrder, distance), new PictureItem(view, part, distance));
                else
                    solids.Add(looks[part].Key ^ (ulong)simpler, new PictureItem(view, part, distance + view.Reach.Length(), simpler));
            }
        }
    }

    static int HowSimple(float height)
    {
        int simpler = 0;
        while (simpler < SimplerBelow.Length && height < SimplerBelow[simpler])
            simpler++;
        return simpler;
    }

    void Collect(ParticleView particles, in Frustum frustum)
    {
        var bounds = particles.WorldBounds;
        if (!frustum.Sees(bounds.Centre, bounds.Size / 2))
            return;
        float distance = Vector3.Distance(picture.Eye, bounds.Centre);
        int queue = particles.Originals.Count > 0 ? particles.Originals[0].Queue : Shader.ClearQueue;
        clears.Add(ClearKey(queue, particles.SortingOrder, distance), new PictureItem(particles, 0, distance));
    }

    /// <summary>By queue, then by order, then the farthest first.</summary>
    static ulong ClearKey(int queue, int order, float distance) =>
        (ulong)Math.Clamp(queue, 0, 0xFFFF) << 48 | (ulong)(Math.Clamp(order, -0x8000, 0x7FFF) + 0x8000) << 32
        | uint.MaxValue - BitConverter.SingleToUInt32Bits(distance);

    /// <summary>Neighbours that look alike become one batch.</summary>
    void AddBatches(ItemList list, List<DrawBatch> batches)
    {
        var items = list.Items;
        for (int i = 0; i < items.Length;)
        {
            if (items[i].View is ParticleView particles)
                AddParticles(particles, items[i++].Distance, batches);
            else
                i += AddBatch(items[i..], batches);
        }
    }

    /// <summary>Takes the first item and all behind it that look the same, and tells how many these are.</summary>
    int AddBatch(ReadOnlySpan<PictureItem> items, List<DrawBatch> batches)
    {
        var view = (ModelView)items[0].View;
        var look = view.LookAt(items[0].Part);
        int first = picture.InstanceCount, count = 0;
        float distance = 0;
        bool hasEffects = false;
        for (; count < items.Length; count++)
        {
            if (items[count].Simpler != items[0].Simpler || items[count].View is not ModelView other || other.LookAt(items[count].Part) is var same && same.Key != look.Key)
                break;
            hasEffects |= AddInstance(other, same.Instance);
            distance += items[count].Distance;
        }
        bool isSkinned = view is SkinnedView && view.Mesh!.Rig != null;
        batches.Add(new DrawBatch(view.Mesh, items[0].Part, look.Material, view.Overrides, first, count, distance / count,
            isSkinned, look.HasHoles && !isSkinned, hasEffects, items[0].Simpler));
        return count;
    }

    bool AddInstance(ModelView view, Instance instance)
    {
        instance.Place(view.ToWorld);
        if (view is SkinnedView skinned && skinned.Mesh!.Rig is { } rig)
        {
            if (skinned.PictureNumber != picture.Number)
            {
                skinned.WriteJoints(picture.AddJoints(rig.JointCount * 3, out int start));
                (skinned.PictureNumber, skinned.JointStart) = (picture.Number, start);
            }
            instance.Row = skinned.JointStart;
        }
        picture.Add(instance);
        return instance.HasEffects;
    }

    void AddParticles(ParticleView particles, float distance, List<DrawBatch> batches)
    {
        int first = picture.Sprites.Length;
        var material = particles.Originals.Count > 0 ? particles.Originals[0] : Spark;
        particles.Draw(picture, (Colour32)material.Colour);
        batches.Add(new DrawBatch(null, 0, material, particles.Overrides, first, picture.Sprites.Length - first, distance, false, false, false, 0));
    }

    readonly ItemList highlighted = new();

    /// <summary>The models below highlighted objects once more, in the colours of their outlines.</summary>
    /// <param name="within">As for all else that is collected.</param>
    void AddHighlights(Camera camera, in Frustum frustum, int mask, Transform? within)
    {
        // the interface's own camera may be switched off
        picture.Outline = camera.Object.Get<HighlightView>() is { Enabled: true } view && Highlight.All.Count > 0 ? view : null;
        picture.Bloom = camera.Object.Get<Bloom>() is { IsOn: true } bloom ? bloom : null;
        if (picture.Outline == null)
            return;
        foreach (var highlight in Highlight.All)
        {
            if (highlight.Seen.A <= 0)
                continue;
            highlighted.Clear();
            foreach (var renderer in Renderers.All)
            {
                if (renderer is not ModelView { Mesh: not null } model || !model.Transform.IsBelow(highlight.Transform)
                    || !IsWanted(model, mask, within))
                    continue;
                model.FollowTransform();
                if (!frustum.Sees(model.Centre, model.Reach))
                    continue;
                var looks = model.Looks;
                for (int part = 0; part < looks.Length; part++)
                    highlighted.Add(looks[part].Key, new PictureItem(model, part, 0));
            }
            highlighted.Sort();
            int first = picture.InstanceCount;
            AddBatches(highlighted, picture.Highlights);
            picture.Tint(first, (Colour32)highlight.Seen);
        }
    }
}
