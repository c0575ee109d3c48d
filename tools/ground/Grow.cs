namespace Tools;

/// <summary>Some of the models that the line names, strewn about.</summary>
sealed class Grow : ScatterArea
{
    public int Count { get; set; } = 10;

    /// <summary>The smallest and the largest.</summary>
    public Vector2 Scale { get; set; } = new(0.9f, 1.3f);

    /// <summary>How far they stay away from where nothing grows, since some are wide.</summary>
    public float Margin { get; set; }

    /// <summary>Grows also where other things must not.</summary>
    public bool Free { get; set; }

    /// <summary>The least distance between two.</summary>
    public float Apart { get; set; } = 3;
}
