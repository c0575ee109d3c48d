namespace Client;

[LuaBound]
public enum SCHOOLBATTLE_END_TYPE { SBET_NORMAL = 1, SBET_ESCAPE = 2 }
