using System.Collections;

namespace Client;

// In a battle that the server has decided, blows are for show: each round tells who has lost how much.
public partial class CombatUnitCtrl
{
    const float NextHitAfter = 0.5f;

    void OnNotifyDelayReduceHP(CoatardBattleInfo info, float delay)
    {
        if (info.unitType == UnitType && info.tempId == unitData.tempId && HasAppeared())
            StartRoutine(ShowReducedHP(info, delay));
    }

    IEnumerator ShowReducedHP(CoatardBattleInfo info, float delay)
    {
        yield return new WaitSeconds(delay);
        DoHitThing(null, info.endHp <= 0 ? hp : info.startHp - info.endHp, E_DamageType.Attack);
        yield return new WaitSeconds(NextHitAfter);
        MsgEvent.Broadcast(Event_Name.OnRoundReduceHPFinish);
    }
}
