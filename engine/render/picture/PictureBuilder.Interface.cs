using Engine.UI;

namespace Engine;

sealed partial class PictureBuilder
{
    /// <summary>How far things in the interface may reach towards the viewer and away from him, in its units.</summary>
    const float Depth = 4000;

    static readonly Vector2 NoFog = new(1e9f, 2e9f);

    /// <summary>A scene object in the interface, seen from straight ahead without perspective.</summary>
    public ScenePicture Build(in ObjectDraw inside, Vector2 screen)
    {
        var (origin, scale) = (inside.State.Origin, inside.State.Scale);
        var view = Matrix4x4.CreateScale(2 * scale.X / screen.X, 2 * scale.Y / screen.Y, 0.5f / Depth)
            * Matrix4x4.CreateTranslation(2 * origin.X / screen.X - 1, 1 - 2 * origin.Y / screen.Y, 0.5f);
        picture.Reset();
        (picture.Target, picture.Clear, picture.Clip) = (null, ClearMode.Depth, inside.State.Clip);
        (picture.Width, picture.Height) = ((int)screen.X, (int)screen.Y);
        picture.Eye = new Vector3(0, 0, -Depth);
        picture.Light = Daylight.Current with { FogRange = NoFog };
        (picture.View, picture.SunView, picture.Ink) = (view * ScenePicture.FullDepth, null, 0);

        Collect(new Frustum(view), mask: -1, inside.Object.Transform);
        solids.Sort();
        AddBatches(solids, picture.Solids);
        clears.Sort();
        AddBatches(clears, picture.Clears);
        return picture;
    }
}
