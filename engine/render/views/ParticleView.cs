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

    public bool Loops = true;

    public Vector2 Size = Vector2.One, Speed = new(1), Rotation, Life = new(2);

    /// <summary>How much of the world's pull counts.</summary>
    public float Gravity;

    /// <summary>A second.</summary>
    public float Rate = 10;

    public int Most = 1000;

    public float StartSize { get => Size.Y; set => Size = new Vector2(value); }
    public float StartSpeed { get => Speed.Y; set => Speed = new Vector2(value); }
    public float StartRotation { get => Rotation.Y; set => Rotation = new Vector2(value); }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the run began.</summary>
    public float Time { get; private set; }

    [LuaHidden]
    public override Bounds WorldBounds => new(Transform.Position, Transform.Position);

    public void SetStartSize(float least, float most) => Size = new Vector2(least, most);

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    /// <summary>Takes all particles away and starts the run from its beginning.</summary>
    public void Clear() => Time = 0;

    /// <summary>Goes on by so many seconds at once.</summary>
    public void Advance(float seconds) => Time += seconds;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Clear();
        Play();
    }
}
