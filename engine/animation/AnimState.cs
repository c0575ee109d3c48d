namespace Engine;

/// <summary>A clip that an animator can be playing, and the ways out of it, the more urgent first.</summary>
sealed class AnimState(string path)
{
    /// <summary>Machine and name: "ComboMachine.attack_01".</summary>
    public string Path { get; } = path;

    public string Machine => Path[..Path.IndexOf('.')];
    public string Clip { get; init; } = "";
    public string Tag { get; init; } = "";
    public float Speed { get; init; } = 1;
    public bool Loops { get; init; } = true;
    public List<AnimChange> Changes { get; } = [];
}
