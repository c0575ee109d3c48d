using System.Text.Json.Nodes;

namespace Engine;

// A skeleton's movements: the clip, the skeleton that it moves, and a clip that is being played.

/// <summary>A movement of a skeleton, sampled at even steps when it is loaded, so that playing needs no search for keys.</summary>
public sealed class Clip
{
    /// <summary>Samples a second, as a model reader takes them.</summary>
    public const int Rate = 30;

    readonly JointPlace[] places;
    readonly int lastFrame;

    /// <param name="places">All joints of the first frame, then all of the next; the last frame lies at the clip's end.</param>
    public Clip(string name, float length, int jointCount, JointPlace[] places, ClipExtras? extras = null)
    {
        if (jointCount < 1 || places.Length < jointCount || places.Length % jointCount != 0)
            throw new ArgumentException($"The clip \"{name}\" has {places.Length} places, which are no whole frames of {jointCount} joints.");
        (Name, Length, JointCount, this.places) = (name, length, jointCount, places);
        lastFrame = places.Length / jointCount - 1;
        Events = [.. (extras?.Events ?? []).OrderBy(happens => happens.Time)];
        Pace = extras?.Pace ?? 0;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public int JointCount { get; }
    public ClipEvent[] Events { get; }

    /// <summary>Units a second that the feet go over the ground; 0 when the clip stays where it is.</summary>
    public float Pace { get; }

    /// <summary>Writes where all joints are at a time from 0 to <see cref="Length"/>.</summary>
    public void Sample(float time, Span<JointPlace> pose)
    {
        float at = Length > 0 ? Math.Clamp(time / Length, 0, 1) * lastFrame : 0;
        int frame = Math.Min((int)at, lastFrame);
        var before = places.AsSpan(frame * JointCount, JointCount);
        var after = places.AsSpan(Math.Min(frame + 1, lastFrame) * JointCount, JointCount);
        float part = at - frame;
        for (int i = 0; i < before.Length; i++)
            pose[i] = JointPlace.Blend(before[i], after[i], part);
    }
}

/// <summary>A marked method that a clip calls with a text when it gets to a time in seconds.</summary>
public readonly record struct ClipEvent(float Time, string Method, string Text);

/// <summary>What a model file says about a clip beside its movements: it stands among the extras of the animation.</summary>
/// <param name="Pace">See <see cref="Clip.Pace"/>.</param>
public sealed record ClipExtras(ClipEvent[] Events, float Pace = 0)
{
    public JsonNode ToJson() => new JsonObject
    {
        ["pace"] = Pace,
        ["events"] = new JsonArray([.. Events.Select(happens =>
            new JsonObject { ["time"] = happens.Time, ["method"] = happens.Method, ["text"] = happens.Text })]),
    };

    public static ClipExtras From(JsonNode? extras)
    {
        var said = extras as JsonObject;
        return new ClipExtras([.. (said?["events"] as JsonArray ?? []).OfType<JsonObject>().Select(happens =>
            new ClipEvent((float?)happens["time"] ?? 0, (string?)happens["method"] ?? "", (string?)happens["text"] ?? ""))], (float?)said?["pace"] ?? 0);
    }
}

/// <summary>A value over time that runs smoothly through its keys and holds the first and the last beyond them.</summary>
public sealed class Curve
{
    readonly record struct Key(float Time, float Value, float InSlope, float OutSlope);

    readonly List<Key> keys = [];

    public Curve(params ReadOnlySpan<(float Time, float Value)> keys)
    {
        foreach (var (time, value) in keys)
            AddKey(time, value);
    }

    public int Count => keys.Count;

    /// <summary>0 without keys.</summary>
    public float LastTime => keys.Count > 0 ? keys[^1].Time : 0;

    /// <summary>Slopes are in value a second; without them the curve is flat at its key.</summary>
    public void AddKey(float time, float value, float inSlope = 0, float outSlope = 0)
    {
        int at = keys.FindLastIndex(key => key.Time <= time) + 1;
        keys.Insert(at, new Key(time, value, inSlope, outSlope));
    }

