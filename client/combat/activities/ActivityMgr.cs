using System.Diagnostics.CodeAnalysis;

namespace Client;

public enum ACTIVITY_TYPE
{
    AT_ALL = -1, AT_NONE = 0, AT_WORLDBOSS = 1, AT_EXPELL = 2, AT_BATTLEMEETING_BET = 3, AT_DISPATCH_ATTRRANK = 4,
    AT_LIANDANMATCH = 5, AT_GUILDWAR = 6, AT_TIANGONGWAR = 7, AT_MAX = 8,
}

/// <summary>An activity that is open at present. Most are the scripts' alone; the boss of all schools is fought here.</summary>
public sealed class ActivityData
{
    public ACTIVITY_TYPE activityType;
    /// <summary>The cell of the boss, and its height.</summary>
    public int gridIndex;
    public float posY;
    /// <summary>Its scene is entered, or will be.</summary>
    public bool isStart;
    public bool isJoinIn;
    public bool isStartCombat;
    public SceneObject? targetGo;
    /// <summary>Seconds in which one can still join.</summary>
    public float joinInLeftTime;
    /// <summary>The boss.</summary>
    public string? uuid;
    /// <summary>Each time that an activity opens, the server gives it another number.</summary>
    public int actId;
    public long curHp, maxHp;

    public void Destory() => targetGo = null;
}

/// <summary>
/// Knows which activities are open. What people get wrong: an activity that is not known answers with nothing; only the scripts,
/// whom the server tells, open and end one.
/// </summary>
public sealed partial class ActivityMgr : QVBehaviour
{
    static ActivityMgr? m_instance;

    readonly Dictionary<ACTIVITY_TYPE, ActivityData> m_curActivityDict = [];
    readonly Listeners listeners = new();

    static ActivityMgr() => App.OnReset(() => m_instance = null);

    public static ActivityMgr Instance => m_instance.OrNull() ?? new SceneObject(nameof(ActivityMgr)).Add<ActivityMgr>();

    public void ActivityStart(ACTIVITY_TYPE type, int actId, object? p1, object? p2)
    {
        if (!TryGetActivityData(type, out var activity))
            m_curActivityDict[type] = activity = new ActivityData { activityType = type, actId = actId };
        if (type == ACTIVITY_TYPE.AT_WORLDBOSS)
            OpenWorldBoss(activity, p1, p2);
    }

    public void JoinInActivity(ACTIVITY_TYPE type, bool isKillByMe)
    {
        this.isKillByMe = isKillByMe;
        UpdateActivityJoinInState(type);
        if (type == ACTIVITY_TYPE.AT_WORLDBOSS)
            EnterWorldBoss();
    }

    public void ActivityEnd(ACTIVITY_TYPE type)
    {
        if (type == ACTIVITY_TYPE.AT_WORLDBOSS)
            EndWorldBoss();
        RemoveActivity(type);
        MsgEvent.Broadcast(Event_Name.OnActivityEnd, type);
    }

    public void RemoveActivity(ACTIVITY_TYPE type)
    {
        if (m_curActivityDict.Remove(type, out var activity))
            activity.Destory();
    }

    /// <summary>Forgets where its boss stands.</summary>
    public void ClearActivityInfo(ACTIVITY_TYPE type)
    {
        if (Find(type) is not { } activity)
            return;
        (activity.gridIndex, activity.posY) = (0, 0);
        activity.Destory();
    }

    public bool TryGetActivityData(ACTIVITY_TYPE type, [NotNullWhen(true)] out ActivityData? activity) =>
        m_curActivityDict.TryGetValue(type, out activity);

    public bool IsActivityStart(ACTIVITY_TYPE type) => Find(type)?.isStart == true;

    public bool IsStartCombat(ACTIVITY_TYPE type) => Find(type)?.isStartCombat == true;

    public bool IsJoinInActivity(ACTIVITY_TYPE type) => Find(type) is { isStart: true, isJoinIn: true };

    public SceneObject? GetTargetGo(ACTIVITY_TYPE type) => Find(type)?.targetGo.OrNull();

    /// <summary>The boss stands there.</summary>
    public void RefreshActivityInfo(ACTIVITY_TYPE type, string uuid, int gridIndex, float posY, SceneObject? targetGo)
    {
        if (Find(type) is { } activity)
            (activity.uuid, activity.gridIndex, activity.posY, activity.targetGo) = (uuid, gridIndex, posY, targetGo);
    }

    public void SetActivityCombatState(ACTIVITY_TYPE type, bool isStartCombat)
    {
        if (Find(type) is { } activity)
            activity.isStartCombat = isStartCombat;
    }

    public void ChangeActivityLeftTime(ACTIVITY_TYPE type, float seconds)
    {
        if (Find(type) is { } activity)
            activity.joinInLeftTime = seconds;
    }

    public void UpdateActivityJoinInState(ACTIVITY_TYPE type)
    {
        if (Find(type) is { } activity)
            activity.isJoinIn = true;
    }

    public override void MonoUpdate()
    {
        DrainWorldBoss();
        SetUpTables();
    }

    protected override void OnCreated()
    {
        m_instance = this;
        Object.KeepAcrossScenes();
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
        listeners.On<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        listeners.On<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
    }

    void OnClearAllData()
    {
        m_curActivityDict.Clear();
        EndImmBanquest();
    }

    ActivityData? Find(ACTIVITY_TYPE type) => m_curActivityDict.GetValueOrDefault(type);
}
