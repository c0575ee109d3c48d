namespace Client;

/// <summary>The point of a cell that a conversion means. Only the first and the third have rules of their own.</summary>
[LuaBound]
public enum ModelPointAnchor : sbyte { Center, Right, RightTop, Top, LeftTop, Left, LeftDown, Down, RightDown }
