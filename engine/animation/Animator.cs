using Engine.Lua;

namespace Engine;

/// <summary>
/// Plays the clips of a model: parameters lead from state to state. While a change runs, the current state is the one being
/// left. What is played starts afresh whenever the object becomes active; the values of the parameters stay.
/// </summary>
[InContent, LuaBound]
public sealed class Animator : Component
{
    static readonly JointPlace[] Pose = new JointPlace[Rig.MostJoints], Other = new JointPlace[Rig.MostJoints];

    /// <summary>For poses that changes go on from. Few need one at the same time.</summary>
    static readonly Stack<JointPlace[]> Spare = [];

    AnimController? controller;
    Rig? rig;
    float[] values = [];
    AnimPlay current, next;
    JointPlace[]? frozen;
    float fade, fadeLength;
    Vector3 lastPlace;

    /// <summary>Scale of its time; 0 holds the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Parameters that both controllers know keep their values in an exchange.</summary>
    public AnimController? Controller
    {
        get => controller;
        set
        {
            if (controller == value)
                return;
            float[] old = values;
            values = [.. value?.Parameters.Select(parameter =>
                controller?.NumberOf(Hash(parameter.Name)) is { } number and >= 0 ? old[number] : parameter.Start) ?? []];
            controller = value;
            Restart();
        }
    }

    /// <summary>The skeleton it moves: that of the first skinned mesh here or below, unless somebody sets another.</summary>
    [LuaHidden]
    public Rig? Rig
    {
        get => rig;
        set
        {
            if (rig == value)
                return;
            rig = value;
            Restart();
        }
    }

