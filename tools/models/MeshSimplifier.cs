namespace Tools;

/// <summary>
/// Leaves out triangles that nobody misses from afar. The corners stay as they are, so that only the indices differ and the
/// skeleton moves both alike. Edges go one by one, those first whose loss moves the surface least.
/// </summary>
static class MeshSimplifier
{
    /// <summary>Triangles of a loose piece, such as a blade or a staff, that stays whole: thin things would vanish first.</summary>
    const int SmallPiece = 16;

    const int MostPasses = 40;

    /// <summary>The squared distance to some planes, as a sum over them.</summary>
    struct Planes
    {
        double xx, xy, xz, xw, yy, yz, yw, zz, zw, ww;

        public void Add(Vector3 normal, float distance, float weight)
        {
            double x = normal.X, y = normal.Y, z = normal.Z, w = distance;
            (xx, xy, xz, xw) = (xx + weight * x * x, xy + weight * x * y, xz + weight * x * z, xw + weight * x * w);
            (yy, yz, yw) = (yy + weight * y * y, yz + weight * y * z, yw + weight * y * w);
            (zz, zw, ww) = (zz + weight * z * z, zw + weight * z * w, ww + weight * w * w);
        }

        public void Add(in Planes other)
        {
            (xx, xy, xz, xw, yy) = (xx + other.xx, xy + other.xy, xz + other.xz, xw + other.xw, yy + other.yy);
            (yz, yw, zz, zw, ww) = (yz + other.yz, yw + other.yw, zz + other.zz, zw + other.zw, ww + other.ww);
        }

        public readonly double At(Vector3 p) => xx * p.X * p.X + yy * p.Y * p.Y + zz * p.Z * p.Z + ww
            + 2 * (xy * p.X * p.Y + xz * p.X * p.Z + yz * p.Y * p.Z + xw * p.X + yw * p.Y + zw * p.Z);
    }

    public static int[] Simplify(ReadOnlySpan<Engine.Vertex> vertices, ReadOnlySpan<int> triangles, int wantedCount)
    {
        int[] indices = triangles.ToArray();
        int[] places = Weld(vertices, out var positions);
        var planes = Measure(indices, places, positions);
        bool[] stays = FindSmallPieces(indices, places, positions.Count);
        for (int pass = 0; pass < MostPasses && indices.Length > wantedCount; pass++)
        {
            int before = indices.Length;
            indices = Collapse(indices, places, positions, planes, stays, wantedCount);
            if (indices.Length == before)
                break;
        }
        return indices;
    }

    /// <summary>The number of each corner's place: corners with other colours or normals may share one.</summary>
    static int[] Weld(ReadOnlySpan<Engine.Vertex> vertices, out List<Vector3> positions)
    {
        var known = new Dictionary<Vector3, int>();
        positions = [];
        int[] places = new int[vertices.Length];
        for (int i = 0; i < places.Length; i++)
        {
            if (!known.TryGetValue(vertices[i].Position, out places[i]))
            {
                known[vertices[i].Position] = places[i] = positions.Count;
                positions.Add(vertices[i].Position);
            }
        }
        return places;
    }

    static bool[] FindSmallPieces(int[] indices, int[] places, int count)
    {
        int[] piece = [.. Enumerable.Range(0, count)], triangles = new int[count];
        for (int i = 0; i < indices.Length; i++)
            piece[Find(places[indices[i]])] = Find(places[indices[i / 3 * 3]]);
        for (int i = 0; i < indices.Length; i += 3)
            triangles[Find(places[indices[i]])]++;
        return [.. Enumerable.Range(0, count).Select(place => triangles[Find(place)] <= SmallPiece)];

        int Find(int place)
        {
            while (piece[place] != place)
                place = piece[place] = piece[piece[place]];
            return place;
        }
    }

    static Planes[] Measure(int[] indices, int[] places, List<Vector3> positions)
    {
        var planes = new Planes[positions.Count];
        var edges = new Dictionary<(int, int), int>();
        for (int i = 0; i < indices.Length; i += 3)
        {
            for (int k = 0; k < 3; k++)
            {
                var (a, b) = (places[indices[i + k]], places[indices[i + (k + 1) % 3]]);
                var edge = a < b ? (a, b) : (b, a);
                edges[edge] = edges.GetValueOrDefault(edge) + 1;
            }
        }
        for (int i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (positions[places[indices[i]]], positions[places[indices[i + 1]]], positions[places[indices[i + 2]]]);
            var across = Vector3.Cross(b - a, c - a);
            float area = across.Length();
            if (area == 0)
                continue;
            var normal = across / area;
            for (int k = 0; k < 3; k++)
            {
                int from = places[indices[i + k]], to = places[indices[i + (k + 1) % 3]];
                planes[from].Add(normal, -Vector3.Dot(normal, a), area);
                if (edges[from < to ? (from, to) : (to, from)] != 1)
                    continue;
                // a border may not shrink
                var along = positions[to] - positions[from];
                var side = Vector3.Normalize(Vector3.Cross(along, normal));
                float weight = along.LengthSquared() * 10;
                planes[from].Add(side, -Vector3.Dot(side, positions[from]), weight);
                planes[to].Add(side, -Vector3.Dot(side, positions[from]), weight);
            }
        }
        return planes;
    }

