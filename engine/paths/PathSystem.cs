namespace Engine;

/// <summary>Holds the ground of a scene on which units find their way.</summary>
[InContent]
public sealed class PathSystem : Component
{
    static PathSystem? active;

    public static PathSystem? Active { get => active.OrNull(); set => active = value; }

    /// <summary>Whether there is ground to walk on.</summary>
    public bool HasGraph { get; private set; }

    /// <summary>Takes the place of what was there before.</summary>
    public void Load(byte[] data) => HasGraph = data.Length > 0;

    internal static void Reset() => active = null;

    protected override void OnEnabled() => active = this;
}
