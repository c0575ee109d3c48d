using System.Runtime.InteropServices;
using Engine.Lua;

namespace Engine;

// Queries begin at Physics; Shapes knows which colliders are near.

/// <summary>
/// Where the enabled colliders are: lists by cells of the ground, seen from above. Colliders that have moved are put into
/// their new cells when somebody asks, so every query sees the transforms as they stand.
/// </summary>
static class Shapes
{
    const float CellSize = 10;
    const int MostCells = 64;

    /// <summary>How many colliders a list takes before it grows: people crowd now here, now there.</summary>
    const int Crowd = 256;

    static readonly Dictionary<(int X, int Z), List<Collider>> Cells = [];
    static readonly Stack<List<Collider>> Spare = [];
    static readonly List<Collider> Wide = [], Marked = [];
    static int lastQuery, minX, minZ, maxX, maxZ;

    public static void Mark(Collider collider)
    {
        if (collider.IsMarked)
            return;
        collider.IsMarked = true;
        Marked.Add(collider);
    }

    public static void Remove(Collider collider)
    {
        var cells = collider.Cells;
        collider.Cells = default;
        if (cells.IsWide)
            Wide.Remove(collider);
        else if (cells.IsPlaced)
            Leave(cells, collider);
    }

    /// <summary>The nearest collider that a ray enters.</summary>
    public static bool Strike(Vector3 from, Vector3 direction, float length, int mask, out Hit hit)
    {
        Refresh();
        lastQuery++;
        var (best, found) = (length, default(Collider));
        Strike(Wide, from, direction, mask, ref best, ref found);
        var world = new Bounds(new Vector3(minX, -1e9f, minZ) * CellSize, new Vector3(maxX + 1, 1e9f, maxZ + 1) * CellSize);
        if (Cells.Count > 0 && world.Crosses(from, direction, out float enter, out float leave))
        {
            float at = MathF.Max(enter, 0);
            var (x, z) = CellOf(from + direction * at);
            // cell by cell: far out, where things are parked, a float is too coarse to lead from one into the next
            while (at <= best && at <= leave && at < float.MaxValue)
            {
                if (Cells.TryGetValue((x, z), out var colliders))
                    Strike(colliders, from, direction, mask, ref best, ref found);
                float nextX = Border(from.X, direction.X, x), nextZ = Border(from.Z, direction.Z, z);
                at = MathF.Min(nextX, nextZ);
                if (nextX < nextZ)
                    x += direction.X > 0 ? 1 : -1;
                else
                    z += direction.Z > 0 ? 1 : -1;
            }
        }
        hit = found == null ? default : new Hit(from + direction * best, best, found);
        return found != null;
    }

    /// <summary>Adds all colliders whose boxes meet this one.</summary>
    public static void Find(Bounds box, int mask, List<Collider> found)
    {
        Refresh();
        lastQuery++;
        Find(Wide, box, mask, found);
        var cells = CellsOf(box);
        if (cells.IsWide)
        {
            foreach (var list in Cells.Values)
                Find(list, box, mask, found);
            return;
        }
        for (int x = cells.X0; x <= cells.X1; x++)
        {
            for (int z = cells.Z0; z <= cells.Z1; z++)
            {
                if (Cells.TryGetValue((x, z), out var list))
                    Find(list, box, mask, found);
            }
        }
    }

    public static void Refresh()
    {
        for (int i = 0; i < Marked.Count; i++)
        {
            var collider = Marked[i];
            collider.IsMarked = false;
            if (!collider.IsOn)
                continue;
            var cells = CellsOf(collider.WorldBounds);
            if (cells != collider.Cells)
            {
                Remove(collider);
                Place(collider, cells);
            }
            Contacts.NoteMoved(collider);
        }
        Marked.Clear();
    }

    public static void Reset()
    {
        Cells.Clear();
        Spare.Clear();
        Wide.Clear();
        Marked.Clear();
        (minX, minZ, maxX, maxZ) = (0, 0, 0, 0);
    }

    static void Place(Collider collider, CellRange cells)
    {
        collider.Cells = cells;
        if (cells.IsWide)
        {
            Wide.Add(collider);
            return;
        }
        (minX, minZ) = (Math.Min(minX, cells.X0), Math.Min(minZ, cells.Z0));
        (maxX, maxZ) = (Math.Max(maxX, cells.X1), Math.Max(maxZ, cells.Z1));
        Enter(cells, collider);
    }

    static void Enter(CellRange cells, Collider collider)
    {
        for (int x = cells.X0; x <= cells.X1; x++)
        {
            for (int z = cells.Z0; z <= cells.Z1; z++)
            {
                ref var list = ref CollectionsMarshal.GetValueRefOrAddDefault(Cells, (x, z), out _);
                list ??= Spare.TryPop(out var spare) ? spare : new(Crowd);
                list.Add(collider);
            }
        }
    }

    /// <summary>Where nobody is left, there is no cell: people walk everywhere in the course of time.</summary>
    static void Leave(CellRange cells, Collider collider)
    {
        for (int x = cells.X0; x <= cells.X1; x++)
        {
            for (int z = cells.Z0; z <= cells.Z1; z++)
            {
                var list = Cells[(x, z)];
                list.Remove(collider);
                if (list.Count > 0)
                    continue;
                Cells.Remove((x, z));
                Spare.Push(list);
            }
        }
    }

    static void Strike(List<Collider> colliders, Vector3 from, Vector3 direction, int mask, ref float best, ref Collider? found)
    {
        foreach (var collider in colliders)
        {
            if (collider.SeenBy == lastQuery || (1 << collider.Object.Layer & mask) == 0)
                continue;
            collider.SeenBy = lastQuery;
            float distance = collider.Strike(from, direction);
            if (distance >= 0 && distance <= best)
                (best, found) = (distance, collider);
        }
    }

    static void Find(List<Collider> colliders, Bounds box, int mask, List<Collider> found)
    {
        foreach (var collider in colliders)
        {
            if (collider.SeenBy == lastQuery || (1 << collider.Object.Layer & mask) == 0 || !collider.WorldBounds.Meets(box))
                continue;
            collider.SeenBy = lastQuery;
            found.Add(collider);
        }
    }

    static (int X, int Z) CellOf(Vector3 point) => (Whole(point.X), Whole(point.Z));

    static CellRange CellsOf(Bounds box)
    {
        var ((x0, z0), (x1, z1)) = (CellOf(box.Min), CellOf(box.Max));
        bool isWide = (long)(x1 - x0 + 1) * (z1 - z0 + 1) > MostCells;
        return isWide ? new CellRange(0, 0, 0, 0, true, true) : new CellRange(x0, z0, x1, z1, false, true);
    }

    static int Whole(float place) => (int)MathF.Floor(Math.Clamp(place / CellSize, -1e8f, 1e8f));

    /// <summary>How far along the ray the next border of a cell lies.</summary>
    static float Border(float from, float way, int cell) =>
        MathF.Abs(way) < 1e-9f ? float.MaxValue : ((way > 0 ? cell + 1 : cell) * CellSize - from) / way;
}

/// <summary>The cells of the index that a shape lies in. One that would fill too many lies in none and is always looked at.</summary>
readonly record struct CellRange(int X0, int Z0, int X1, int Z1, bool IsWide, bool IsPlaced);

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