    /// <summary>A number that stands for a name, the same in every run.</summary>
    public static int Hash(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public void Set(string parameter, bool value) => Set(Hash(parameter), value ? 1f : 0);

    [LuaHidden]
    public void Set(string parameter, int value) => Set(Hash(parameter), (float)value);

    public void Set(string parameter, float value) => Set(Hash(parameter), value);

    public void Set(int parameter, bool value) => Set(parameter, value ? 1f : 0);

    [LuaHidden]
    public void Set(int parameter, int value) => Set(parameter, (float)value);

    /// <summary>An unknown parameter is passed over.</summary>
    public void Set(int parameter, float value)
    {
        if (controller?.NumberOf(parameter) is { } number and >= 0)
            values[number] = value;
    }

    /// <summary>Sets a trigger, which stays set until a change uses it.</summary>
    public void Fire(string trigger) => Set(trigger, 1f);

    public void Fire(int trigger) => Set(trigger, 1f);

    public bool GetBool(string parameter) => GetFloat(Hash(parameter)) != 0;

    public bool GetBool(int parameter) => GetFloat(parameter) != 0;

    public int GetInt(string parameter) => (int)GetFloat(Hash(parameter));

    public int GetInt(int parameter) => (int)GetFloat(parameter);

    /// <summary>An unknown parameter counts as 0.</summary>
    public float GetFloat(int parameter) =>
        controller?.NumberOf(parameter) is { } number and >= 0 ? values[number] : 0;

    /// <param name="path">Machine and state, in the letter case of the controller: "ComboMachine.attack_01".</param>
    public bool IsInState(string path, int layer = 0) => layer == 0 && current.State?.Path == path;

    /// <summary>A change leads there and is not over yet.</summary>
    public bool IsEntering(string path) => next.State?.Path == path;

    /// <summary>Whether the current state has this tag. There is only layer 0.</summary>
    public bool HasTag(string tag, int layer = 0) => layer == 0 && current.State?.Tag == tag;

    /// <summary>On the way to another state.</summary>
    public bool IsChanging(int layer = 0) => layer == 0 && next.State != null;

    /// <summary>Writes for each joint of the rig the matrix that moves the resting mesh, in the model's own space.</summary>
    [LuaHidden]
    public void WritePose(Span<Matrix4x4> joints)
    {
        if (rig == null)
            throw new InvalidOperationException($"\"{Name}\" has no skeleton to pose.");
        var pose = Pose.AsSpan(0, rig.JointCount);
        Sample(rig, pose);
        rig.ToMatrices(pose, joints);
    }

    /// <summary>
    /// One animation step: the playing clips go on, then parameters and ended clips lead elsewhere. A change that begins here
    /// is still running in the late phase, and one that ends here leaves its state alone until the next step.
    /// </summary>
    internal void Step()
    {
        float seconds = Clock.Delta * Speed;
        if (current.State == null || Speed == 0)
            return;
        bool wasChanging = next.State != null;
        float speed = SpeedOverGround();
        if (wasChanging)
        {
            // what is being left goes on moving, but its events no longer count
            current.Advance(seconds, speed, null);
            fade += seconds;
            next.Advance(seconds, speed, Object);
            if (next.State != null && fade >= fadeLength) // an event may have set the unit up anew
                Arrive();
        }
        else
        {
            current.Advance(seconds, speed, Object);
        }
        if (IsOn)
            FollowChanges(mayEnd: !wasChanging);
    }

    protected override void OnEnabled()
    {
        Restart();
        Animators.Add(this);
    }

    protected override void OnDisabled()
    {
        for (int i = 0; i < values.Length; i++)
        {
            if (controller!.Parameters[i].IsTrigger)
                values[i] = 0;
        }
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        var from = (Animator)original;
        (Speed, Rig, Controller) = (from.Speed, from.rig, from.controller);
    }

    void Restart()
    {
        rig ??= Object.Below<SkinnedView>(inactive: true)?.Mesh?.Rig;
        current = controller == null ? default : Play(controller.Start);
        next = default;
        Unfreeze();
        lastPlace = Transform.Position;
    }

    /// <summary>Units a second since the last step, in the measure of the model.</summary>
    float SpeedOverGround()
    {
        var way = Transform.Position - lastPlace;
        lastPlace += way;
        float size = Transform.WorldScale.Y * Clock.Delta;
        return size > 0 ? new Vector2(way.X, way.Z).Length() / size : 0;
    }

    AnimPlay Play(AnimState state) => new(state, rig?.Clips.GetValueOrDefault(state.Clip));

    void Arrive()
    {
        current = next;
        next = default;
        Unfreeze();
    }

    void Unfreeze()
    {
        if (frozen != null)
            Spare.Push(frozen);
        frozen = null;
    }

    void FollowChanges(bool mayEnd)
    {
        var from = next.State ?? current.State;
        foreach (var change in from?.Changes ?? [])
        {
            if (change.AtEnd && !(mayEnd && current.HasEnded) || !Holds(change))
                continue;
            foreach (var condition in change.Conditions)
            {
                if (controller!.Parameters[condition.Parameter].IsTrigger)
                    values[condition.Parameter] = 0;
            }
            Begin(change);
            return;
        }
    }

    bool Holds(AnimChange change)
    {
        foreach (var condition in change.Conditions)
        {
            if (values[condition.Parameter] != condition.Value)
                return false;
        }
        return true;
    }

    /// <summary>A change that is cut short by the next one goes on from the pose it had reached.</summary>
    void Begin(AnimChange change)
    {
        if (next.State != null)
        {
            if (rig != null)
                Sample(rig, Pose);
            Arrive();
            if (rig != null)
            {
                frozen = Spare.TryPop(out var spare) ? spare : new JointPlace[Rig.MostJoints];
                Pose.AsSpan(0, rig.JointCount).CopyTo(frozen);
            }
        }
        next = Play(change.Target);
        (fade, fadeLength) = (0, change.Fade);
    }

    void Sample(Rig rig, Span<JointPlace> pose)
    {
        if (frozen != null)
            frozen.AsSpan(0, rig.JointCount).CopyTo(pose);
        else
            current.Sample(rig, pose);
        if (next.State == null)
            return;
        next.Sample(rig, Other);
        float part = fadeLength > 0 ? Math.Clamp(fade / fadeLength, 0, 1) : 1;
        for (int i = 0; i < rig.JointCount; i++)
            pose[i] = JointPlace.Blend(pose[i], Other[i], part);
    }
}

/// <summary>The animators that the frame moves on, in the order in which they were enabled.</summary>
static class Animators
{
    static readonly HookRun Steps = new(static _ => 0, static component => ((Animator)component).Step());

    public static void Add(Animator animator) => Steps.Add(animator);

    public static void Run() => Steps.Run();

    public static void Reset() => Steps.Clear();
}
