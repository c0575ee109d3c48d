namespace Client;

/// <summary>Flies on three waves round the place where it began, and now and then in another manner.</summary>
[InContent]
public sealed class Bird : QVBehaviour
{
    const float TurnSpeed = 3;

    public int animCount = 2;
    /// <summary>Degrees a second along each wave, and how far it goes.</summary>
    public float speedX, speedY, speedZ, amplitudeX, amplitudeY, amplitudeZ;

    /// <summary>Turns to where it flies.</summary>
    public bool facesWay;

    Animator? anim;
    Vector3 angles, lastPosition;
    bool canChangeAnim;

    public override void MonoUpdate()
    {
        if (!anim.IsAlive())
            return;
        if (!anim.HasTag("NewAnim"))
        {
            canChangeAnim = true;
        }
        else if (canChangeAnim)
        {
            anim.Set("AnimNum", Chance.Range(0, animCount + 1));
            canChangeAnim = false;
        }
        var newPosition = Offset();
        var way = newPosition - lastPosition;
        Transform.Position += way;
        if (facesWay && way != Vector3.Zero)
            Transform.Rotation = Maths.Blend(Transform.Rotation, Maths.Facing(way), Clock.Delta * TurnSpeed);
        lastPosition = newPosition;
        angles = Angles.Wrap(angles + new Vector3(speedX, speedY, speedZ) * Clock.Delta);
    }

    protected override void OnCreated() => isReqUpdate = true;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        anim = Object.Get<Animator>();
        angles = new Vector3(Chance.Range(0, 360), Chance.Range(0, 360), Chance.Range(0, 360));
        lastPosition = Offset();
    }

    Vector3 Offset()
    {
        var radians = angles * (MathF.PI / 180);
        return new Vector3(MathF.Sin(radians.X) * amplitudeX, MathF.Sin(radians.Y) * amplitudeY, MathF.Sin(radians.Z) * amplitudeZ);
    }
}
