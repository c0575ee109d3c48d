namespace Client;

[LuaBound]
public enum ConsiderAxis : sbyte { None = -1, All = 0, X = 1, Y = 2, Z = 3 }