    public void RemoveKey(int index) => keys.RemoveAt(index);

    public float At(float time)
    {
        if (keys.Count == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        int next = 1;
        while (next < keys.Count && keys[next].Time <= time)
            next++;
        if (next == keys.Count)
            return keys[^1].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        float length = to.Time - from.Time, s = (time - from.Time) / length, s2 = s * s, s3 = s2 * s;
        return (2 * s3 - 3 * s2 + 1) * from.Value + (s3 - 2 * s2 + s) * length * from.OutSlope
            + (3 * s2 - 2 * s3) * to.Value + (s3 - s2) * length * to.InSlope;
    }
}

/// <summary>
/// The skeleton of a model and its clips. Everything is in the engine's left-handed axes: whoever reads a right-handed file
/// mirrors positions, rotations and matrices first.
/// </summary>
public sealed class Rig
{
    public const int MostJoints = 256;

    readonly JointPlace[] rest;
    readonly Matrix4x4[] inverseBinds;
    readonly int[] parents;

    /// <param name="parents">The index of each joint's parent, which comes before it, or −1.</param>
    /// <param name="rest">Where the joints are while no clip plays.</param>
    /// <param name="inverseBinds">From points of the resting mesh to points as the joint sees them.</param>
    public Rig(string[] joints, int[] parents, JointPlace[] rest, Matrix4x4[] inverseBinds, IEnumerable<Clip>? clips = null)
    {
        if (joints.Length > MostJoints)
            throw new ArgumentException($"A skeleton has at most {MostJoints} joints, not {joints.Length}.");
        if (parents.Length != joints.Length || rest.Length != joints.Length || inverseBinds.Length != joints.Length)
            throw new ArgumentException($"A skeleton of {joints.Length} joints needs as many parents, places and matrices.");
        for (int i = 0; i < parents.Length; i++)
        {
            if (parents[i] >= i)
                throw new ArgumentException($"The joint \"{joints[i]}\" comes before its parent.");
        }
        (Joints, this.parents, this.rest, this.inverseBinds) = (joints, parents, rest, inverseBinds);
        Clips = (clips ?? []).ToDictionary(clip => clip.Name);
        if (Clips.Values.FirstOrDefault(clip => clip.JointCount != joints.Length) is { } odd)
            throw new ArgumentException($"The clip \"{odd.Name}\" moves {odd.JointCount} joints, the skeleton has {joints.Length}.");
    }

    public IReadOnlyList<string> Joints { get; }
    public int JointCount => parents.Length;
    public IReadOnlyDictionary<string, Clip> Clips { get; }

    public void Rest(Span<JointPlace> pose) => rest.CopyTo(pose);

    /// <summary>Turns a pose into the matrices that move the resting mesh into it, in the model's own space.</summary>
    public void ToMatrices(Span<JointPlace> pose, Span<Matrix4x4> joints)
    {
        for (int i = 0; i < parents.Length; i++)
        {
            // the pose becomes one as seen from the model: parents come first and are done already
            if (parents[i] >= 0)
            {
                ref readonly var parent = ref pose[parents[i]];
                pose[i] = new JointPlace(parent.Position + Vector3.Transform(pose[i].Position, parent.Rotation),
                    parent.Rotation * pose[i].Rotation);
            }
            var place = Matrix4x4.CreateFromQuaternion(pose[i].Rotation);
            place.Translation = pose[i].Position;
            joints[i] = inverseBinds[i] * place;
        }
    }
}

/// <summary>Where a joint is, as seen from its parent.</summary>
public readonly record struct JointPlace(Vector3 Position, Quaternion Rotation)
{
    /// <summary>The straight blend of rotations: close enough for near poses and much cheaper than the spherical one.</summary>
    public static JointPlace Blend(in JointPlace from, in JointPlace to, float part) =>
        new(Vector3.Lerp(from.Position, to.Position, part), Quaternion.Lerp(from.Rotation, to.Rotation, part));
}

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
