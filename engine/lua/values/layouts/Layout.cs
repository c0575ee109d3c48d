namespace Engine.Lua;

/// <summary>How a struct becomes a table and comes back.</summary>
abstract class Layout
{
    /// <summary>The layout whose tables this one takes.</summary>
    public virtual Layout Own => this;

    public abstract void PushBoxed(nint L, object value);

    /// <summary>Null when the value cannot stand for the struct.</summary>
    public abstract object? ReadBoxed(nint L, int index);
}
