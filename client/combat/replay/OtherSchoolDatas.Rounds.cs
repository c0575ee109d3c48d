using System.Collections;

namespace Client;

// Each round tells everybody how much he loses. When all have shown it, the next one follows; the fight ends with a round in
// which nobody loses anything, or a while after the last. Between two waves the rounds wait until the next one is fought.
public sealed partial class OtherSchoolDatas
{
    const float ShortestDelay = 1, LongestDelay = 2, LongestRound = 4, EndsAfter = 2;

    /// <summary>Disciples who had not begun to load when the round began: nobody waits for their hits.</summary>
    readonly HashSet<uint> absent = [];

    /// <summary>No hit of the round is still to be shown.</summary>
    public bool IsCanNextRound() => reduceHPCnt < 1;

    public void StartReduceHPRound()
    {
        step++;
        if (myCoatardBattles == null)
            return;
        if (IsBetweenWaves)
        {
            reduceHPCnt = 0;
            return;
        }
        if (++curRound >= myCoatardBattles.Count)
        {
            RoutineRunner.Run(EndLater(step));
            return;
        }
        reduceHPCnt = 0;
        absent.Clear();
        foreach (var waiting in TranscriptMgr.Instance.WaitingPlayers)
            absent.Add(waiting.tempId);
        int announced = step;
        AnnounceHits(curRound);
        // whoever hears of a hit may have ended the fight
        if (announced != step)
            return;
        if (reduceHPCnt < 1)
        {
            RaiseAllDead();
            return;
        }
        foreach (var info in myCoatardBattles[curRound])
            reduceHPCnt -= IsHit(info) && absent.Contains(info.tempId) ? 1 : 0;
        RoutineRunner.Run(GoOnLater(step));
    }

    /// <summary>Leaves out all rounds but the last.</summary>
    public void EndReduceHPRound()
    {
        if (!HasRoundsLeft)
            return;
        curRound = myCoatardBattles!.Count - 2;
        StartReduceHPRound();
    }

    /// <summary>Shows all that is left at once. False when there is nothing left.</summary>
    public bool ForceEndRoundResult()
    {
        if (!HasRoundsLeft)
            return false;
        int ended = ++step;
        for (int round = curRound + 1; round < myCoatardBattles?.Count; round++)
            AnnounceHits(round);
        myCoatardBattles = null;
        if (ended == step)
            RaiseAllDead();
        return true;
    }

    /// <summary>The hit points that a disciple keeps in the next round in which he is; 0 when there is none.</summary>
    public long GetMyCoatardBattleByTempId(uint tempId) => NextOf(tempId).endHp;

    /// <summary>The hit points with which he begins it.</summary>
    public long GetStartHPRoundByTempId(int tempId) => tempId < 0 ? 0 : NextOf((uint)tempId).startHp;

    /// <summary>The round waits for a hit of a disciple who was loading when it began, and so never heard of it.</summary>
    internal bool IsHitPending(uint tempId) => reduceHPCnt > 0 && curRound >= 0 && curRound < myCoatardBattles?.Count
        && !absent.Contains(tempId) && Array.Exists(myCoatardBattles[curRound], info => IsHit(info) && info.tempId == tempId);

    static bool IsBetweenWaves => TranscriptMgr.Instance is { IsFighting: false } run && run.GetTotalWaveCount() > 0;

    bool HasRoundsLeft => curRound + 1 < myCoatardBattles?.Count;

    static bool IsHit(in CoatardBattleInfo info) => info.startHp != info.endHp;

    void OnRoundReduceHPFinish()
    {
        if (reduceHPCnt > 0 && --reduceHPCnt == 0)
            StartReduceHPRound();
    }

    void AnnounceHits(int round)
    {
        Announce(myCoatardBattles![round]);
        if (round < enemyCoatardBattles?.Count)
            Announce(enemyCoatardBattles[round]);

        void Announce(CoatardBattleInfo[] infos)
        {
            foreach (var info in infos)
            {
                if (!IsHit(info))
                    continue;
                reduceHPCnt += Math.Max(CountOf(info), 1);
                MsgEvent.Broadcast(Event_Name.OnNotifyDelayReduceHP, info, Chance.Range(ShortestDelay, LongestDelay));
            }
        }
    }

    /// <summary>The report names fighters by their kind alone, and every monster of a kind shows the hit.</summary>
    static int CountOf(in CoatardBattleInfo info)
    {
        int count = 0;
        var side = info.unitType switch { E_UnitType.Player => E_TeamUnitType.Player, E_UnitType.Robot => E_TeamUnitType.Robot, _ => E_TeamUnitType.Monster };
        foreach (var unit in QVCombatMgr.Instance.GetOrCreateSetUpData(side).Units)
            count += unit.isLive && unit.go.OrNull()?.Get<CombatUnitCtrl>()?.unitData.tempId == info.tempId ? 1 : 0;
        return count;
    }

    CoatardBattleInfo NextOf(uint tempId)
    {
        for (int round = Math.Max(curRound + 1, 0); round < myCoatardBattles?.Count; round++)
        {
            foreach (var info in myCoatardBattles[round])
            {
                if (info.tempId == tempId)
                    return info;
            }
        }
        return default;
    }

    /// <summary>Somebody whom a hit was meant for is not there to show it.</summary>
    IEnumerator GoOnLater(int begun)
    {
        yield return new WaitSeconds(LongestRound);
        if (begun == step)
            StartReduceHPRound();
    }

    /// <summary>The last hits may have ended the fight already.</summary>
    IEnumerator EndLater(int begun)
    {
        yield return new WaitSeconds(EndsAfter);
        if (begun == step && !TranscriptMgr.Instance.IsCombatEnd)
            RaiseAllDead();
    }

    /// <summary>Whoever hears it may clear this record.</summary>
    void RaiseAllDead() => MsgEvent.Broadcast(bWin ? Event_Name.OnTranscriptRobotAllDead : Event_Name.OnTranscriptPlayerAllDead);
}
