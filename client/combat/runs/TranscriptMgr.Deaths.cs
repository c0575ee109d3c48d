using System.Collections;

namespace Client;

// Who falls, and what ends with the last of a side. Whoever never came counts like one who fell, but only once the fight is on.
public sealed partial class TranscriptMgr
{
    const float SideEndsAfter = 1, WaveEndsAfter = 2;

    /// <summary>Both sides strike.</summary>
    public bool IsFighting { get; private set; }

    public void SetMonsterCount(int count) => monsterCount = count;

    public void AddMonsterCount(int count) => monsterCount = Math.Max(monsterCount, 0) + count;

    public bool IsWaveMonsterAllDead() => monsterCount < 1;

    /// <summary>Where the server has decided the fight, it ends with the rounds, whoever came.</summary>
    bool IsEndedByLoss => IsFighting && !IsSimulRoundCombat;

    /// <summary>A side of which nobody came has lost when the fight begins, and not before.</summary>
    internal void BeginFight()
    {
        (IsFighting, IsCombatEnd) = (true, false);
        if (!IsInitTranInfo)
            return;
        if (m_playerCount == 0 && IsEndedByLoss)
            StartRoutine(EndPlayers());
        else if (monsterCount < 1 && (GetTotalWaveCount() > 0 || sceneType == E_SceneType.WorldBoss))
            StartRoutine(OnDelayBrocastWaveEnd());
    }

    internal void LosePlayer()
    {
        if (m_playerCount > 0 && --m_playerCount == 0 && IsEndedByLoss)
            StartRoutine(EndPlayers());
    }

    internal void LoseRobot()
    {
        if (m_robotCount > 0 && --m_robotCount == 0 && IsEndedByLoss)
            StartRoutine(EndRobots());
    }

    internal void LoseMonster()
    {
        if (monsterCount > 0 && --monsterCount == 0 && IsFighting)
            EndWave();
    }

    /// <summary>Ends a wave of which nobody came, a little later than one that was fought.</summary>
    public IEnumerator OnDelayBrocastWaveEnd()
    {
        yield return new WaitSeconds(WaveEndsAfter);
        EndWave();
    }

    public void AddListener()
    {
        listeners.On<SceneObject>(Event_Name.OnTranscriptMonsterDead, OnTranscriptMonsterDead);
        listeners.On<SceneObject>(Event_Name.OnTranscriptPlayerDead, OnTranscriptPlayerDead);
        listeners.On(Event_Name.OnTranscriptAllKillMonster, ForgetWaves);
        listeners.On<SceneObject>(Event_Name.OnRobotDead, OnRobotDead);
    }

    public void RemoveListener() => listeners.End();

    void OnTranscriptMonsterDead(SceneObject fallen)
    {
        if (monsterCount-- == 1)
            EndWave();
    }

    void OnTranscriptPlayerDead(SceneObject fallen)
    {
        if (fallen.Transform == followTarget)
            FollowNext();
        if (m_playerCount > 0 && --m_playerCount == 0)
            StartRoutine(EndPlayers());
    }

    void OnRobotDead(SceneObject fallen)
    {
        if (m_robotCount > 0 && --m_robotCount == 0)
            StartRoutine(EndRobots());
    }

    /// <summary>The camera goes on with the nearest who still stands.</summary>
    void FollowNext()
    {
        followTarget = QVCombatMgr.Instance.FindNearTeamSetUpUnit(E_TeamUnitType.Player, followTarget)?.Transform;
        if (followTarget != null)
            CameraController.Instance?.SetFollowTarget(followTarget);
        else
            CameraController.Instance?.ResetFollowInfo();
    }

    /// <summary>Whoever hears the last event may end this run and begin another.</summary>
    void EndWave()
    {
        IsFighting = false;
        MsgEvent.Broadcast(Event_Name.OnTranscriptMonsterAllDead);
        QVCombatMgr.Instance.RemoveSetUpData(E_TeamUnitType.Monster);
        curSpawnID++;
        IsCombatEnd = true;
        MsgEvent.Broadcast(Event_Name.OnTranscriptWaveEnd);
    }

    IEnumerator EndPlayers()
    {
        yield return new WaitSeconds(SideEndsAfter);
        IsCombatEnd = true;
        QVCombatMgr.Instance.RemoveSetUpData(E_TeamUnitType.Player);
        MsgEvent.Broadcast(Event_Name.OnTranscriptPlayerAllDead);
    }

    IEnumerator EndRobots()
    {
        yield return new WaitSeconds(SideEndsAfter);
        IsCombatEnd = true;
        QVCombatMgr.Instance.RemoveSetUpData(E_TeamUnitType.Robot);
        MsgEvent.Broadcast(Event_Name.OnTranscriptRobotAllDead);
    }
}
