using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Destroyed means missing: the two tests for kept references.</summary>
public static class Living
{
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? thing) => thing is { IsDestroyed: false };

    /// <summary>Nothing for a destroyed object, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : EngineObject => thing is { IsDestroyed: false } ? thing : null;
}
