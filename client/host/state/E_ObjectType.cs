namespace Client;

[LuaBound]
public enum E_ObjectType : sbyte
{
    None = 0, NormalMonster = 1, Boss = 2, Npc = 3, WorldBoss = 4, Player = 5, Robot = 6, Ghost = 7, RambleNPC = 10,
}
