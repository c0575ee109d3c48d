namespace Client;

/// <summary>A force that leads a <see cref="Vehicle"/> on the same object.</summary>
public abstract class Steering : Component
{
    public float weight = 1;

    public virtual Vector3 Force() => Vector3.Zero;
}

/// <summary>Adds up the forces on it, a few times a second. Whoever moves it asks for the acceleration.</summary>
[InContent]
public class Vehicle : Component
{
    public float maxSpeed = 10, maxForce = 100, mass = 1;
    /// <summary>In seconds.</summary>
    public float computeInterval = 0.2f;
    public Vector3 acceleration;
    /// <summary>For whoever moves it: how fast it goes, how much of that it keeps in a second, and whether it stays on its height.</summary>
    public Vector3 velocity;
    public float damping = 0.9f;
    public bool isIgnoreY = true;

    Steering[] steerings = [];
    float m_time;

    protected override void OnFirstFrame() => steerings = [.. Object.Components.OfType<Steering>()];

    protected override void OnFrame()
    {
        m_time += Clock.Delta;
        if (m_time <= computeInterval)
            return;
        m_time = 0;
        var force = Vector3.Zero;
        foreach (var steering in steerings)
        {
            if (steering.IsAlive() && steering.Enabled)
                force += steering.Force() * steering.weight;
        }
        acceleration = Maths.Limit(force, maxForce) / mass;
    }
}

/// <summary>Knows which vehicles are near.</summary>
[InContent]
public sealed class QVRadar : Component
{
    public readonly List<SceneObject> neighbors = [];

    /// <summary>Seconds between two looks.</summary>
    public float checkInterval = 0.3f;
    public float detectRadius = 10;
    [LayerNames]
    public int detectLayer;

    float m_timer;

    protected override void OnFrame()
    {
        m_timer += Clock.Delta;
        if (m_timer <= checkInterval)
            return;
        m_timer = 0;
        neighbors.Clear();
        foreach (var met in Physics.Overlap(Transform.Position, detectRadius, detectLayer))
        {
            if (met.Object.Get<Vehicle>() != null)
                neighbors.Add(met.Object);
        }
    }
}
