namespace Client;

// A disciple's day goes round in a circle, a file for each step:
//  1. CheckExcuteNextAI (Choice) draws an activity; the chances stand in content/tables/ServerParameter.lua. CheckPrevAI replaces
//     what is not possible now.
//  2. StartExcuteAI (Start) starts the activity's behaviour tree, content/trees/ai_….tree, whose tasks stand in tasks/.
//  3. The tree walks him there, plays his clips, and calls OnExcuteAIEnd (Results) at its end, which leads back to 1.
// What differs between activities has a row in Activity.cs. Adventures go on in Adventure and Teams. The player and the server step in
// through DiscipleOrders, DiscipleNews and Adventures; the top of PlayerUnitCtrl.Start.cs tells what begins an activity.

/// <summary>
/// On everybody who lives in the school: disciples, doormen, ghosts, visitors, the people of a school that is visited. Does one
/// thing at a time, told by a behaviour tree, and decides what comes next. What people get wrong: the record's activity is what he
/// is to do, <see cref="curExcuteAI"/> what he does; a tree that was stopped stays stopped, so whoever stops him also says how he
/// goes on; and whatever he waits for may come when he has long begun something else.
/// </summary>
[InContent, LuaBound]
public sealed partial class PlayerUnitCtrl : UnitCtrl
{
    /// <summary>Teams above this id are real ones.</summary>
    const int LastPreviewTeam = PlayerDataMgr.LastPreviewId;

    /// <summary>The scene in which his activity takes place.</summary>
    public int CurSceneID;

    /// <summary>What he does now, and what he did before; None for nothing.</summary>
    public E_AIType curExcuteAI, prevExcuteAI;

    /// <summary>Kept for the scripts.</summary>
    public bool isFollow;

    /// <summary>-1 without a team.</summary>
    public int teamId = -1;

    readonly ActivityMemory memory = new();
    readonly AwaitedLoad load = new();
    readonly Ride ride = new();
    readonly Listeners listeners = new();

    Transform? m_cacheTransform, m_modelTran;
    Animator? m_anim;
    TreeOwner? m_behaviourTreeOwner;
    CharacterCapsule? m_characterController;

    bool m_isInitAI;

    /// <summary>The activity whose tree the owner has.</summary>
    E_AIType treeOf;

    /// <summary>His activity begins anew whenever it ends.</summary>
    bool m_isLoopCurAI;

    // How far he has come with it.

    /// <summary>The trees have shown him already.</summary>
    bool m_isInitTargetSceneInfo;

    /// <summary>He has asked for what he came for. Whatever interrupts him now, he does not ask again.</summary>
    bool hasAsked;

    /// <summary>He founded the team and waits until it leaves.</summary>
    bool m_isWaitStartOff;

    /// <summary>He waits for his team where it meets.</summary>
    bool isArrived;

    /// <summary>His record.</summary>
    public PlayerData? PlayerUnitData { get; set; }

    public Transform? CacheTransform => m_cacheTransform.OrNull();

    /// <summary>Nothing while his model is not there.</summary>
    public Transform? modelTran => m_modelTran = m_modelTran.OrNull() ?? CacheTransform?.Find("Model");

    public Animator? animCom => m_anim = m_anim.OrNull() is { } known && known.Transform == modelTran ? known : modelTran?.Object.Get<Animator>();

    internal TreeOwner? BehaviourTreeOwner => m_behaviourTreeOwner.OrNull();

    internal CharacterCapsule? characterController => m_characterController.OrNull();

    /// <summary>His model has been there once, so he takes part in what happens in the school.</summary>
    public bool IsInitModel { get; set; }

    string Uid => PlayerUnitData?.uid ?? "";

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    static HeadUnitInfoMgr Heads => HeadUnitInfoMgr.Instance;

    static PlayerDataMgr Store => PlayerDataMgr.Instance;

    /// <summary>His team, as long as there is one.</summary>
    PlayerTeamInfo? Team => Store.TryGetTeam(teamId, out var team) ? team : null;

    bool LeadsTeam => Store.IsLeadTeam(teamId, Uid);

    /// <summary>Binds the owner of his trees, which from then on only he starts.</summary>
    public void InitAITree(TreeOwner behaviourTreeOwner)
    {
        if (m_isInitAI || PlayerUnitData == null)
            return;
        m_isInitAI = true;
        m_behaviourTreeOwner = behaviourTreeOwner;
        behaviourTreeOwner.StartOnEnable = false;
        TeamMembers.LookUp(this, PlayerUnitData);
        TeamMembers.SetAway(PlayerUnitData, teamId > LastPreviewTeam);
        CurSceneID = PlayerUnitData.curSceneId;
    }

    /// <summary>A hidden model waits far away, and the unit itself stays where it is.</summary>
    public void ShowModel(bool isShow)
    {
        if (modelTran is { } model)
            model.LocalPosition = isShow ? Vector3.Zero : GameConst.preSpawnPos;
    }

    /// <summary>Whether there is anything of him to be seen.</summary>
    internal bool IsShown => modelTran is { LocalPosition: var place } && place != GameConst.preSpawnPos;

    [ByName]
    public void OnHideModelInfo() => ShowModel(false);

    /// <summary>Ends all that he would do by himself later.</summary>
    internal void StopAllInvoke()
    {
        ClearTeamInvoke();
        CancelCalls(nameof(CheckExcuteNextAI));
        CancelCalls(nameof(OnThroughFinish));
        StopAllRoutines();
    }

    /// <summary>A logout. His owner destroys him afterwards.</summary>
    public void ClearAllData()
    {
        StopAllInvoke();
        memory.Clear();
        ForgetBuyer();
        (m_behaviourTreeOwner, m_characterController) = (null, null);
    }

    protected override void OnAwake()
    {
        isReqUpdate = false;
        m_cacheTransform = Transform;
        (Object.Layer, Object.Tag) = (Layers.Number("Player"), GameConst.PlayerTag);
        m_characterController = Object.Get<CharacterCapsule>() ?? AddCapsule();
    }

    protected override void OnStart()
    {
        listeners.On<int>(Event_Name.OnCreatePlayerTeamSuccess, OnCreatePlayerTeamSuccess);
        listeners.On<int, PlayerTeamInfo, int>(Event_Name.OnDispatchInnerTeamExperRisk, OnDispatchInnerTeamExperRisk);
        listeners.On<int, Vector3>(Event_Name.OnPlayerTeamStartOff, OnPlayerTeamStartOff);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
        ride.End();
        StopExcuteAI();
        memory.Clear();
        ForgetBuyer();
        if (PlayerUnitData is not { } record)
            return;
        if (record.unitType == E_UnitType.Doorman)
            Store.RemainSpawnDoorman++;
        // somebody else may have his uid by now
        var others = People.Instance.Others;
        if (others.GetValueOrDefault(Uid) == Object)
            others.Remove(Uid);
        PlayerUnitData = null;
    }

    CharacterCapsule AddCapsule()
    {
        var capsule = Object.Add<CharacterCapsule>();
        (capsule.Radius, capsule.Height, capsule.Centre) = (0.5f, 3.5f, new Vector3(0, 1.75f, 0));
        return capsule;
    }
}
