namespace Engine;

// What a story is made of: a track moves one thing, and its clips say when.

/// <summary>A kind of track, which holds clips of one class.</summary>
public abstract class SequenceTrack
{
    public abstract Type ClipType { get; }
}

public abstract class SequenceTrack<TClip> : SequenceTrack where TClip : ClipAsset
{
    public sealed override Type ClipType => typeof(TClip);
}

/// <summary>What content says about a clip. It is shared; what one run needs to remember stands in the play.</summary>
public abstract class ClipAsset
{
    /// <summary>Called once for each run.</summary>
    public abstract ClipPlay MakePlay(SequencePlayer player);
}

/// <summary>A clip in one run of its sequence.</summary>
public abstract class ClipPlay
{
    /// <summary>From its start to its end, once a frame. Both times are in seconds, counted from its own start.</summary>
    public abstract void OnFrame(float time, float duration);

    /// <summary>Once, when the sequence has gone past the clip, even if no frame fell into it.</summary>
    public virtual void OnPassed(float duration) { }

    /// <summary>The run is over.</summary>
    public virtual void OnEnd() { }
}

/// <summary>Leads to an object below the player, "a/b"; "." is the player's own.</summary>
public readonly record struct NodePath(string? Path) : IParsable<NodePath>
{
    public Transform? In(SequencePlayer player) => Path switch
    {
        null or "" => null,
        "." => player.Transform,
        _ => player.Transform.Find(Path),
    };

    static NodePath IParsable<NodePath>.Parse(string text, IFormatProvider? format) => new(text);

    static bool IParsable<NodePath>.TryParse(string? text, IFormatProvider? format, out NodePath path)
    {
        path = new NodePath(text);
        return text != null;
    }
}

/// <summary>Shows an object while the clip lasts.</summary>
[InContent]
public sealed class ActivateTrack : SequenceTrack<ActivateClip>;

public sealed class ActivateClip : ClipAsset
{
    public NodePath Target;

    /// <summary>It stays afterwards.</summary>
    public bool Stays;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(ActivateClip clip, SequencePlayer player) : ClipPlay
    {
        public override void OnFrame(float time, float duration) => clip.Target.In(player)?.Object.SetActive(true);

        public override void OnPassed(float duration) => clip.Target.In(player)?.Object.SetActive(clip.Stays);
    }
}

/// <summary>Sets a parameter of an animator: one value when the clip begins, and another one when it ends.</summary>
[InContent]
public sealed class AnimatorTrack : SequenceTrack<AnimatorClip>;

public sealed class AnimatorClip : ClipAsset
{
    /// <summary>The animator stands there or below.</summary>
    public NodePath Target;

    public string Parameter = "";
    public float Value = 1;
    public float? Afterwards;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(AnimatorClip clip, SequencePlayer player) : ClipPlay
    {
        bool isSet;

        public override void OnFrame(float time, float duration)
        {
            if (isSet || clip.Target.In(player)?.Object.Below<Animator>(inactive: false) is not { } animator)
                return;
            isSet = true;
            animator.Set(clip.Parameter, clip.Value);
        }

        public override void OnPassed(float duration)
        {
            OnFrame(duration, duration);
            if (clip.Afterwards is { } value)
                clip.Target.In(player)?.Object.Below<Animator>(inactive: false)?.Set(clip.Parameter, value);
        }
    }
}

/// <summary>
/// Shots of one camera: each clip leads it from a place to another, both within its parent, while it looks at somebody. The
/// camera is switched on with its first clip.
/// </summary>
[InContent]
public sealed class CameraTrack : SequenceTrack<CameraClip>;

public sealed class CameraClip : ClipAsset
{
    public NodePath Camera, LookAt;

    /// <summary>From what is looked at, as it stands, to the point in the middle of the picture.</summary>
    public Vector3 Offset = new(0, 1.4f, 0);

    public Vector3 From;
    public Vector3? To;
    public float Fov = 40, ToFov;

    /// <summary>How far it drifts, as if somebody held it.</summary>
    public float Sway = 0.03f;

