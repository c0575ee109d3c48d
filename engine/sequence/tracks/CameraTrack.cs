namespace Engine;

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
