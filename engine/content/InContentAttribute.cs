namespace Engine;

/// <summary>
/// Lets content name a component, task, clip or data class by its class name. Without the mark it behaves as if it were missing.
/// On a field or property it only gives another name to what content can set anyway.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field | AttributeTargets.Property, Inherited = false)]
public sealed class InContentAttribute : Attribute
{
    /// <summary>The name in content; without it, the name of the class.</summary>
    public string? Name { get; init; }
}

/// <summary>Lets content, scripts and delayed calls reach a method by its name. Without the mark it behaves as if it were missing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ByNameAttribute : Attribute;

/// <summary>Marks a mask of layers, which content writes as their names: <c>mask=Ground,BuildUnit</c>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LayerNamesAttribute : Attribute;
