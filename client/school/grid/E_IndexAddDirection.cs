namespace Client;

/// <summary>A direction on the grid: where the cell numbers grow, or where the pointer went.</summary>
[LuaBound]
public enum E_IndexAddDirection : sbyte { None, Left, Right, Up, Down }
