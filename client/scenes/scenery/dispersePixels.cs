namespace Client;

/// <summary>
/// Dissolves things into drifting dust, which takes their colours. It works whenever it is switched on, and then takes what it
/// has dissolved out of the scene.
/// </summary>
[InContent]
public sealed class dispersePixels : Component
{
    const int UsualParticles = 1500;
    const float Drift = 0.6f, Rise = 0.9f;

    public List<SceneObject?> targetObject = [];

    /// <summary>Dust comes only from what this camera sees from the front; without one from all sides.</summary>
    public Camera? mainCamera;

    /// <summary>Seconds until the dust has gone, and what was dissolved with it.</summary>
    public float destroyDelay = 3;

    /// <summary>How much dust each of the targets makes.</summary>
    public List<int> maxParticles = [];

    public float maxParticlesMultiplier = 1;

    protected override void OnEnabled()
    {
        for (int i = 0; i < targetObject.Count; i++)
        {
            if (targetObject[i].IsAlive())
                Dissolve(targetObject[i]!, (int)((i < maxParticles.Count ? maxParticles[i] : UsualParticles) * maxParticlesMultiplier));
        }
    }

    void Dissolve(SceneObject target, int count)
    {
        var views = target.AllBelow<ModelView>().Where(view => view.IsOn && view.Mesh != null).ToArray();
        if (views.Length == 0 || count < 1)
            return;
        var dust = new SceneObject(target.Name + " dust").Add<ParticleView>();
        // sparks would only make brighter what is behind them
        dust.Originals = [new Material(new Shader("Effect/Dust", ShaderProgram.Effect, Shader.ClearQueue) { Blending = Blending.Mix })];
        (dust.Rate, dust.Most, dust.Size) = (0, count, new Vector2(0.03f, 0.07f));
        (dust.Life, dust.Sway, dust.Growth) = (new Vector2(destroyDelay * 0.4f, destroyDelay), 0.25f, 0.4f);
        // the shadow on the ground just goes
        var solid = Array.FindAll(views, view => view.Originals.TrueForAll(material => material.Queue < Shader.ClearQueue));
        foreach (var view in solid)
        {
            foreach (var point in SurfacePoints.Sample(view, count / solid.Length))
            {
                if (mainCamera.IsAlive() && Vector3.Dot(point.Normal, point.Position - mainCamera.Transform.Position) > 0)
                    continue;
                var velocity = point.Normal * Chance.Range(0, Drift) + Vector3.UnitY * Chance.Range(0.1f, Rise);
                dust.Emit(point.Position, velocity, point.Colour);
            }
        }
        Array.ForEach(views, view => view.Enabled = false);
        dust.Object.DestroyLater(destroyDelay);
        target.DestroyLater(destroyDelay);
    }
}
