namespace Engine;

/// <summary>The cells of the index that a shape lies in. One that would fill too many lies in none and is always looked at.</summary>
readonly record struct CellRange(int X0, int Z0, int X1, int Z1, bool IsWide, bool IsPlaced);
