namespace Tools;

/// <summary>The grounds of a scene; where they overlap, the first one counts.</summary>
sealed class Land(IReadOnlyList<Ground> grounds)
{
    public float HeightAt(float x, float z) =>
        (grounds.FirstOrDefault(ground => ground.Holds(new Vector2(x, z))) ?? grounds.FirstOrDefault())?.HeightAt(x, z) ?? 0;
}
