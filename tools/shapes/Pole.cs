namespace Tools;

/// <summary>Something round that stands upright, or runs along a path: pots, posts, pipes.</summary>
sealed class Pole : SolidPart
{
    public float Height { get; set; } = 1;

    /// <summary>Spread evenly from the foot to the top.</summary>
    public List<float> Radii { get; set; } = [0.1f];

    /// <summary>Instead of the height: the points it runs through.</summary>
    public List<Vector3> Path { get; set; } = [];

    public int Sides { get; set; } = 6;

    protected override float BuildSolid(MeshBuilder mesh)
    {
        int points = Math.Max(2, Radii.Count);
        Vector3[] path = Path.Count > 1
            ? [.. Path.Select(point => point * new Vector3(-1, 1, 1))]
            : [.. Enumerable.Range(0, points).Select(i => new Vector3(0, Height * i / (points - 1), 0))];
        mesh.Tube(path, [.. Radii], Sides, Region);
        return path.Max(point => point.Y);
    }
}
