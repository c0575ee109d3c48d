using Engine.Lua;

namespace Engine;

/// <summary>
/// Small pictures that are thrown out, move and fade: sparks, petals, smoke. It plays whenever its object is active and
/// starts anew after a pause. Settings of two numbers are drawn between the two for each particle.
/// </summary>
[InContent, LuaBound]
public sealed partial class ParticleView : Renderer
{
    /// <summary>Seconds of one run.</summary>
    public float Duration = 5;

    public bool Loops = true;

    /// <summary>In the world's units and seconds; rotation and spin in degrees.</summary>
    public Vector2 Size = Vector2.One, Speed = new(1), Rotation, Spin, Life = new(2);

    /// <summary>They begin somewhere in a disc of this size across the object's upward axis.</summary>
    public float Radius = 0.5f;

    /// <summary>How far from the upward axis they fly, in degrees: 0 straight up, 180 to all sides.</summary>
    public float Spread = 20;

    /// <summary>How much of the world's pull counts.</summary>
    public float Gravity;

    /// <summary>How far they are blown about on their way.</summary>
    public float Sway;

    /// <summary>A second.</summary>
    public float Rate = 10;

    /// <summary>So many more at the beginning of each run.</summary>
    public int Burst;

    public int Most = 1000;

    /// <summary>Colours at the beginning and at the end of a life; the alpha fades in and out by itself.</summary>
    public Colour ColourFrom = Colour.White, ColourTo = Colour.White;

    /// <summary>The size at the end of a life, as a part of the first.</summary>
    public float Growth = 1;

    /// <summary>How long they are drawn along their way, in seconds of flight; 0 keeps them round.</summary>
    public float Stretch;

    /// <summary>They stay where they are when the object moves on.</summary>
    public bool StayBehind = true;

    /// <summary>Layers whose colliders stop particles; each hit is told to the object by "OnParticleHit", with the object that was hit.</summary>
    public int HitMask;

    public float StartSize { get => Size.Y; set => Size = new Vector2(value); }
    public float StartSpeed { get => Speed.Y; set => Speed = new Vector2(value); }
    public float StartRotation { get => Rotation.Y; set => Rotation = new Vector2(value); }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the run began.</summary>
    public float Time { get; private set; }

    public int Count => count;

    [LuaHidden]
    public override Bounds WorldBounds => new(least, most);

    public void SetStartSize(float least, float most) => Size = new Vector2(least, most);

    public void Play() => IsPlaying = true;

    /// <summary>No new ones come; those in flight go on.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Takes all particles away and starts the run from its beginning.</summary>
    public void Clear()
    {
        (Time, owed, count, hasBurst) = (0, 0, 0, false);
        (least, most) = (Transform.Position, Transform.Position);
    }

    /// <summary>Goes on by so many seconds at once; after five minutes every effect looks the same again.</summary>
    public void Advance(float seconds)
    {
        const float step = 1 / 30f, longest = 300;
        for (seconds = MathF.Min(seconds, longest); seconds > 0; seconds -= step)
            Step(MathF.Min(step, seconds));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        random ??= new Random(Chance.NewSeed());
        Clear();
        Play();
    }
}
