namespace Engine;

/// <summary>What a pool makes copies of, and how many.</summary>
public sealed class PoolTemplate(string name, SceneObject template)
{
    internal readonly List<SceneObject> Parked = [], Spawned = [];

    public string Name { get; } = name;

    /// <summary>An asset, or a living object that may itself be in use: it is never handed out.</summary>
    public SceneObject Template { get; } = template;

    /// <summary>Copies made ahead, spread over so many frames.</summary>
    public int Preload { get; init; }

    public int PreloadFrames { get; init; }

    /// <summary>The most copies that are in use at one time; 0 for any number.</summary>
    public int Limit { get; init; }

    /// <summary>At the limit, the copy in use for longest is taken back and handed out again.</summary>
    public bool ReusesOldest { get; init; }

    /// <summary>Seconds after which unused copies are destroyed; 0 for never.</summary>
    public float CullDelay { get; init; }

    /// <summary>How many unused copies stay, and how many go at a time.</summary>
    public int Keep { get; init; }

    public int CulledAtOnce { get; init; } = 5;

    internal bool IsCulling { get; set; }
}
