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
