namespace Engine;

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
            source.Changes.Add(new AnimChange(target, fade, atEnd, usesTrigger, [.. conditions]));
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
