namespace Engine;

public sealed partial class ParticleView
{
    const float Pull = -9.81f;

    Random? random;
    Particle[] particles = [];
    Vector3 least, most;
    float owed;
    int count;
    bool hasBurst;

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
        {
            // room for all that fly at the same time
            int usual = (int)MathF.Min(Rate * Life.Y + Burst + 4, Most);
            Array.Resize(ref particles, (int)Math.Min(Most, Math.Max(usual, count * 2L + 1)));
        }
        particles[count++] = new Particle
        {
            Position = place, Velocity = velocity, Life = MathF.Max(0.01f, Between(Life)), Size = Between(Size),
            Turn = Between(Rotation) * (MathF.PI / 180), Colour = colour,
        };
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
