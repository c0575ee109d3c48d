using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All renderers that are enabled on active objects.</summary>
static class Renderers
{
    static readonly List<Renderer> List = [];

    public static ReadOnlySpan<Renderer> All => CollectionsMarshal.AsSpan(List);

    public static void Add(Renderer renderer)
    {
        renderer.Place = List.Count;
        List.Add(renderer);
    }

    /// <summary>The last one takes the free place, so that a crowd can leave quickly.</summary>
    public static void Remove(Renderer renderer)
    {
        var last = List[^1];
        List[renderer.Place] = last;
        last.Place = renderer.Place;
        List.RemoveAt(List.Count - 1);
    }

    public static void Reset() => List.Clear();
}
