namespace Client;

/// <summary>Lists the moving parts of an effect for whoever makes it.</summary>
[InContent]
public sealed class EffectTest : Component
{
    public Animator[] animations = [];
    public ParticleView[] particleSystems = [];
}
