/*
 * Translates between the names of clips and the states of animators, and sets animator parameters.
 * A short name is looked up to give an E_AnimStateType, and that type gives the full path of the
 * state, so "run" becomes Run and then "MotionMachine.run". Both tables are fixed once built.
 * PlayAnim goes another way: it hashes a parameter's name through a cache that grows with use,
 * then sets the parameter in the manner its first letter asks for.
 */
using System.Collections.Frozen;

namespace Client;

// The vocabulary of the units' animators. Skill data names a clip by its short name, animators know states by their path.
static partial class GameUtil
{
    /// <summary>
    /// Each path is the machine, a dot and the state. Null and Spec have no entry. A type that
    /// becomes a value in ShortNames needs one here too, or GetAnimStateNameByShortName throws.
    /// </summary>
    static readonly FrozenDictionary<E_AnimStateType, string> m_animStateName = new Dictionary<E_AnimStateType, string>
    {
        [E_AnimStateType.Idle_a] = "IdleMachine.idle_a",
        [E_AnimStateType.Idle_b] = "IdleMachine.idle_b",
        [E_AnimStateType.Idle_c] = "IdleMachine.idle_c",
        [E_AnimStateType.Idle_d] = "IdleMachine.idle_d",
        [E_AnimStateType.Run] = "MotionMachine.run",
        [E_AnimStateType.Walk] = "MotionMachine.walk",
        [E_AnimStateType.DaZuo] = "Base Layer.daZuo",
        [E_AnimStateType.Hit] = "HitMachine.hit_a",
        [E_AnimStateType.TiaoWu] = "Base Layer.tiaoWu",
        [E_AnimStateType.Dead] = "Base Layer.dead",
        [E_AnimStateType.HeJiu_01] = "Base Layer.hejiu_01",
        [E_AnimStateType.HeJiu_02] = "Base Layer.Hejiu_02",
        [E_AnimStateType.Attack_01] = "ComboMachine.attack_01",
        [E_AnimStateType.Attack_02] = "ComboMachine.attack_02",
        [E_AnimStateType.Attack_03] = "ComboMachine.attack_03",
        [E_AnimStateType.Skill_01] = "ComboMachine.skill_01",
        [E_AnimStateType.Skill_02] = "ComboMachine.skill_02",
        [E_AnimStateType.Skill_03] = "ComboMachine.skill_03",
    }.ToFrozenDictionary();

    // The third attack and the third skill have no short name.
    static readonly FrozenDictionary<string, E_AnimStateType> ShortNames = new Dictionary<string, E_AnimStateType>
    {
        ["idle_a"] = E_AnimStateType.Idle_a,
        ["idle_b"] = E_AnimStateType.Idle_b,
        ["idle_c"] = E_AnimStateType.Idle_c,
        ["idle_d"] = E_AnimStateType.Idle_d,
        ["run"] = E_AnimStateType.Run,
        ["walk"] = E_AnimStateType.Walk,
        ["hit"] = E_AnimStateType.Hit,
        ["dazuo"] = E_AnimStateType.DaZuo,
        ["tiaowu"] = E_AnimStateType.TiaoWu,
        ["dead"] = E_AnimStateType.Dead,
        ["hejiu_01"] = E_AnimStateType.HeJiu_01,
        ["hejiu_02"] = E_AnimStateType.HeJiu_02,
        ["attack_01"] = E_AnimStateType.Attack_01,
        ["attack_02"] = E_AnimStateType.Attack_02,
        ["skill_01"] = E_AnimStateType.Skill_01,
        ["skill_02"] = E_AnimStateType.Skill_02,
    }.ToFrozenDictionary();

    /// <summary>
    /// Filled by GetAnimParamHash, one entry for each parameter name asked for.
    /// </summary>
    static readonly Dictionary<string, int> m_animParamHashs = [];

    /// <summary>
    /// Throws KeyNotFoundException for a type without a path, such as Null or Spec.
    /// </summary>
    public static string GetAnimStateName(E_AnimStateType type) => m_animStateName[type];

    /// <summary>An unknown name means standing idle.</summary>
    public static string GetAnimStateNameByShortName(string? name) =>
        m_animStateName[ShortNames.GetValueOrDefault(name ?? "", E_AnimStateType.Idle_b)];

    /// <summary>What the animator's "iAction" takes to play the clip; dying and drinking cannot be asked for that way.</summary>
    public static E_AnimStateType GetAnimTypeByShortName(string? name) => ShortNames.GetValueOrDefault(name ?? "", E_AnimStateType.Null) switch
    {
        E_AnimStateType.Dead or E_AnimStateType.HeJiu_01 or E_AnimStateType.HeJiu_02 => E_AnimStateType.Null,
        var type => type,
    };

    /// <summary>
    /// Hashes a name at its first use only; later calls find the number in the cache.
    /// </summary>
    public static int GetAnimParamHash(string name)
    {
        if (!m_animParamHashs.TryGetValue(name, out int hash))
            m_animParamHashs.Add(name, hash = Animator.Hash(name));
        return hash;
    }

    /// <summary>Sets a parameter. The first letter of its name tells its kind: a bool, an int, a trigger that resets itself, a float.</summary>
    public static void PlayAnim(Animator? animator, string name, object? value = null)
    {
        // An empty name has to end here, since name[0] below would throw on it.
        if (!animator.IsAlive() || name == "")
            return;
        int parameter = GetAnimParamHash(name);
        // The letter is case-sensitive, and a name that starts with any other one sets nothing.
        switch (name[0])
        {
            case 'b':
                // Without a value the bool is switched on; switching it off takes an explicit
                // false.
                animator.Set(parameter, value == null || Convert.ToBoolean(value));
                break;
            case 'i':
                // No value counts as 0. An enum is converted to its number, so "iAction" with Run
                // sets 5.
                animator.Set(parameter, Convert.ToInt32(value));
                break;
            case 'r':
                animator.Fire(parameter);
                break;
            case 'f':
                animator.Set(parameter, Convert.ToSingle(value));
                break;
        }
    }

    public static bool IsHasAnimClip(SceneObject? thing, string clip) => IsHasAnimClip(thing.OrNull()?.Get<Animator>(), clip);

    /// <summary>
    /// A missing animator, controller or list of clips makes the chain null, and comparing that
    /// with true gives false.
    /// </summary>
    public static bool IsHasAnimClip(Animator? animator, string clip) =>
        animator.OrNull()?.Controller.OrNull()?.ClipNames?.Contains(clip) == true;
}

/// <summary>
/// PlayAnim hands these numbers to the animator as they stand, so a changed number asks for another
/// state. Null is negative, which keeps it apart from Idle_b at 0.
/// </summary>
public enum E_AnimStateType : sbyte
{
    Null = -1, Idle_b = 0, Idle_c = 1, Idle_a = 2, Idle_d = 3, Walk = 4, Run = 5, Dead = 6, Hit = 7, DaZuo = 8, TiaoWu = 9,
    HeJiu_01 = 10, HeJiu_02 = 11, Attack_01 = 21, Attack_02 = 22, Attack_03 = 23, Skill_01 = 31, Skill_02 = 32, Skill_03 = 33,
    Spec = 40,
}
