namespace Practice;

/// <summary>
/// The disciples of one character. They live in the game, which tells what they begin to do; here stands what must outlast it.
/// What cannot be done is refused and changes nothing.
/// </summary>
sealed class Disciples
{
    const string Templates = "CoatardTemplate", Scenes = "SceneTemplate";
    const int HealingRoom = (int)E_SceneIDType.HuanYangDian; // nobody sees it, so the table need not know it
    const int RestSeconds = 30, SecondsPerGain = 10, Gain = 4, Effort = 3, Weakest = 11, Strongest = 60;

    public static readonly LineForm Form = LineForm.Of("disciple", () => new StoredRecord(Records.COATARD_INSTANCE)
        {
            ["m_coatard_boundary_level"] = 1,
            ["m_coatard_ai_type"] = (int)E_AIType.Ramble,
            ["m_coatard_mapid"] = GameConst.MainSceneID,
        }, plain: 2, needed: 2, known: "m_coatard_name",
        ("name", "m_coatard_uuid"), ("template", "m_coatard_id"), ("title", "m_coatard_second_name"), ("level", "m_coatard_level"),
        ("strength", "m_coatard_strength"), ("boundary", "m_coatard_boundary_level"), ("life", "m_coatard_fightvalue"),
        ("blow", "m_coatard_final_lingguconsume"), ("activity", "m_coatard_ai_type"), ("begun-at", "m_coatard_ai_starttime"),
        ("scene", "m_coatard_mapid"), ("healed-at", "m_coatard_heal_completetime"));

    readonly List<StoredRecord> all = [];

    public Disciples() => Teams = new Teams(this);

    public IReadOnlyList<StoredRecord> All => all;
    public Teams Teams { get; }

    /// <summary>That of all together.</summary>
    public long Strength => all.Sum(disciple => disciple.Get<long>("m_coatard_fightvalue"));

    /// <summary>The strongest of those who are at home and well.</summary>
    public List<StoredRecord> Ready(int most) => [.. all
        .Where(disciple => disciple.Get<uint>("m_coatard_heal_completetime") == 0 && !Teams.HasMember(disciple.Get<string>("m_coatard_uuid")))
        .OrderByDescending(disciple => disciple.Get<long>("m_coatard_fightvalue")).Take(most)];

    /// <summary>Gives the reason when he cannot live there, or not do there what he did: then he walks about.</summary>
    public string? Add(StoredRecord disciple)
    {
        uint template = disciple.Get<uint>("m_coatard_id");
        string uid = disciple.Get<string>("m_coatard_uuid");
        if (!Tables.Has(Templates, template))
            return $"no disciple has the number {template}";
        if (Has(uid))
            return $"there is another disciple \"{uid}\"";
        disciple["m_coatard_name"] = Tables.Text(Templates, template, "szName");
        all.Add(disciple);
        var (activity, scene) = (disciple.Get<sbyte>("m_coatard_ai_type"), disciple.Get<int>("m_coatard_mapid"));
        if (IsActivity(activity, scene))
            return null;
        (disciple["m_coatard_ai_type"], disciple["m_coatard_mapid"]) = ((int)E_AIType.Ramble, GameConst.MainSceneID);
        return $"there is no activity {activity} in a scene {scene}";
    }

    public bool Has(string uid) => all.Exists(disciple => disciple.Get<string>("m_coatard_uuid") == uid);

    public StoredRecord Find(string uid) =>
        all.Find(disciple => disciple.Get<string>("m_coatard_uuid") == uid) ?? throw new RefusedException("没有这名弟子");

    public void Dismiss(string uid)
    {
        all.Remove(Find(uid));
        Teams.Leave(uid);
    }

    /// <summary>Somebody begins something; all but rest and meditation takes strength.</summary>
    public StoredRecord Begin(string uid, E_AIType activity, int scene, uint now)
    {
        var disciple = Find(uid);
        if (!IsActivity((sbyte)activity, scene))
            throw new RefusedException("没有这种活动");
        disciple["m_coatard_ai_type"] = (sbyte)activity;
        disciple["m_coatard_ai_starttime"] = now;
        disciple["m_coatard_mapid"] = scene;
        disciple["m_coatard_heal_completetime"] = activity == E_AIType.Healing ? now + RestSeconds : 0;
        int strength = disciple.Get<int>("m_coatard_strength");
        if (activity is not (E_AIType.Healing or E_AIType.DaZuo))
            disciple["m_coatard_strength"] = Math.Min(strength, Math.Max(strength - Effort, Weakest));
        return disciple;
    }

    /// <summary>Gives those whose rest has ended by now, and those who have grown stronger.</summary>
    public (List<StoredRecord> Healed, List<StoredRecord> Stronger) Step(uint now)
    {
        var (healed, stronger) = (new List<StoredRecord>(), new List<StoredRecord>());
        foreach (var disciple in all)
        {
            if (disciple.Get<uint>("m_coatard_heal_completetime") is > 0 and var end && end <= now)
            {
                disciple["m_coatard_heal_completetime"] = 0;
                healed.Add(disciple);
            }
            else if (disciple.Get<sbyte>("m_coatard_ai_type") == (sbyte)E_AIType.DaZuo && disciple.Get<int>("m_coatard_strength") is < Strongest and var strength
                && (now - disciple.Get<uint>("m_coatard_ai_starttime")) % SecondsPerGain == 0)
            {
                disciple["m_coatard_strength"] = Math.Min(strength + Gain, Strongest);
                stronger.Add(disciple);
            }
        }
        return (healed, stronger);
    }

    /// <summary>What disciples do is told by a tree; the scripts choose those of their own activities.</summary>
    static bool IsActivity(sbyte activity, int scene) =>
        Enum.IsDefined((E_AIType)activity) && (scene == HealingRoom || Tables.Has(Scenes, (uint)scene))
        && ((E_AIType)activity is E_AIType.None or >= E_AIType.SpecAI || ContentFiles.Has($"trees/ai_{(E_AIType)activity}.tree"));
}
