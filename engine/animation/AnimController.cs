using Engine.Lua;

namespace Engine;

// What an animator goes by: the states of a controller, and the reader of its text at the end.

/// <summary>
/// The states of animators, the parameters that lead from one to the other, and the clips they play by name. An asset that
/// many animators share.
/// </summary>
[LuaBound]
public sealed class AnimController : DataAsset
{
    readonly Dictionary<int, int> numbers = [];

    internal AnimController(List<AnimParameter> parameters, List<AnimState> states, AnimState start)
    {
        (Parameters, States, Start) = ([.. parameters], [.. states], start);
        for (int i = 0; i < parameters.Count; i++)
            numbers.Add(Animator.Hash(parameters[i].Name), i);
        ClipNames = [.. states.Select(state => state.Clip).Distinct()];
    }

    /// <summary>The clips that the states play.</summary>
    public IReadOnlyList<string>? ClipNames { get; }

    internal AnimParameter[] Parameters { get; }
    internal AnimState[] States { get; }
    internal AnimState Start { get; }

    /// <summary>Reads the text form, see <see cref="AnimControllerReader"/>. Nothing when it has mistakes.</summary>
    [LuaHidden]
    public static AnimController? Read(string text, string file, List<SourceMistake> mistakes) =>
        new AnimControllerReader(file, mistakes).Read(text);

    /// <summary>−1 for an unknown one.</summary>
    internal int NumberOf(int hash) => numbers.GetValueOrDefault(hash, -1);
}

/// <summary>A way out of a state: where to, over how many seconds, and when.</summary>
sealed record AnimChange(AnimState Target, float Fade, bool AtEnd, AnimCondition[] Conditions);

/// <summary>A parameter, by its number in the controller, and the value it must have.</summary>
readonly record struct AnimCondition(int Parameter, float Value);

/// <summary>A value that decides which state an animator is in. A trigger is one that a change uses up.</summary>
sealed record AnimParameter(string Name, bool IsTrigger, float Start);

/// <summary>A clip that an animator can be playing, and the ways out of it, the more urgent first.</summary>
sealed class AnimState(string path)
{
    /// <summary>Machine and name: "ComboMachine.attack_01".</summary>
    public string Path { get; } = path;

    public string Machine => Path[..Path.IndexOf('.')];
    public string Clip { get; init; } = "";
    public string Tag { get; init; } = "";
    public float Speed { get; init; } = 1;
    public bool Loops { get; init; } = true;
    public List<AnimChange> Changes { get; } = [];
}

/// <summary>
/// Reads the text of a controller:
/// <code>
/// int iAction                          # parameters: bool, int, float, trigger; several a line
/// bool bWalk
/// trigger rDead
/// machine MotionMachine                # its states are addressed as "MotionMachine.walk"
///   state walk clip=stride speed=1.2 loop=yes tag=Moving start=yes
///     to IdleMachine.idle bWalk=no     # a way out of this state; all conditions must hold
///     to IdleMachine.idle end          # when the clip has ended
/// from IdleMachine MotionMachine.walk  # ways out of all these; without names, out of every state
///   to "Base Layer.dead" rDead fade=0.1
/// </code>
/// A state plays the clip of its own name unless it says otherwise. The ways of a "from" are looked at first.
/// </summary>
sealed class AnimControllerReader(string file, List<SourceMistake> mistakes)
{
    const float UsualFade = 0.15f;

    readonly SourceValues values = new(file, mistakes);
    readonly List<AnimParameter> parameters = [];
    readonly Dictionary<string, AnimState> states = [];
    readonly List<(AnimState State, SourceNode Node)> ownChanges = [];
    AnimState? start;

    public AnimController? Read(string text)
    {
        var roots = SourceText.Read(text, values);
        foreach (var node in roots.Where(node => node.Kind != "from"))
            ReadNode(node);
        foreach (var node in roots.Where(node => node.Kind == "from"))
            ReadFrom(node);
        foreach (var (state, node) in ownChanges)
            ReadChange(node, [state]);
        start ??= states.Values.FirstOrDefault();
        if (start == null)
            values.Report(1, "a controller needs a state");
        return mistakes.Count > 0 ? null : new AnimController(parameters, [.. states.Values], start!);
    }

