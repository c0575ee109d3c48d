namespace Engine;

/// <summary>The movements of a figure of flat parts, as a ".data" file describes them.</summary>
[InContent]
public sealed class FlatFigure : DataAsset
{
    public List<FlatMovement> Movements = [];

    public FlatMovement? Find(string name) => Movements.Find(movement => movement.Name == name);
}

public sealed class FlatMovement
{
    [InContent(Name = "called")] public string Name = "";
    public float Seconds = 1;

    /// <summary>How often it runs unless somebody says otherwise; 0 for ever.</summary>
    public int Times;

    /// <summary>In any order.</summary>
    public List<FlatKey> Keys = [];
}

/// <summary>Where a part is at a time. Between two keys it goes smoothly; a part without keys stays.</summary>
public sealed class FlatKey
{
    public string Part = "";
    public float Time, Turn;
    public Vector2 Place;
    public Vector2 Size = Vector2.One;
}
