namespace Tools;

static class CharacterHair
{
    static readonly Region Strands = CharacterPainter.HairStrands;

    public static void Add(MeshBuilder mesh, Character look)
    {
        mesh.Influences = _ => CharacterBody.Rigid(Joint.Head);
        AddCap(mesh);
        if (look.Hair == Hair.None)
            return;

        if (look.Hair == Hair.Long)
        {
            AddLocks(mesh);
            AddLongHair(mesh);
        }
        else if (look.Headwear != Headwear.ScholarHat)
            AddTopKnot(mesh);
        if (look.Hair == Hair.White)
            AddBeard(mesh);
    }

    /// <summary>Covers the skull down to a hairline: high over the forehead, round the ears, low at the neck.</summary>
    static void AddCap(MeshBuilder mesh)
    {
        Vector3 Surface(float u, float v)
        {
            float fromFront = MathF.Abs(u - 0.5f) * 2;
            float fringe = 0.375f + 0.035f * MathF.Cos(fromFront * 26);
            float aboveEars = float.Lerp(fringe, 0.5f, Noise.Ease((fromFront - 0.24f) * 6));
            float hairline = float.Lerp(aboveEars, 0.73f, Noise.Ease((fromFront - 0.55f) * 7));
            var (sinU, cosU) = MathF.SinCos(u * MathF.Tau);
            var (sinV, cosV) = MathF.SinCos(v * hairline * MathF.PI);
            var direction = new Vector3(-sinU * sinV, cosV, -cosU * sinV);
            return CharacterBody.HeadCentre + direction * CharacterBody.HeadRadii * (1.15f + 0.01f * v);
        }
        mesh.Patch(14, 5, Surface, Strands.At);
    }

    static void AddLocks(MeshBuilder mesh)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var root = CharacterBody.HeadCentre + new Vector3(side * 0.215f, 0.06f, 0.1f);
            var middle = root + new Vector3(side * 0.012f, -0.18f, 0.02f);
            var tip = root + new Vector3(-side * 0.01f, -0.3f, 0.03f);
            mesh.Tube([root, middle, tip], [0.035f, 0.03f, 0.004f], 4, Strands);
        }
    }

    static void AddTopKnot(MeshBuilder mesh)
    {
        var top = CharacterBody.HeadCentre + new Vector3(0, 0.3f, -0.04f);
        mesh.Ball(top, new Vector3(0.085f, 0.08f, 0.085f), 7, 3, Strands);
        mesh.Tube([top + new Vector3(0, -0.035f, 0), top + new Vector3(0, -0.075f, 0)], [0.068f], 8, CharacterPainter.Gold);
        mesh.Tube([top + new Vector3(-0.15f, -0.02f, 0), top + new Vector3(0.15f, 0, 0)], [0.01f], 4, CharacterPainter.Gold);
    }

    /// <summary>Falls over the back on a joint of its own, so that it can swing.</summary>
    static void AddLongHair(MeshBuilder mesh)
    {
        foreach (int side in new[] { -1, 1 })
            mesh.Ball(CharacterBody.HeadCentre + new Vector3(side * 0.14f, 0.23f, -0.06f), new Vector3(0.085f), 6, 3, Strands);

        float jointHeight = Skeleton.PlaceOf(Joint.Hair).Y;
        mesh.Influences = place => CharacterBody.Rigid(place.Y < jointHeight - 0.1f ? Joint.Hair : Joint.Head);
        mesh.Patch(8, 3, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float width = 0.19f * (1 - 0.55f * v * v), depth = 0.075f * (1 - 0.5f * v);
            return new Vector3(-sin * width, 1.33f - 0.62f * v, -0.135f - 0.05f * v - cos * depth);
        }, Strands.At);
    }

    static void AddBeard(MeshBuilder mesh)
    {
        var chin = CharacterBody.HeadCentre + new Vector3(0, -0.15f, 0.16f);
        Vector3[] path = [chin, chin + new Vector3(0, -0.1f, 0.04f), chin + new Vector3(0, -0.3f, 0.03f)];
        mesh.Tube(path, [0.085f, 0.06f, 0.005f], 7, Strands);
    }
}
