namespace Tools;

/// <summary>A line of a scatter file: a rectangle of the ground, corners as x and z.</summary>
abstract class ScatterArea
{
    public Vector2 From { get; set; }
    public Vector2 To { get; set; }

    public bool Holds(Vector2 place, float margin) =>
        place.X > From.X - margin && place.X < To.X + margin && place.Y > From.Y - margin && place.Y < To.Y + margin;
}

/// <summary>Nothing grows here.</summary>
sealed class Keep : ScatterArea;
