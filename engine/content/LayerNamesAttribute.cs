namespace Engine;

/// <summary>Marks a mask of layers, which content writes as their names: <c>mask=Ground,BuildUnit</c>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LayerNamesAttribute : Attribute;
