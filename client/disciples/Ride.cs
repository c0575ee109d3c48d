using System.Collections;

namespace Client;

/// <summary>
/// The way of one unit through the air. A mount comes down and takes him up, slows down before it lands, and lets him get off. One
/// that cannot be had does not keep anybody: then an empty object carries him.
/// </summary>
sealed class Ride
{
    const int Mount = 5001;
    const float Speed = 5, SpeedUpTime = 2.5f, SlowDownWithin = 9, SlowestPart = 0.2f;

    /// <summary>The farther it goes the higher it flies, above trees and roofs. On a long way it is faster, so that a team stays together.</summary>
    const float RiseAUnit = 0.05f, LongWay = 90;
    const float ComeTime = 1.2f, SitDownTime = 0.35f, SecondsAUnitUp = 0.6f, GetOffTime = 0.3f, Hop = 0.35f;

    static readonly Vector3 ComesFrom = new(0, 5, -7);

    Transform? mount, model;
    int number;
    bool isFlying;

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
        PersonModel.LoadMount(Mount, found =>
        {
            if (IsUnderWay && ride == number)
                come(found);
            else
                found?.DestroyNow();
        });
    }

    /// <summary>Takes somebody to a point.</summary>
    public void GetOn(SceneObject carrier, Transform rider, Transform model, Vector3 target, Action landed)
    {
        (mount, this.model, isFlying) = (carrier.Transform, model, false);
        var mover = carrier.Add<SimpleMoveToTarget>();
        mover.destination = target;
        mover.StartRoutine(Fly(mover, rider, model, landed));
    }

    /// <summary>Flies on to where he was going.</summary>
    public void GoOn()
    {
        if (isFlying)
            mount.OrNull()?.Object.Get<SimpleMoveToTarget>()?.StartMove(false);
    }

    /// <summary>Lets the rider down into the group that he came from.</summary>
    public void GetOff(Transform rider, Transform group)
    {
        IsUnderWay = false;
        if (!mount.IsAlive())
            return;
        // he may still wait for it to come down
        if (rider.Parent != group)
        {
            var (place, turn) = (mount.Position, mount.Euler.Y);
            rider.SetParent(group);
            (rider.Position, rider.Euler, rider.LocalScale) = (place, new Vector3(0, turn, 0), Vector3.One);
            if (model.IsAlive())
            {
                model.LocalScale = mount.LocalScale;
                model.Object.Get<Animator>()?.Set("bRide", false);
            }
        }
        End();
    }

    public void End()
    {
        IsUnderWay = false;
        var carrier = Carrier;
        mount = null;
        carrier?.Object.DestroyNow();
    }

    IEnumerator Fly(SimpleMoveToTarget mover, Transform rider, Transform model, Action landed)
    {
        var place = mover.Transform;
        var heading = Maths.Facing((mover.destination - rider.Position) with { Y = 0 });
        var wings = place.Object.Get<Animator>();
        wings?.Set("bRun", true);
        GameUtil.FindChild(place, "shadow", true)?.Object.SetActive(false); // a disc that lies on the ground
        var facing = rider.Rotation;
        // whoever comes home begins high in the air, where nobody waits
        for (float part = StandsOnGround(rider) ? 0 : 1; part < 1; part = Next(part, ComeTime))
        {
            float left = 1 - part;
            place.Position = rider.Position + Vector3.Transform(ComesFrom * new Vector3(0, left * left, left), heading);
            place.Rotation = heading;
            rider.Rotation = Maths.BlendRound(facing, heading, part);
            yield return null;
        }

        var seat = GameUtil.FindChild(place, "RidePoint", true) ?? place;
        (place.Position, place.Rotation) = (rider.Position, heading);
        (place.LocalScale, model.LocalScale) = (model.LocalScale, Vector3.One);
        rider.SetParent(seat);
        (rider.LocalRotation, rider.LocalScale) = (Quaternion.Identity, Vector3.One);
        model.Object.Get<Animator>()?.Set("bRide", true);
        var ground = rider.LocalPosition;
        for (float part = 0; part < 1; part = Next(part, SitDownTime))
        {
            rider.LocalPosition = ground * (1 - part) + Above(part);
            yield return null;
        }
        rider.LocalPosition = Vector3.Zero;

        mover.StartMove(false);
        isFlying = true;
        float distance = Vector3.Distance(place.Position, mover.destination), speed = Speed * Math.Clamp(distance / LongWay, 1, 2);
        float height = Chance.Range(2f, 4) + distance * RiseAUnit, risen = 0;
        for (float time = 0; !mover.HasArrived; time += Clock.Delta)
        {
            float part = Math.Min(time / (height * SecondsAUnitUp), 1), rise = height * part * part * (3 - 2 * part);
            place.Position += new Vector3(0, rise - risen, 0);
            risen = rise;
            place.Rotation = heading;
            float left = Vector3.Distance(place.Position, mover.destination);
            mover.moveSpeed = speed * Math.Clamp(Math.Min(time / SpeedUpTime, left / SlowDownWithin), SlowestPart, 1);
            yield return null;
        }

        wings?.Set("bRun", false);
        place.Rotation = heading;
        var end = place.Position;
        for (float part = 0; part < 1; part = Next(part, GetOffTime))
        {
            place.Position = Maths.Blend(end, mover.destination, part);
            rider.LocalPosition = ground * part + Above(part);
            yield return null;
        }
        place.Position = mover.destination;
        landed();
    }

    static bool StandsOnGround(Transform rider) =>
        Physics.Ray(rider.Position + Vector3.UnitY, -Vector3.UnitY, 2, GameConst.GroundLayer, out _);

    static float Next(float part, float seconds) => part + Clock.Delta / seconds;

    static Vector3 Above(float part) => new(0, Hop * 4 * part * (1 - part), 0);
}
