namespace Engine;

/// <summary>A state that is being played: how far it is, and the events it passes.</summary>
struct AnimPlay(AnimState state, Clip? clip)
{
    public readonly AnimState State = state;
    public readonly Clip? Clip = clip;

    /// <summary>Seconds of the clip, counted on over its repetitions.</summary>
    public float Time;

    public readonly bool HasEnded => Clip == null || Time >= Clip.Length;

    readonly float PlaceInClip => Clip is not { Length: > 0 } ? 0 : State.Loops ? Time % Clip.Length : MathF.Min(Time, Clip.Length);

    public readonly void Sample(Rig rig, Span<JointPlace> pose)
    {
        if (Clip == null)
            rig.Rest(pose);
        else
            Clip.Sample(PlaceInClip, pose);
    }

    /// <summary>Whoever stands walks on the spot; what is faster than legs can be was put somewhere else.</summary>
    static float StepsFor(float part) => part is < 0.02f or > 6 ? 1 : Math.Clamp(part, 0.3f, 2.5f);

    /// <summary>Goes on by some seconds and calls each event once for every pass of the clip, however long the frame.</summary>
    /// <param name="speed">How fast the object really moves: a clip that goes over the ground keeps step with it.</param>
    /// <param name="target">Whose components hear of the events; nobody without it.</param>
    public void Advance(float seconds, float speed, SceneObject? target)
    {
        float before = Time;
        Time += seconds * State.Speed * (Clip is { Pace: > 0 } walk ? StepsFor(speed / walk.Pace) : 1);
        if (target == null || Clip is not { Length: > 0, Events.Length: > 0 } clip || Time <= before)
            return;
        int first = (int)(before / clip.Length), last = State.Loops ? (int)(Time / clip.Length) : 0;
        for (int pass = State.Loops ? first : 0; pass <= last; pass++)
        {
            foreach (var happens in clip.Events)
            {
                float at = pass * clip.Length + happens.Time;
                // the first instant belongs to the first step, or an event at 0 would never come
                if ((at > before || at == 0 && before == 0) && at <= Time)
                    target.Send(happens.Method, happens.Text);
            }
        }
    }
}
