namespace Client;

/// <summary>Lets the particles of an effect grow and fly as its object is scaled.</summary>
[InContent, LuaBound]
public sealed class ParticlesSize : Component
{
    /// <summary>Leaves the particles as they are until the scripts size them.</summary>
    public bool isScaleStartSize;

    (ParticleView View, Vector2 Size, Vector2 Speed, Vector2 Rotation, float Gravity)[] particles = [];

    /// <summary>1 is the size in which the effect was made.</summary>
    public void ScaleParticleSystem(float scale)
    {
        foreach (var (view, size, speed, rotation, gravity) in particles)
        {
            if (view.IsAlive())
                (view.Size, view.Speed, view.Rotation, view.Gravity) = (size * scale, speed * scale, rotation * scale, gravity * scale);
        }
    }

    /// <summary>Draws each particle's size between the two.</summary>
    public void ScaleStartSize(float costMin, float costMax)
    {
        foreach (var view in Object.AllBelow<ParticleView>(inactive: true))
            view.SetStartSize(costMin, costMax);
    }

    protected override void OnFirstFrame()
    {
        if (isScaleStartSize)
            return;
        particles = [.. Object.AllBelow<ParticleView>(inactive: true).Select(view => (view, view.Size, view.Speed, view.Rotation, view.Gravity))];
        ScaleParticleSystem(Transform.WorldScale.X);
    }
}
