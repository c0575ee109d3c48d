/*
 * Numbers the states of a unit's animator; GameUtil turns them into state paths and short names
 * into them.
 */
namespace Client;

public enum E_AnimStateType : sbyte
{
    Null = -1, Idle_b = 0, Idle_c = 1, Idle_a = 2, Idle_d = 3, Walk = 4, Run = 5, Dead = 6, Hit = 7, DaZuo = 8, TiaoWu = 9,
    HeJiu_01 = 10, HeJiu_02 = 11, Attack_01 = 21, Attack_02 = 22, Attack_03 = 23, Skill_01 = 31, Skill_02 = 32, Skill_03 = 33,
    Spec = 40,
}
