namespace Tools;

/// <summary>A line of a scatter file: a rectangle of the ground, corners as x and z.</summary>
abstract class ScatterArea
{
    public Vector2 From { get; set; }
    public Vector2 To { get; set; }

    public bool Holds(Vector2 place) => place.X > From.X && place.X < To.X && place.Y > From.Y && place.Y < To.Y;
}
