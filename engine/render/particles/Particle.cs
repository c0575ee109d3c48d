namespace Engine;

/// <summary>One of the small pictures that a <see cref="ParticleView"/> has thrown out.</summary>
struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Life, Size, Turn;
    public Colour32 Colour;
}