    public Ease Ease = Ease.SineInOut;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(CameraClip clip, SequencePlayer player) : ClipPlay
    {
        public override void OnFrame(float time, float duration)
        {
            if (clip.Camera.In(player)?.Object.Get<Camera>() is not { } camera)
                return;
            camera.Object.SetActive(true);
            float part = Easing.At(clip.Ease, time / duration), now = (float)player.Time;
            var drift = clip.Sway * new Vector3(MathF.Sin(now * 0.9f), MathF.Sin(now * 1.3f + 1) * 0.7f, MathF.Sin(now * 0.7f + 2));
            camera.Transform.LocalPosition = Vector3.Lerp(clip.From, clip.To ?? clip.From, part) + drift;
            camera.Fov = clip.ToFov > 0 ? Maths.Blend(clip.Fov, clip.ToFov, part) : clip.Fov;
            if (clip.LookAt.In(player) is { } seen)
                camera.Transform.LookAt(seen.Position + clip.Offset);
        }

        public override void OnPassed(float duration) => OnFrame(duration, duration);
    }
}

/// <summary>Leads an object from place to place within its parent, and turns it.</summary>
[InContent]
public sealed class MoveTrack : SequenceTrack<MoveClip>;

public sealed class MoveClip : ClipAsset
{
    public NodePath Target;

    /// <summary>Without these it starts, or stays, where it is.</summary>
    public Vector3? From, To, FromEuler, ToEuler;

    /// <summary>Looks where it goes.</summary>
    public bool FacesWay;

    public Ease Ease = Ease.SineInOut;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(MoveClip clip, SequencePlayer player) : ClipPlay
    {
        /// <summary>Degrees a second.</summary>
        const float TurnSpeed = 360;

        Transform? target;
        Vector3 from;
        Quaternion turnedFrom;

        public override void OnFrame(float time, float duration)
        {
            if (!target.IsAlive() && !Begin())
                return;
            float part = Easing.At(clip.Ease, time / duration);
            if (clip.To is { } to)
            {
                var before = target!.LocalPosition;
                target.LocalPosition = Vector3.Lerp(from, to, part);
                var way = (to - from) with { Y = 0 };
                if (clip.FacesWay && way.LengthSquared() > 1e-4f && before != target.LocalPosition)
                    target.LocalEuler = new Vector3(0, Angles.Towards(target.LocalEuler.Y, Angles.FromRotation(Maths.Facing(way)).Y, TurnSpeed * Clock.Delta), 0);
            }
            if (clip.ToEuler is { } euler)
                target!.LocalRotation = Quaternion.Slerp(turnedFrom, Angles.ToRotation(euler), part);
        }

        public override void OnPassed(float duration) => OnFrame(duration, duration);

        bool Begin()
        {
            if (clip.Target.In(player) is not { } found)
                return false;
            target = found;
            from = found.LocalPosition = clip.From ?? found.LocalPosition;
            turnedFrom = found.LocalRotation = clip.FromEuler is { } euler ? Angles.ToRotation(euler) : found.LocalRotation;
            return true;
        }
    }
}

/// <summary>Plays a sound from where the clip begins to where it ends.</summary>
[InContent]
public sealed class SoundTrack : SequenceTrack<SoundTrackClip>;

public sealed class SoundTrackClip : ClipAsset
{
    public SoundClip? Sound;
    public float Volume = 1;

    public override ClipPlay MakePlay(SequencePlayer player) => new Play(this, player);

    sealed class Play(SoundTrackClip clip, SequencePlayer player) : ClipPlay
    {
        /// <summary>Sounds go quiet instead of breaking off.</summary>
        const float FadeSeconds = 0.5f;

        SoundSource? source;

        public override void OnFrame(float time, float duration)
        {
            if (source == null)
            {
                source = new SceneObject("Sound", player.Transform).Add<SoundSource>();
                source.Clip = clip.Sound;
                source.Play();
            }
            source.Volume = clip.Volume * Math.Min(1, (duration - time) / FadeSeconds);
        }

        public override void OnPassed(float duration) => OnEnd();

        public override void OnEnd()
        {
            if (source.IsAlive())
                source.Object.DestroyLater();
        }
    }
}
