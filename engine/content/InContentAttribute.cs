namespace Engine;

/// <summary>Lets content name a component, task, clip or data class by its class name. Without the mark it behaves as if it were missing.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class InContentAttribute : Attribute
{
    /// <summary>The name in content; without it, the name of the class.</summary>
    public string? Name { get; init; }
}
