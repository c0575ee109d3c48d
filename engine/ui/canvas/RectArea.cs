namespace Engine.UI;

/// <summary>The rectangle of something on a <see cref="Canvas"/>. The object's place is that of its pivot; y goes up.</summary>
[InContent]
public sealed class RectArea : Component
{
    public Vector2 Size = new(100);

    /// <summary>(0, 0) is the bottom left corner, (1, 1) the top right one.</summary>
    public Vector2 Pivot = new(0.5f);

    public bool Contains(Vector2 place)
    {
        var inside = Vector3.Transform(new Vector3(place, 0), ToUnit);
        return inside.X is >= 0 and <= 1 && inside.Y is >= 0 and <= 1;
    }

    /// <summary>From the world to 0..1 from the bottom left to the top right corner.</summary>
    internal Matrix4x4 ToUnit
    {
        get
        {
            var corner = new Vector3(-Pivot * Size, 0);
            var toWorld = Matrix4x4.CreateScale(Size.X, Size.Y, 1) * Matrix4x4.CreateTranslation(corner) * Transform.ToWorldMatrix;
            return Matrix4x4.Invert(toWorld, out var toUnit) ? toUnit : default;
        }
    }
}
