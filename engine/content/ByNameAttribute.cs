namespace Engine;

/// <summary>Lets content, scripts and delayed calls reach a method by its name. Without the mark it behaves as if it were missing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ByNameAttribute : Attribute;
