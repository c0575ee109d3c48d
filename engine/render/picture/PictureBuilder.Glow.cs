namespace Engine;

sealed partial class PictureBuilder
{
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