    static int[] Collapse(int[] indices, int[] places, List<Vector3> positions, Planes[] planes, bool[] stays, int wantedCount)
    {
        var around = new List<int>[positions.Count];
        var found = new Dictionary<(int From, int To), double>();
        for (int i = 0; i < indices.Length; i++)
        {
            (around[places[indices[i]]] ??= []).Add(i / 3 * 3);
            int from = places[indices[i]], to = places[indices[i / 3 * 3 + (i + 1) % 3]];
            foreach (var way in new[] { (from, to), (to, from) })
            {
                var sum = planes[way.Item1];
                sum.Add(planes[way.Item2]);
                found[way] = sum.At(positions[way.Item2]);
            }
        }
        var (moved, touched) = (new Dictionary<int, int>(), new bool[positions.Count]);
        int left = indices.Length, most = Math.Max(3, indices.Length / 6);
        foreach (var ((from, to), _) in found.OrderBy(edge => edge.Value))
        {
            if (left <= wantedCount || indices.Length - left > most)
                break;
            if (stays[from] || touched[from] || touched[to] || Follow(indices, places, around[from], from, to) is not { } corners
                || Flips(indices, places, positions, around[from], from, to))
                continue;
            foreach (var (corner, next) in corners)
                moved[corner] = next;
            foreach (int triangle in around[from])
            {
                bool vanishes = false;
                for (int k = 0; k < 3; k++)
                {
                    touched[places[indices[triangle + k]]] = true;
                    vanishes |= places[indices[triangle + k]] == to;
                }
                left -= vanishes ? 3 : 0;
            }
            planes[to].Add(planes[from]);
        }
        return Rebuild(indices, places, moved);
    }

    /// <summary>Where each corner at a place goes: along an edge of its own piece, or seams would tear.</summary>
    static Dictionary<int, int>? Follow(int[] indices, int[] places, List<int> triangles, int from, int to)
    {
        var next = new Dictionary<int, int>();
        foreach (int triangle in triangles)
        {
            int here = -1, there = -1;
            for (int k = 0; k < 3; k++)
            {
                int corner = indices[triangle + k];
                here = places[corner] == from ? corner : here;
                there = places[corner] == to ? corner : there;
            }
            if (there >= 0)
                next[here] = there;
        }
        foreach (int triangle in triangles)
        {
            for (int k = 0; k < 3; k++)
            {
                if (places[indices[triangle + k]] == from && !next.ContainsKey(indices[triangle + k]))
                    return null;
            }
        }
        return next;
    }

    static bool Flips(int[] indices, int[] places, List<Vector3> positions, List<int> triangles, int from, int to)
    {
        Span<Vector3> old = stackalloc Vector3[3], now = stackalloc Vector3[3];
        foreach (int triangle in triangles)
        {
            bool vanishes = false;
            for (int k = 0; k < 3; k++)
            {
                int place = places[indices[triangle + k]];
                vanishes |= place == to;
                (old[k], now[k]) = (positions[place], positions[place == from ? to : place]);
            }
            var before = Vector3.Cross(old[1] - old[0], old[2] - old[0]);
            var after = Vector3.Cross(now[1] - now[0], now[2] - now[0]);
            if (!vanishes && Vector3.Dot(before, after) < 0.25f * before.Length() * after.Length())
                return true;
        }
        return false;
    }

    static int[] Rebuild(int[] indices, int[] places, Dictionary<int, int> moved)
    {
        var kept = new List<int>(indices.Length);
        for (int i = 0; i < indices.Length; i += 3)
        {
            int a = Moved(indices[i]), b = Moved(indices[i + 1]), c = Moved(indices[i + 2]);
            if (places[a] != places[b] && places[b] != places[c] && places[c] != places[a])
                kept.AddRange([a, b, c]);
        }
        return [.. kept];

        int Moved(int corner) => moved.TryGetValue(corner, out int next) ? next : corner;
    }
}
