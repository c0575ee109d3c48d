using System.Collections;

namespace Client;

// In a battle that the server has decided, blows are for show: each round tells who has lost how much.
public partial class CombatUnitCtrl
{
    const float NextHitAfter = 0.5f;

    void OnNotifyDelayReduceHP(CoatardBattleInfo info, float delay)
    {
        // monsters of the next wave hear nothing yet; a disciple who comes late does
        if (info.unitType == UnitType && info.tempId == unitData.tempId && (UnitType != E_UnitType.Monster || HasAppeared()))
            StartRoutine(ShowReducedHP(info, delay));
    }

    IEnumerator ShowReducedHP(CoatardBattleInfo info, float delay)
    {
        yield return new WaitSeconds(delay);
        // whoever keeps hit points does not fall, even if he began with fewer than the server thought
        DoHitThing(null, info.endHp <= 0 ? hp : Math.Min(info.startHp - info.endHp, Math.Max(hp - 1, 0)), E_DamageType.Attack);
        yield return new WaitSeconds(NextHitAfter);
        MsgEvent.Broadcast(Event_Name.OnRoundReduceHPFinish);
    }
}
