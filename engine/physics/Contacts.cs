namespace Engine;

/// <summary>
/// The pairs of colliders that reach into each other, at least one of them a trigger. Only what has moved is tested again;
/// both sides hear of it in every step.
/// </summary>
static class Contacts
{
    readonly record struct Pair(Collider A, Collider B, bool IsOld = false, bool IsOver = false)
    {
        /// <summary>Grows when one of the two is switched off and on again.</summary>
        public long Enablings { get; } = A.Enabling + B.Enabling;

        public (int, int) Key => A.InstanceId < B.InstanceId ? (A.InstanceId, B.InstanceId) : (B.InstanceId, A.InstanceId);
    }

    static readonly List<Pair> Pairs = [];
    static readonly HashSet<(int, int)> Known = [];
    static readonly List<Collider> Moved = [], Near = [];

    public static void NoteMoved(Collider collider)
    {
        if (collider.HasMoved)
            return;
        collider.HasMoved = true;
        Moved.Add(collider);
    }

    public static void Step()
    {
        Shapes.Refresh();
        for (int i = 0; i < Pairs.Count; i++)
        {
            var (a, b, _, _) = Pairs[i];
            if (!a.IsOn || !b.IsOn || (a.HasMoved || b.HasMoved) && !a.Meets(b))
                Pairs[i] = Pairs[i] with { IsOver = true };
            else if (a.Enabling + b.Enabling != Pairs[i].Enablings)
                Pairs[i] = new Pair(a, b); // they meet anew
        }
        foreach (var collider in Moved)
            FindPartners(collider);
        // what listeners move from here on counts for the next step
        foreach (var collider in Moved)
            collider.HasMoved = false;
        Moved.Clear();
        TellAll();
    }

    public static void Reset()
    {
        Pairs.Clear();
        Known.Clear();
        Moved.Clear();
        Near.Clear();
    }

    static void FindPartners(Collider collider)
    {
        if (!collider.IsOn)
            return;
        Shapes.Find(collider.WorldBounds, -1, Near);
        foreach (var other in Near)
        {
            var pair = new Pair(collider, other);
            if (other != collider && (collider.IsTrigger || other.IsTrigger) && !Known.Contains(pair.Key)
                && OwnerOf(collider) != OwnerOf(other) && collider.Meets(other))
            {
                Known.Add(pair.Key);
                Pairs.Add(pair);
            }
        }
        Near.Clear();
    }

    static void TellAll()
    {
        int kept = 0;
        for (int i = 0; i < Pairs.Count; i++)
        {
            var pair = Pairs[i];
            Tell(pair, pair.A, pair.B);
            Tell(pair, pair.B, pair.A);
            if (pair.IsOver)
                Known.Remove(pair.Key);
            else
                Pairs[kept++] = pair with { IsOld = true };
        }
        Pairs.RemoveRange(kept, Pairs.Count - kept);
    }

    /// <summary>The components beside a collider hear it, and those of the body it belongs to.</summary>
    static void Tell(in Pair pair, Collider collider, Collider other)
    {
        Tell(pair, collider.Object, other);
        if (OwnerOf(collider) is var owner && owner != collider.Object)
            Tell(pair, owner, other);
    }

    static void Tell(in Pair pair, SceneObject listener, Collider other)
    {
        var components = listener.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not { IsOn: true, Kind.HearsContacts: true } component)
                continue;
            try
            {
                component.CallContact(other, hasEnded: pair.IsOver, isNew: !pair.IsOld);
            }
            catch (Exception error)
            {
                EngineLog.Failure("A component failed when something met its collider", error, component);
            }
        }
    }

    static SceneObject OwnerOf(Collider collider)
    {
        for (var at = collider.Transform; at != null; at = at.Parent)
        {
            if (at.Object.Get<Body>() != null)
                return at.Object;
        }
        return collider.Object;
    }
}

/// <summary>
/// The distance between the hulls of two sets of points. It looks for the point of their difference that lies nearest to the
/// origin, through simplexes of up to four points that close in on it.
/// </summary>
static class Hulls
{
    const int MostSteps = 32;

