namespace Engine;

/// <summary>A box along the axes of the world.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public static Bounds Around(Vector3 centre, Vector3 size) => new(centre - size / 2, centre + size / 2);

    public Bounds Union(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.Z >= Min.Z && point.X <= Max.X && point.Y <= Max.Y && point.Z <= Max.Z;

    public bool Meets(Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>One of the eight corners.</summary>
    public Vector3 Corner(int number) =>
        new((number & 1) == 0 ? Min.X : Max.X, (number & 2) == 0 ? Min.Y : Max.Y, (number & 4) == 0 ? Min.Z : Max.Z);

    /// <summary>Whether an endless line goes through, and how many times its way from the start it enters and leaves.</summary>
    public bool Crosses(Vector3 from, Vector3 way, out float enter, out float leave)
    {
        // a way that does not lead along an axis gets there after a very long time
        var ahead = new Vector3(NotZero(way.X), NotZero(way.Y), NotZero(way.Z));
        Vector3 a = (Min - from) / ahead, b = (Max - from) / ahead, near = Vector3.Min(a, b), far = Vector3.Max(a, b);
        enter = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
        leave = MathF.Min(far.X, MathF.Min(far.Y, far.Z));
        return enter <= leave;
    }

    static float NotZero(float value) => MathF.Abs(value) < 1e-12f ? 1e-12f : value;
}

/// <summary>A rectangle with its origin at the top left.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Bottom => Y + Height;
    public bool IsEmpty => Width <= 0 || Height <= 0;

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Bottom;

    public Rect Intersect(Rect other)
    {
        float x = MathF.Max(X, other.X), y = MathF.Max(Y, other.Y);
        return new Rect(x, y, MathF.Min(Right, other.Right) - x, MathF.Min(Bottom, other.Bottom) - y);
    }
}

/// <summary>A half line; the direction has length 1.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Along)
{
    public Vector3 At(float distance) => From + Along * distance;
}
