using System.Diagnostics.CodeAnalysis;

namespace Engine.Lua;

abstract class Layout<T> : Layout
{
    public abstract void Push(nint L, T value);

    /// <summary>Pushes what makes the Lua wrapper of a host member build the table, and returns the number of values.</summary>
    public abstract int Return(nint L, T value);

    public abstract bool TryRead(nint L, int index, [MaybeNullWhen(false)] out T value);

    public override void PushBoxed(nint L, object value) => Push(L, (T)value);

    public override object? ReadBoxed(nint L, int index) => TryRead(L, index, out var value) ? value : null;
}
