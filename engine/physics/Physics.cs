using Engine.Lua;

namespace Engine;

/// <summary>Rays and volumes over all enabled colliders, triggers included. They see every transform as it stands.</summary>
[LuaBound]
public static class Physics
{
    static readonly List<Collider> Found = [];

    /// <summary>The nearest collider on some layers that the ray enters.</summary>
    /// <param name="along">Need not have length 1.</param>
    public static bool Ray(Vector3 from, Vector3 along, float length, int mask, out Hit hit)
    {
        hit = default;
        return along != Vector3.Zero && Shapes.Strike(from, Vector3.Normalize(along), length, mask, out hit);
    }

    /// <summary>All colliders that reach into a sphere, the older ones first.</summary>
    public static Collider[] Overlap(Vector3 centre, float radius, int mask = -1)
    {
        Shapes.Find(Bounds.Around(centre, new Vector3(radius * 2)), mask, Found);
        ReadOnlySpan<Vector3> hull = [centre];
        for (int i = Found.Count - 1; i >= 0; i--)
        {
            if (!Found[i].Meets(hull, radius))
                Found.RemoveAt(i);
        }
        Found.Sort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        Collider[] all = [.. Found];
        Found.Clear();
        return all;
    }

    /// <summary>One step: tells the colliders whom they have met and left.</summary>
    internal static void Step() => Contacts.Step();

    internal static void Reset()
    {
        Shapes.Reset();
        Contacts.Reset();
        Found.Clear();
    }
}

/// <summary>Where a ray met a collider.</summary>
public readonly record struct Hit(Vector3 Point, float Distance, Collider Collider)
{
    public SceneObject Object => Collider.Object;
}
