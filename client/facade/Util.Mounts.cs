namespace Client;

// Those who ride into a fight.
public static partial class Util
{
    const int CombatMount = 5001;
    const string RidePoint = "RidePoint";

    /// <summary>Seats somebody on a mount, or on whatever carries him.</summary>
    internal static void Seat(SceneObject mount, Transform rider)
    {
        rider.SetParent(FindChild(mount, RidePoint, true) ?? mount.Transform, keepWorld: false);
        (rider.LocalPosition, rider.LocalEuler, rider.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        FindChild(mount, "shadow", true)?.Object.SetActive(GetQualityLevel() == 0); // a disc in place of real shadows
    }

    /// <summary>Puts a disciple on a mount that takes him to his place in a fight. Where there is no mount an empty object carries him.</summary>
    /// <param name="isStartMove">Sets off at once; else when the fight begins.</param>
    /// <param name="callback">Gets the mount, or nothing when the disciple has gone.</param>
    /// <param name="destionGridIndex">The cell of his place, and how he stands there.</param>
    internal static void StartRideMount(Transform playerTran, Vector3 mountPos, Vector3 rideTargetPos, SceneObject? groupGo, float moveSpeed,
        bool isStartMove, Action<SceneObject?>? callback, int destionGridIndex, Vector3 targetRot)
    {
        if (ModelRow.Find(CombatMount) is { } row)
            ModelLoad.Start(row.Name, () => true, Ride, missing: () => Ride(new SceneObject("EmptyRide")));
        else
            Ride(new SceneObject("EmptyRide"));

        void Ride(SceneObject mount)
        {
            if (!playerTran.IsAlive())
            {
                mount.DestroyNow();
                callback?.Invoke(null);
                return;
            }
            if (FindChild(playerTran, "Model", true) is { } model)
                model.LocalPosition = Vector3.Zero;
            mount.SetActive(true);
            mount.Transform.SetParent((groupGo.OrNull() ?? People.Instance.Group).Transform, keepWorld: false);
            mount.Transform.Position = mountPos;
            Seat(mount, playerTran);
            PrepareRide(mount, playerTran.Object.Get<PlayerCombatCtrl>(), rideTargetPos, moveSpeed, destionGridIndex, targetRot, isStartMove);
            callback?.Invoke(mount);
        }
    }

    /// <summary>Tells a mount where to take its rider, who goes on from there by himself.</summary>
    internal static void PrepareRide(SceneObject mount, PlayerCombatCtrl? rider, Vector3 target, float speed, int cell, Vector3 angles, bool isStartMove)
    {
        var mover = mount.GetOrAdd<SimpleMoveToTarget>();
        if (rider != null)
            mover.OnFinishPath = rider.OnRideMoveEnd;
        (mover.moveSpeed, mover.destination, mover.destionGridIndex) = (speed, target, cell);
        (mover.targetRotX, mover.targetRotY, mover.targetRotZ) = (angles.X, angles.Y, angles.Z);
        if (isStartMove || QVGlobalData.Instance.isStartCombat)
            mover.StartMove(false);
    }
}