    /// <summary>0 when they reach into each other.</summary>
    public static float Distance(ReadOnlySpan<Vector3> a, ReadOnlySpan<Vector3> b)
    {
        if (a.Length == 0 || b.Length == 0)
            return float.MaxValue;
        Span<Vector3> simplex = stackalloc Vector3[4];
        int count = 0;
        var nearest = a[0] - b[0];
        for (int step = 0; step < MostSteps; step++)
        {
            float distance = nearest.LengthSquared();
            if (distance < 1e-12f)
                return 0;
            var next = Farthest(a, -nearest) - Farthest(b, nearest);
            // no point lies nearer to the origin than the one that is known
            if (distance - Vector3.Dot(nearest, next) <= 1e-6f * distance || simplex[..count].Contains(next))
                return MathF.Sqrt(distance);
            simplex[count++] = next;
            nearest = Nearest(simplex, ref count);
            if (count == 4)
                return 0;
        }
        return nearest.Length();
    }

    static Vector3 Farthest(ReadOnlySpan<Vector3> points, Vector3 direction)
    {
        var best = points[0];
        float most = Vector3.Dot(best, direction);
        foreach (var point in points[1..])
        {
            float reach = Vector3.Dot(point, direction);
            if (reach > most)
                (best, most) = (point, reach);
        }
        return best;
    }

    /// <summary>The point of the simplex nearest to the origin; only the corners it lies between are kept.</summary>
    static Vector3 Nearest(Span<Vector3> simplex, ref int count)
    {
        switch (count)
        {
            case 1:
                return simplex[0];
            case 2:
                return OnLine(simplex, ref count);
            case 3:
                return OnTriangle(simplex, ref count);
        }
        Span<Vector3> side = stackalloc Vector3[3], best = stackalloc Vector3[3];
        int bestCount = 0;
        var nearest = Vector3.Zero;
        for (int left = 0; left < 4; left++)
        {
            for (int i = 0, at = 0; i < 4; i++)
            {
                if (i != left)
                    side[at++] = simplex[i];
            }
            var normal = Vector3.Cross(side[1] - side[0], side[2] - side[0]);
            float origin = -Vector3.Dot(normal, side[0]), inside = Vector3.Dot(normal, simplex[left] - side[0]);
            if (origin * inside > 0)
                continue;
            int sideCount = 3;
            var found = OnTriangle(side, ref sideCount);
            if (bestCount > 0 && found.LengthSquared() >= nearest.LengthSquared())
                continue;
            (nearest, bestCount) = (found, sideCount);
            side.CopyTo(best);
        }
        if (bestCount == 0)
            return Vector3.Zero;
        best.CopyTo(simplex);
        count = bestCount;
        return nearest;
    }

    static Vector3 OnLine(Span<Vector3> ends, ref int count)
    {
        var way = ends[1] - ends[0];
        float part = -Vector3.Dot(ends[0], way) / way.LengthSquared();
        if (part > 0 && part < 1)
            return ends[0] + way * part;
        if (part >= 1)
            ends[0] = ends[1];
        count = 1;
        return ends[0];
    }

    static Vector3 OnTriangle(Span<Vector3> corners, ref int count)
    {
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        var normal = Vector3.Cross(b - a, c - a);
        float size = normal.LengthSquared();
        // above the face when the origin lies on the inner side of all three edges
        if (size > 0 && Vector3.Dot(Vector3.Cross(a, b), normal) >= 0 && Vector3.Dot(Vector3.Cross(b, c), normal) >= 0
            && Vector3.Dot(Vector3.Cross(c, a), normal) >= 0)
            return normal * (Vector3.Dot(a, normal) / size);
        Span<Vector3> edge = stackalloc Vector3[2];
        var nearest = new Vector3(float.PositiveInfinity);
        for (int i = 0; i < 3; i++)
        {
            (edge[0], edge[1]) = i switch { 0 => (a, b), 1 => (b, c), _ => (c, a) };
            int edgeCount = 2;
            var found = OnLine(edge, ref edgeCount);
            if (!(found.LengthSquared() < nearest.LengthSquared()))
                continue;
            (nearest, count) = (found, edgeCount);
            (corners[0], corners[1]) = (edge[0], edge[1]);
        }
        return nearest;
    }
}
