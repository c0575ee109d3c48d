using static Tools.CharacterBody;
using static Tools.CharacterPainter;

namespace Tools;

/// <summary>Hats, horns, ears and weapons. Each hangs on one joint.</summary>
static class CharacterGear
{
    public static void Add(MeshBuilder mesh, Character look)
    {
        mesh.Influences = _ => Rigid(Joint.Head);
        switch (look.Headwear)
        {
            case Headwear.BambooHat: AddBambooHat(mesh); break;
            case Headwear.ScholarHat: AddScholarHat(mesh); break;
            case Headwear.Horns: AddHorns(mesh); break;
            case Headwear.FoxEars: AddFoxHead(mesh); AddFoxTail(mesh); break;
        }

        mesh.Influences = _ => Rigid(Joint.HandRight);
        var hand = (Skeleton.PlaceOf(Joint.HandRight) + Sheath.Grip) * new Vector3(look.Girth, 1, 1);
        switch (look.Weapon)
        {
            case Weapon.Sword: AddSword(mesh, hand); AddSheath(mesh); break;
            case Weapon.Staff: AddStaff(mesh, hand); break;
            case Weapon.Club: AddClub(mesh, hand); break;
        }
    }

    static void AddBambooHat(MeshBuilder mesh)
    {
        var top = HeadCentre + new Vector3(0, 0.36f, 0);
        var brim = HeadCentre + new Vector3(0, 0.14f, 0);
        var inside = HeadCentre + new Vector3(0, 0.30f, 0);
        mesh.Tube([top, brim, brim - new Vector3(0, 0.015f, 0), inside], [0.01f, 0.42f, 0.42f, 0.01f], 12, Straw);
    }

    static void AddScholarHat(MeshBuilder mesh)
    {
        var centre = HeadCentre + new Vector3(0, 0.24f, -0.02f);
        mesh.Box(centre, new Vector3(0.34f, 0.14f, 0.32f), Dark);
        mesh.Box(centre + new Vector3(0, 0.12f, -0.05f), new Vector3(0.28f, 0.14f, 0.2f), Dark, taper: 0.85f);
        mesh.Box(centre + new Vector3(0, 0.01f, 0.165f), new Vector3(0.06f, 0.07f, 0.02f), Gold);
    }

    static void AddHorns(MeshBuilder mesh)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var root = HeadCentre + new Vector3(side * 0.13f, 0.18f, 0.05f);
            var bend = root + new Vector3(side * 0.1f, 0.1f, 0.02f);
            var tip = root + new Vector3(side * 0.1f, 0.26f, 0.05f);
            mesh.Tube([root, bend, tip], [0.055f, 0.005f], 6, White);
        }
    }

    static void AddFoxHead(MeshBuilder mesh)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var root = HeadCentre + new Vector3(side * 0.13f, 0.18f, 0);
            mesh.Tube([root, root + new Vector3(side * 0.05f, 0.24f, 0)], [0.09f, 0.004f], 6, HairStrands);
            root.Z += 0.035f;
            mesh.Tube([root, root + new Vector3(side * 0.04f, 0.18f, 0)], [0.06f, 0.004f], 5, White);
        }
        mesh.Ball(HeadCentre + new Vector3(0, -0.075f, 0.2f), new Vector3(0.07f, 0.05f, 0.075f), 8, 4, White);
        mesh.Ball(HeadCentre + new Vector3(0, -0.05f, 0.27f), new Vector3(0.022f, 0.018f, 0.02f), 5, 3, Dark);
    }

    static void AddFoxTail(MeshBuilder mesh)
    {
        mesh.Influences = _ => Rigid(Joint.Hips);
        Vector3[] path =
        [
            new(0, 0.55f, -0.13f), new(0.04f, 0.5f, -0.34f), new(0.1f, 0.62f, -0.55f),
            new(0.12f, 0.86f, -0.62f), new(0.08f, 1.04f, -0.56f),
        ];
        mesh.Tube(path, [0.04f, 0.09f, 0.13f, 0.11f, 0.005f], 8, HairStrands);
    }

    static void AddSword(MeshBuilder mesh, Vector3 hand)
    {
        Vector3 At(float distance) => hand + Sheath.Blade * distance;

        mesh.Influences = _ => Rigid(Joint.Sword);
        mesh.Ball(At(-0.15f), new Vector3(0.022f), 5, 3, Accent);
        mesh.Tube([At(-0.13f), At(0.07f)], [0.016f], 5, Wood);
        mesh.Ball(At(0.08f), new Vector3(0.06f, 0.025f, 0.025f), 6, 3, Gold);
        mesh.Tube([At(0.09f), At(0.7f), At(0.85f)], [0.024f, 0.024f, 0.002f], 4, Metal);
    }

    static void AddSheath(MeshBuilder mesh)
    {
        Vector3 At(float distance) => Sheath.GripOnBack + Sheath.BladeOnBack * distance;

        mesh.Influences = _ => Rigid(Joint.Chest);
        mesh.Tube([At(0.11f), At(0.8f), At(0.9f)], [0.036f, 0.034f, 0.012f], 6, Accent);
        mesh.Tube([At(0.11f), At(0.15f)], [0.042f], 6, Gold);
    }

    static void AddStaff(MeshBuilder mesh, Vector3 hand)
    {
        var top = hand + new Vector3(0, 0.95f, 0.04f);
        mesh.Tube([top, hand - new Vector3(0, 0.5f, 0)], [0.02f], 6, Wood);
        mesh.Ball(top, new Vector3(0.055f), 7, 4, Gold);
    }

    static void AddClub(MeshBuilder mesh, Vector3 hand)
    {
        var forward = Vector3.Normalize(new Vector3(0, -0.2f, 1));
        var path = Enumerable.Range(0, 5).Select(i => hand + forward * (i * 0.2f - 0.12f));
        mesh.Tube([.. path], [0.028f, 0.035f, 0.09f, 0.11f, 0.02f], 7, Wood);
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.5f);
            var outward = new Vector3(sin, cos, 0);
            var root = hand + forward * (0.3f + 0.04f * i) + outward * 0.07f;
            mesh.Tube([root, root + outward * 0.08f], [0.025f, 0.001f], 4, Metal);
        }
    }
}
