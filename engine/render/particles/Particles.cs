namespace Engine;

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
