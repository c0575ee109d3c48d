using System.Collections;

namespace Client;

/// <summary>
/// The way of one unit through the air. It rises, gathers speed, and slows down before it lands. A mount that cannot be had does
/// not keep anybody: then an empty object carries him.
/// </summary>
sealed class Ride
{
    const int Mount = 5001;
    const float Speed = 5, RiseTime = 1.2f, SpeedUpTime = 2, SlowDownWithin = 8, SlowestPart = 0.15f;

    Transform? mount;
    Transform? model;
    int number;

    public bool IsUnderWay { get; private set; }

    public bool IsOnMount => mount.IsAlive();

    public Transform? Carrier => mount.OrNull();

    /// <summary>Fetches a mount.</summary>
    /// <param name="come">Gets the mount, or nothing when there is none. Not called when the ride has ended meanwhile.</param>
    public void Begin(Action<SceneObject?> come)
    {
        IsUnderWay = true;
        int ride = ++number;
        if (ModelRow.Find(Mount) == null)
        {
            come(null);
            return;
        }
        LuaHelper.GetObjectManager()!.LoadMountModel(Mount, found =>
        {
            if (IsUnderWay && ride == number)
                come(found);
            else
                found?.DestroyNow();
        });
    }

    /// <summary>Sits down on a mount and flies to a point.</summary>
    public void GetOn(SceneObject carrier, Transform rider, Transform model, Vector3 target, Action landed)
    {
        (mount, this.model) = (carrier.Transform, model);
        (mount.Position, mount.Rotation) = (rider.Position, rider.Rotation);
        (mount.LocalScale, model.LocalScale) = (model.LocalScale, Vector3.One);
        rider.SetParent(GameUtil.FindChild(mount, "RidePoint", true) ?? mount, keepWorld: false);
        (rider.LocalPosition, rider.LocalRotation, rider.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

        var mover = carrier.Add<SimpleMoveToTarget>();
        mover.destination = target;
        mover.OnFinishPath = (_, _, _) => landed();
        mover.StartRoutine(Fly(mover, Chance.Range(2f, 4)));
    }

    /// <summary>Flies on to where he was going.</summary>
    public void GoOn() => mount.OrNull()?.Object.Get<SimpleMoveToTarget>()?.StartMove(false);

    /// <summary>Lets the rider down into the group that he came from.</summary>
    public void GetOff(Transform rider, Transform group)
    {
        IsUnderWay = false;
        if (!mount.IsAlive())
            return;
        var (place, turn) = (mount.Position, mount.Euler.Y);
        rider.SetParent(group);
        (rider.Position, rider.Euler, rider.LocalScale) = (place, new Vector3(0, turn, 0), Vector3.One);
        if (model.IsAlive())
            model.LocalScale = mount.LocalScale;
        End();
    }

    public void End()
    {
        IsUnderWay = false;
        var carrier = Carrier;
        mount = null;
        carrier?.Object.DestroyNow();
    }

    static IEnumerator Fly(SimpleMoveToTarget mover, float height)
    {
        var place = mover.Transform;
        var start = place.Position;
        var heading = Maths.Facing((mover.destination - start) with { Y = 0 });
        for (float part = 0; part < 1; part = Math.Min(part + Clock.Delta / RiseTime, 1))
        {
            float smooth = part * part * (3 - 2 * part);
            place.Position = start + new Vector3(0, height * smooth, 0);
            place.Rotation = Maths.BlendRound(place.Rotation, heading, smooth);
            yield return null;
        }
        mover.StartMove(false);
        for (float time = 0; ; time += Clock.Delta)
        {
            float left = Vector3.Distance(place.Position, mover.destination);
            mover.moveSpeed = Speed * Math.Clamp(Math.Min(time / SpeedUpTime, left / SlowDownWithin), SlowestPart, 1);
            yield return null;
        }
    }
}
