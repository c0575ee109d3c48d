namespace Engine;

/// <summary>How something is put over what stands behind it.</summary>
public enum Blending
{
    /// <summary>Covers it.</summary>
    None,

    /// <summary>Lets it shine through as much as the alpha says.</summary>
    Mix,

    /// <summary>Adds its light to it.</summary>
    Add,
}
