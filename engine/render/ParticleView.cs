using System.Runtime.InteropServices;
using Engine.Lua;

namespace Engine;

/// <summary>
/// Small pictures that are thrown out, move and fade: sparks, petals, smoke. It plays whenever its object is active and
/// starts anew after a pause. Settings of two numbers are drawn between the two for each particle.
/// </summary>
[InContent, LuaBound]
public sealed class ParticleView : Renderer
{
    /// <summary>Seconds of one run.</summary>
    public float Duration = 5;

    /// <summary>Begins again after each run.</summary>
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

    /// <summary>No more than this many are there at a time.</summary>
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

    /// <summary>One number for all: sets both ends of Size.</summary>
    public float StartSize { get => Size.Y; set => Size = new Vector2(value); }
    /// <summary>One number for all: sets both ends of Speed.</summary>
    public float StartSpeed { get => Speed.Y; set => Speed = new Vector2(value); }
    /// <summary>One number for all: sets both ends of Rotation.</summary>
    public float StartRotation { get => Rotation.Y; set => Rotation = new Vector2(value); }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the run began.</summary>
    public float Time { get; private set; }

    public int Count => count;

    [LuaHidden]
    public override Bounds WorldBounds => new(least, most);

    /// <summary>Sets the two ends of Size.</summary>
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
        MakeRoom(UsualCount);
        Clear();
        Play();
    }

    const float Pull = -9.81f;

    Random? random;
    Particle[] particles = [];
    Vector3 least, most;
    float owed;
    int count;
    bool hasBurst;

    /// <summary>So many fly at the same time.</summary>
    int UsualCount => (int)MathF.Min(Rate * Life.Y + Burst + 4, Most);

    /// <summary>Throws one out at a place in the world.</summary>
    public void Emit(Vector3 place, Vector3 velocity, Colour colour)
    {
        random ??= new Random(Chance.NewSeed());
        if (!StayBehind)
            (place, velocity) = (Transform.ToLocal(place), Vector3.Transform(velocity, Quaternion.Conjugate(Transform.Rotation)));
        Add(place, velocity, (Colour32)colour);
    }

    internal void Step(float seconds)
    {
        Throw(seconds);
        (least, most) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (int i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age < particle.Life && Move(ref particle, seconds))
            {
                least = Vector3.Min(least, particle.Position - new Vector3(particle.Size));
                most = Vector3.Max(most, particle.Position + new Vector3(particle.Size));
                continue;
            }
            particles[i--] = particles[--count];
        }
        if (count == 0)
            (least, most) = (Vector3.Zero, Vector3.Zero);
        if (count == 0 || !StayBehind)
            (least, most) = (Transform.ToWorld(least), Transform.ToWorld(most));
        (least, most) = (Vector3.Min(least, most), Vector3.Max(least, most));
    }

    /// <summary>Adds the particles as they look now.</summary>
    internal void Draw(ScenePicture picture, Colour32 tint)
    {
        var (place, turn, scale) = (Transform.Position, Transform.Rotation, Transform.WorldScale);
        for (int i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            float age = particle.Age / particle.Life;
            var colour = Colour.Blend(ColourFrom, ColourTo, age).ToVector() * particle.Colour.ToVector() * tint.ToVector();
            colour.W *= MathF.Min(1, MathF.Min(age * 8, (1 - age) * 3)); // nothing appears or vanishes at once
            var (position, velocity) = (particle.Position, particle.Velocity);
            if (!StayBehind)
                (position, velocity) = (place + Vector3.Transform(position * scale, turn), Vector3.Transform(velocity, turn));
            picture.Add(new Sprite(position, particle.Size * (1 + (Growth - 1) * age) * scale.X, velocity * Stretch, particle.Turn,
                Colour32.From(colour)));
        }
    }

    void Throw(float seconds)
    {
        if (!IsPlaying)
            return;
        Time += seconds;
        if (!hasBurst)
        {
            hasBurst = true;
            owed += Burst;
        }
        owed = MathF.Min(owed + Rate * seconds, Most);
        if (Time >= Duration)
        {
            (Time, hasBurst, IsPlaying) = (Loops ? Time % MathF.Max(Duration, 0.01f) : Time, !Loops, Loops);
        }
        for (; owed >= 1; owed--)
            Throw();
    }

    void Throw()
    {
        float angle = Between(0, MathF.Tau), radius = Radius * MathF.Sqrt(Between(0, 1));
        var place = new Vector3(MathF.Cos(angle) * radius, 0, MathF.Sin(angle) * radius);
        // even over the part of the sphere that the spread allows
        float up = Between(MathF.Cos(Spread * (MathF.PI / 180)), 1), side = MathF.Sqrt(MathF.Max(0, 1 - up * up)), around = Between(0, MathF.Tau);
        var velocity = new Vector3(MathF.Cos(around) * side, up, MathF.Sin(around) * side) * Between(Speed);
        if (StayBehind)
            (place, velocity) = (Transform.ToWorld(place), Vector3.Transform(velocity, Transform.Rotation));
        Add(place, velocity, Colour32.White);
    }

    void Add(Vector3 place, Vector3 velocity, Colour32 colour)
    {
        if (count >= Most)
            return;
        if (count == particles.Length)
            MakeRoom(Math.Max(UsualCount, count * 2L + 1));
        particles[count++] = new Particle
        {
            Position = place, Velocity = velocity, Life = MathF.Max(0.01f, Between(Life)), Size = Between(Size),
            Turn = Between(Rotation) * (MathF.PI / 180), Colour = colour,
        };
    }

    void MakeRoom(long flying)
    {
        if (particles.Length < flying)
            Array.Resize(ref particles, (int)Math.Min(Most, flying));
    }

    /// <summary>False when it has struck something.</summary>
    bool Move(ref Particle particle, float seconds)
    {
        particle.Velocity.Y += Pull * Gravity * seconds;
        particle.Turn += Between(Spin) * (MathF.PI / 180) * seconds;
        var way = particle.Velocity * seconds;
        if (Sway != 0)
        {
            float phase = particle.Life * 50 + particle.Age * 2;
            way += new Vector3(MathF.Sin(phase), 0, MathF.Cos(phase * 0.8f)) * (Sway * seconds);
        }
        if (HitMask != 0 && Strikes(particle.Position, way))
            return false;
        particle.Position += way;
        return true;
    }

    bool Strikes(Vector3 from, Vector3 way)
    {
        if (!StayBehind)
            (from, way) = (Transform.ToWorld(from), Vector3.Transform(way, Transform.Rotation));
        if (!Physics.Ray(from, way, way.Length(), HitMask, out var hit))
            return false;
        // the effect's own components may stand above the particles
        for (var at = Transform; at != null && at.Object.Send("OnParticleHit", hit.Object) == 0; at = at.Parent) { }
        return true;
    }

    float Between(Vector2 range) => range.X == range.Y ? range.X : Between(range.X, range.Y);

    float Between(float low, float high) => low + (high - low) * random!.NextSingle();
}

/// <summary>One of the small pictures that a <see cref="ParticleView"/> has thrown out.</summary>
struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Life, Size, Turn;
    public Colour32 Colour;
}

/// <summary>Moves all particles on, as part of the animation.</summary>
static class Particles
{
    public static void Run()
    {
        float seconds = Clock.Delta;
        if (seconds <= 0)
            return;
        var all = Renderers.All;
        for (int i = 0; i < all.Length; i++)
        {
            if (all[i] is ParticleView view)
                view.Step(seconds);
        }
    }
}

/// <summary>A particle as the graphics card reads it; see sprites.vert.</summary>
/// <param name="Along">Drawn long in this direction; nothing for a round one.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct Sprite(Vector3 Position, float Size, Vector3 Along, float Turn, Colour32 Colour);
