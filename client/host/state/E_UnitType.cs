namespace Client;

[LuaBound]
public enum E_UnitType : sbyte
{
    None = -1, Building = 0, Player = 1, Monster = 2, Npc = 3, Robot = 4, OutPlayer = 5, Doorman = 6, Ghost = 7,
}
