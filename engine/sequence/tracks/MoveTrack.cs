namespace Engine;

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
