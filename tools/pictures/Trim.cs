namespace Tools;

/// <summary>The rows of the <see cref="TrimSheet"/> that descriptions can name.</summary>
enum Trim { Plain, Tiles, Plaster, Stone, Wood, Beam }
