namespace Tools;

/// <summary>Builds the body in its robe, standing at rest with hanging arms, about 1.55 m high and 3.5 heads tall.</summary>
static class CharacterBody
{
    public static readonly Vector3 HeadCentre = new(0, 1.27f, 0.01f);
    public static readonly Vector3 HeadRadii = new(0.22f, 0.225f, 0.21f);

    const float RobeTop = 1.05f, RobeHem = 0.17f;

    /// <summary>Height, half width and half depth of the robe from the neck to the hem.</summary>
    static readonly (float Y, float X, float Z)[] RobeRings =
    [
        (RobeTop, 0.055f, 0.055f), (1.01f, 0.135f, 0.095f), (0.90f, 0.15f, 0.115f),
        (0.72f, 0.122f, 0.105f), (0.645f, 0.128f, 0.112f), (0.56f, 0.155f, 0.145f),
        (0.42f, 0.19f, 0.18f), (0.29f, 0.215f, 0.205f), (RobeHem, 0.235f, 0.225f),
    ];

    public static MeshBuilder Build(Character look)
    {
        var mesh = new MeshBuilder { Transform = Matrix4x4.CreateScale(look.Girth, 1, look.Girth) };
        AddRobe(mesh);
        foreach (int side in new[] { 1, -1 })
        {
            AddArm(mesh, side);
            AddLeg(mesh, side);
        }
        mesh.Transform = Matrix4x4.Identity;
        AddHead(mesh);
        CharacterHair.Add(mesh, look);
        CharacterGear.Add(mesh, look);
        return mesh;
    }

    public static Influence Rigid(Joint joint) => new(new Vector4((int)joint, 0, 0, 0), Vector4.UnitX);

    /// <summary>Two joints share a vertex; <paramref name="second"/> is the part of the second one.</summary>
    static Influence Shared(Joint a, Joint b, float second)
    {
        second = Math.Clamp(second, 0, 1);
        return new Influence(new Vector4((int)a, (int)b, 0, 0), new Vector4(1 - second, second, 0, 0));
    }

    static void AddHead(MeshBuilder mesh)
    {
        mesh.Influences = _ => Rigid(Joint.Head);
        mesh.Ball(HeadCentre, HeadRadii, 12, 7, CharacterPainter.Head, Cheeks);
        foreach (int side in new[] { 1, -1 })
        {
            var ear = HeadCentre + new Vector3(side * 0.232f, -0.02f, 0);
            mesh.Ball(ear, new Vector3(0.025f, 0.05f, 0.04f), 5, 2, CharacterPainter.Skin);
        }

        // wide at the cheeks, narrow at the chin
        static float Cheeks(float u, float v)
        {
            float middle = MathF.Sin(v * MathF.PI);
            return 1 + 0.05f * middle * middle - 0.05f * Noise.Ease((v - 0.7f) * 3);
        }
    }

    static void AddRobe(MeshBuilder mesh)
    {
        mesh.Influences = RobeInfluence;
        mesh.Patch(12, RobeRings.Length - 1, (u, v) =>
        {
            var ring = RingAt(v);
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return new Vector3(-sin * ring.X, ring.Y, -cos * ring.Z);
        }, (u, v) => CharacterPainter.Robe.At(u, (RobeTop - RingAt(v).Y) / (RobeTop - RobeHem)));

        // closes the skirt below, seen when a leg kicks up or the unit sits
        var hem = RobeRings[^1];
        mesh.Patch(12, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float narrow = 1 - 0.9f * v;
            return new Vector3(-sin * hem.X * narrow, hem.Y + 0.12f * v, -cos * hem.Z * narrow);
        }, CharacterPainter.Cloth.At);
    }

    static Vector3 RingAt(float v)
    {
        float place = Math.Clamp(v, 0, 1) * (RobeRings.Length - 1);
        int index = Math.Min((int)place, RobeRings.Length - 2);
        var (above, below) = (RobeRings[index], RobeRings[index + 1]);
        return Vector3.Lerp(new(above.X, above.Y, above.Z), new(below.X, below.Y, below.Z), place - index);
    }

    /// <summary>The skirt has two joints of its own; following the legs directly would tear it apart between them.</summary>
    static Influence RobeInfluence(Vector3 place)
    {
        if (place.Y > 0.86f)
            return Rigid(Joint.Chest);
        if (place.Y > 0.70f)
            return Shared(Joint.Spine, Joint.Chest, (place.Y - 0.70f) / 0.2f);
        if (place.Y > 0.60f)
            return Rigid(Joint.Hips);

        float follow = Noise.Ease((0.62f - place.Y) / 0.1f), front = Noise.Ease(0.5f + place.Z / 0.3f);
        return new Influence(
            new Vector4((int)Joint.Hips, (int)Joint.SkirtFront, (int)Joint.SkirtBack, 0),
            new Vector4(1 - follow, follow * front, follow * (1 - front), 0));
    }

    static void AddArm(MeshBuilder mesh, int side)
    {
        var (arm, forearm, hand) = side > 0
            ? (Joint.ArmLeft, Joint.ForearmLeft, Joint.HandLeft)
            : (Joint.ArmRight, Joint.ForearmRight, Joint.HandRight);
        Vector3 shoulder = Skeleton.PlaceOf(arm), elbow = Skeleton.PlaceOf(forearm), wrist = Skeleton.PlaceOf(hand);

        // below the elbow the wide sleeve belongs to the forearm
        mesh.Influences = place => Shared(arm, forearm, (elbow.Y + 0.05f - place.Y) / 0.1f);
        Vector3[] path =
        [
            shoulder + new Vector3(-side * 0.03f, 0.04f, 0), shoulder + new Vector3(side * 0.01f, -0.05f, 0), elbow,
            wrist + new Vector3(0, 0.08f, 0), wrist, wrist + new Vector3(0, 0.02f, 0), // the last step folds back inside
        ];
        mesh.Tube(path, [0.045f, 0.07f, 0.068f, 0.08f, 0.09f, 0.05f], 7, CharacterPainter.Sleeve);

        mesh.Influences = _ => Rigid(hand);
        mesh.Ball(wrist - new Vector3(0, 0.045f, 0), new Vector3(0.052f, 0.065f, 0.056f), 5, 3, CharacterPainter.Skin);
    }

    static void AddLeg(MeshBuilder mesh, int side)
    {
        var (thigh, shin, foot) = side > 0
            ? (Joint.ThighLeft, Joint.ShinLeft, Joint.FootLeft)
            : (Joint.ThighRight, Joint.ShinRight, Joint.FootRight);
        Vector3 hip = Skeleton.PlaceOf(thigh), knee = Skeleton.PlaceOf(shin), ankle = Skeleton.PlaceOf(foot);

        mesh.Influences = place => Shared(thigh, shin, (knee.Y + 0.04f - place.Y) / 0.08f);
        mesh.Tube([hip, knee, ankle + new Vector3(0, 0.03f, 0)], [0.075f, 0.06f], 6, CharacterPainter.Leg);
        mesh.Influences = _ => Rigid(foot);
        mesh.Ball(ankle + new Vector3(0, -0.02f, 0.035f), new Vector3(0.06f, 0.055f, 0.1f), 6, 3, CharacterPainter.Dark);
    }
}