    void ReadNode(SourceNode node)
    {
        switch (node.Kind)
        {
            case "bool" or "int" or "float" or "trigger":
                foreach (var word in node.Plain)
                    AddParameter(word, node.Kind, 0);
                foreach (var pair in node.Pairs)
                    AddParameter(pair with { Value = pair.Key }, node.Kind, ValueOf(pair));
                break;
            case "machine":
                if (Single(node) is { } machine)
                {
                    foreach (var child in node.Children)
                        ReadState(machine, child);
                }
                break;
            default:
                values.Report(node.Line, $"a controller has no \"{node.Kind}\"");
                break;
        }
    }

    void AddParameter(SourceWord name, string kind, float value)
    {
        if (parameters.Exists(parameter => parameter.Name == name.Value))
            values.Report(name.Line, $"the parameter \"{name.Value}\" is there already");
        else
            parameters.Add(new AnimParameter(name.Value, kind == "trigger", value));
    }

    void ReadState(string machine, SourceNode node)
    {
        if (node.Kind != "state")
        {
            values.Report(node.Line, $"a machine has states, no \"{node.Kind}\"");
            return;
        }
        if (Single(node) is not { } name)
            return;
        var state = new AnimState($"{machine}.{name}")
        {
            Clip = node.Take("clip")?.Value ?? name,
            Tag = node.Take("tag")?.Value ?? "",
            Speed = node.Take("speed") is { } speed ? values.Number(speed) : 1,
            Loops = node.Take("loop") is not { } loops || values.Switch(loops),
        };
        if (node.Take("start") is { } starts && values.Switch(starts))
            start = state;
        values.ReportRest(node);
        if (!states.TryAdd(state.Path, state))
            values.Report(node.Line, $"the state \"{state.Path}\" is there already");
        foreach (var child in node.Children)
            ownChanges.Add((state, child));
    }

    void ReadFrom(SourceNode node)
    {
        var sources = node.Plain.Count == 0 ? [.. states.Values] : new List<AnimState>();
        foreach (var word in node.Plain)
        {
            var found = states.Values.Where(state => state.Path == word.Value || state.Machine == word.Value).ToList();
            if (found.Count == 0)
                values.Report(word.Line, $"there is no machine or state \"{word.Value}\"");
            sources.AddRange(found);
        }
        values.ReportRest(node);
        foreach (var child in node.Children)
            ReadChange(child, sources);
    }

    void ReadChange(SourceNode node, List<AnimState> sources)
    {
        if (node.Kind != "to" || node.Plain.Count == 0)
        {
            values.Report(node.Line, "a way out is written: to Machine.state, then its conditions");
            return;
        }
        if (!states.TryGetValue(node.Plain[0].Value, out var target))
        {
            values.Report(node.Line, $"there is no state \"{node.Plain[0].Value}\"");
            return;
        }
        float fade = node.Take("fade") is { } seconds ? values.Number(seconds) : UsualFade;
        bool atEnd = false, usesTrigger = false;
        var conditions = new List<AnimCondition>();
        foreach (var word in node.Plain.Skip(1).Select(word => word with { Key = word.Value, Value = "yes" }).Concat(node.Pairs))
        {
            int number = parameters.FindIndex(parameter => parameter.Name == word.Key);
            if (word is { Key: "end", Value: "yes" })
                atEnd = true;
            else if (number < 0)
                values.Report(word.Line, $"there is no parameter \"{word.Key}\"");
            else
                conditions.Add(new AnimCondition(number, ValueOf(word)));
            usesTrigger |= number >= 0 && parameters[number].IsTrigger;
        }
        if (!atEnd && conditions.Count == 0)
            values.Report(node.Line, "a way out needs a condition, or the word end");
        // a parameter that keeps its value must not start the same state over and over; a trigger may
        foreach (var source in sources.Where(source => source != target || usesTrigger || atEnd))
            source.Changes.Add(new AnimChange(target, fade, atEnd, [.. conditions]));
    }

    float ValueOf(SourceWord word) => word.Value is "yes" or "no" ? word.Value == "yes" ? 1 : 0 : values.Number(word);

    string? Single(SourceNode node)
    {
        if (node.Plain.Count == 1 && !node.Plain[0].Value.Contains('.'))
            return node.Plain[0].Value;
        values.Report(node.Line, $"a {node.Kind} has one name, without a point");
        return null;
    }
}
