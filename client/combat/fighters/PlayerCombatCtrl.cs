namespace Client;

/// <summary>On a disciple in a fight.</summary>
[InContent, LuaBound]
public class PlayerCombatCtrl : CombatUnitCtrl
{
    /// <summary>An angle that stays as it is.</summary>
    const float Kept = -1;

    public override void OnAwake() => (objectType, UnitType) = (E_ObjectType.Player, E_UnitType.Player);

    /// <summary>
    /// What carried him in has arrived. Whoever goes on foot from here gets off; then he walks to his place in the formation. The
    /// fallen count as arrived, or the others would wait for them for ever.
    /// </summary>
    /// <param name="targetIndex">The cell of his place.</param>
    /// <param name="rot">How he stands there.</param>
    public void OnRideMoveEnd(int targetIndex, Vector3 rot, SceneObject? rideGO)
    {
        // who wants a mount of his own may have got none
        bool isMounted = !IsDestroyed && rideGO.IsAlive() && aiController?.moveToTarget.cacheTransform == rideGO.Transform;
        if (!isMounted)
        {
            if (!IsDestroyed)
                Transform.SetParent(LuaHelper.GetSpawnerManager()?.playersGroup.OrNull()?.Transform);
            rideGO.OrNull()?.DestroyNow();
        }
        if (IsDestroyed || aiController is not QVPlayerAIController controller
            || controller.AIFSMMgr.CurFSMState is E_AIFSMState.Dead or E_AIFSMState.CombatFailure)
        {
            QVCombatMgr.Instance.EndMoveingPlayerCombatUnit();
            return;
        }
        if (!TranscriptMgr.Instance.followTarget.IsAlive())
        {
            TranscriptMgr.Instance.followTarget = Transform;
            CameraController.Instance?.SetFollowTarget(Transform);
        }
        controller.onFinishPathCallback = () =>
        {
            controller.onFinishPathCallback = null;
            var turned = isMounted ? controller.moveToTarget.cacheTransform.OrNull() : Transform;
            if (turned != null)
                turned.LocalEuler = new Vector3(Angle(rot.X, turned.LocalEuler.X), Angle(rot.Y, turned.LocalEuler.Y), Angle(rot.Z, turned.LocalEuler.Z));
        };
        controller.ChangeMoveToTargetStateByIndex(targetIndex);
    }

    static float Angle(float wanted, float current) => wanted == Kept ? current : wanted;
}

/// <summary>On a disciple of another school.</summary>
[InContent, LuaBound]
public sealed class RobotCombatCtrl : PlayerCombatCtrl
{
    public override void OnAwake() => (objectType, UnitType) = (E_ObjectType.Robot, E_UnitType.Robot);
}
