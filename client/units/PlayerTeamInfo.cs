namespace Client;

public enum E_TeamBattleType : sbyte
{
    None = -1,
    /// <summary>Disciples who found each other.</summary>
    Out = 1,
    /// <summary>A squad of the player's on its way; its plan is the preview team.</summary>
    Inner = 2,
    Robot = 3, School = 4, Preview = 5,
}

/// <summary>
/// A team: who stands at which place, who leads it, and how far it has come. An empty uid is a free place. What people get
/// wrong: records come from a pool, so nobody keeps a team that he has taken out of the store.
/// </summary>
[LuaBound]
public sealed partial class PlayerTeamInfo : CObjectPool<PlayerTeamInfo>
{
    const int Places = 6;

    public int teamId = -1;
    public string teamName = "";
    /// <summary>What kind of team it is: 1 found each other, 2 a squad of the player's that is away, 5 the plan of one.</summary>
    public E_TeamBattleType battleType = E_TeamBattleType.None;
    /// <summary>Without free places.</summary>
    public int memberCount;
    /// <summary>Seconds of gathering that are left.</summary>
    public float durationTime;
    /// <summary>Server time at which it began to gather.</summary>
    public int startGatherTime;
    /// <summary>Where its adventure is.</summary>
    public int sceneId;
    /// <summary>It has stopped gathering and leaves.</summary>
    public bool isStartOff;
    /// <summary>Set by scripts only: a squad counts as away before it has left.</summary>
    public bool isStartCollect;
    /// <summary>Its members are being called back.</summary>
    public bool isRecall;
    /// <summary>The server has been asked for it.</summary>
    public bool isReqCreateReality;
    /// <summary>The server knows it.</summary>
    public bool isReality;
    /// <summary>It is in its dungeon for the first time.</summary>
    public bool isFirstTran;
    /// <summary>Kept for the scripts.</summary>
    public bool isSortRace;
    /// <summary>The server has been asked what the adventure brought; isSettlement is kept for the scripts.</summary>
    public bool isReqSettlement, isSettlement;
    /// <summary>Kept for the scripts.</summary>
    public bool isTemp;
    /// <summary>A member has been replaced.</summary>
    public bool isDataChanged;
    /// <summary>Empty until somebody asks for the lead: call GetLeadUuid.</summary>
    public string leadUuid = "";

    /// <summary>Who stands at each place.</summary>
    public readonly List<string> m_posUuidList = [];
    /// <summary>Of which race he is; Unknown at a free place.</summary>
    public readonly List<E_RaceType> m_racePosList = [];

    public PlayerTeamInfo() => InitInfo();

    /// <summary>The team of a squad that stays in the school: its members are free, and may have changed since it was away.</summary>
    public bool IsAtHome => battleType == E_TeamBattleType.Inner && !isStartCollect && !isStartOff;

    /// <summary>An empty team without an id.</summary>
    public void Reset()
    {
        (teamId, sceneId, memberCount, startGatherTime, durationTime) = (-1, 0, 0, 0, 0);
        (teamName, leadUuid, battleType) = ("", "", E_TeamBattleType.None);
        isStartOff = isStartCollect = isRecall = isReqCreateReality = isReality = isFirstTran = false;
        isSortRace = isReqSettlement = isSettlement = isTemp = isDataChanged = false;
        InitInfo();
    }

    /// <summary>Six free places.</summary>
    public void InitInfo() => InitMemberPosLength(Places);

    /// <summary>So many free places.</summary>
    public void InitMemberPosLength(int len)
    {
        m_posUuidList.Clear();
        m_racePosList.Clear();
        for (int i = 0; i < len; i++)
        {
            m_posUuidList.Add("");
            m_racePosList.Add(E_RaceType.Unknown);
        }
    }

    /// <summary>Place by place.</summary>
    public List<string> GetMemberList() => m_posUuidList;

    public bool IsExistInTeam(string uuid) => m_posUuidList.Contains(uuid);

    /// <summary>From 1; 0 for somebody else.</summary>
    public int GetPos(string uuid) => m_posUuidList.IndexOf(uuid) + 1;

    /// <summary>His place when free ones do not count; the number of members for somebody else.</summary>
    public int GetRealityPos(string uuid)
    {
        int members = 0;
        foreach (string member in m_posUuidList)
        {
            if (member.Length > 0)
                members++;
            if (member == uuid)
                break;
        }
        return members;
    }

    /// <summary>A lead that is set stays.</summary>
    public void SetLead(string uuid)
    {
        if (leadUuid.Length == 0)
            leadUuid = uuid;
    }

    /// <summary>Without one the first member takes over.</summary>
    public string GetLeadUuid()
    {
        if (leadUuid.Length == 0)
            leadUuid = m_posUuidList.Find(member => member.Length > 0) ?? "";
        return leadUuid;
    }

    public bool IsLeadTeam(string uuid) => GetLeadUuid() == uuid;

    /// <summary>Whether the team has nobody of that kind yet.</summary>
    public bool IsCanJoinTeamByRace(E_RaceType race) => !m_racePosList.Contains(race);

    /// <summary>Gives the record back, for another team.</summary>
    public void Destroy()
    {
        if (HasObject(this))
            return;
        Reset();
        ReclaimObject(this);
    }
}
