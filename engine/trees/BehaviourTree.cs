namespace Engine;

// A tree's file becomes a plan, the plan a tree for one unit, and its owner lets it run.

/// <summary>
/// What a unit does, step by step: an asset of which each <see cref="TreeOwner"/> runs a copy of its own. The file is read once;
/// a copy only makes the tasks anew.
/// </summary>
public sealed class BehaviourTree : DataAsset
{
    readonly TreePlan plan;
    readonly TreeNode root;
    readonly List<Param> bound = [];
    Blackboard? boundTo;

    internal BehaviourTree(TreePlan plan)
    {
        this.plan = plan;
        root = plan.Make(bound);
    }

    /// <summary>Set by the game. Without it <see cref="LocalBoard"/> serves.</summary>
    public Blackboard? Board { get; set; }

    public Blackboard LocalBoard { get; } = new();

    /// <summary>Reads ".tree" files.</summary>
    internal static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var plan = TreePlan.Read(SourceText.Read(file.Text, values), values);
        // half a tree would do half of what it should, so one mistake refuses all of it
        bool isWhole = file.Mistakes.Count == 0;
        return () => isWhole ? new BehaviourTree(plan) : null;
    }

    /// <summary>A tree that has not run. What was set on the local board is taken along.</summary>
    internal BehaviourTree Copy()
    {
        var copy = new BehaviourTree(plan) { Name = Name, Board = Board };
        copy.LocalBoard.TakeOver(LocalBoard);
        return copy;
    }

    internal void Bind(Blackboard board)
    {
        if (boundTo == board)
            return;
        boundTo = board;
        foreach (var parameter in bound)
            parameter.Bind(board);
    }

    internal TreeState Tick(TreeOwner owner) => root.Tick(owner);

    internal void Stop() => root.Stop();
}

/// <summary>
/// Runs a unit's tree, one at a time. What people get wrong: a tree that was just loaded is shared by all units until it is
/// started or <see cref="CacheCurBehaviour"/> is called, and either puts a copy in its place, so ask for <see cref="Tree"/> again.
/// While the owner is switched off its tree stands still.
/// </summary>
[InContent]
public sealed class TreeOwner : Component
{
    readonly Dictionary<string, BehaviourTree> copies = [];
    BehaviourTree? tree;
    double began;
    bool isTicking;

    /// <summary>Another tree in its place stops the one that runs.</summary>
    public BehaviourTree? Tree
    {
        get => tree;
        set
        {
            if (tree == value)
                return;
            StopTree();
            tree = value;
        }
    }

    /// <summary>Stands in for the boards of its trees.</summary>
    public Blackboard? Board { get; set; }

    public bool StartOnEnable { get; set; }

    public bool IsRunning { get; private set; }

    /// <summary>Seconds since the tree was started; 0 while none runs.</summary>
    public float Elapsed => IsRunning ? (float)(Clock.ExactNow - began) : 0;

    /// <summary>Another number after each start and stop: a task may have ended the run that its callers are still in.</summary>
    internal int Run { get; private set; }

    /// <summary>Begins with the first step, in the next phase of trees. A tree that runs starts over.</summary>
    public void StartTree()
    {
        StopTree();
        if (tree.OrNull() == null || IsDestroyed)
            return;
        TakeOwnCopy();
        tree!.Bind(Board ?? tree.Board ?? tree.LocalBoard);
        (IsRunning, began) = (true, Clock.ExactNow);
        Run++;
    }

    /// <summary>Stays stopped until somebody starts it.</summary>
    public void StopTree()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Run++;
        tree!.Stop();
    }

    /// <summary>Runs the first step at once, unless a step of this owner is what asks for it.</summary>
    public void StartAndTick()
    {
        StartTree();
        if (!isTicking)
            Tick();
    }

    /// <summary>This owner's copy of a tree, when it has one.</summary>
    /// <param name="asset">The name of the asset.</param>
    public bool TryGetCacheBehaviour(string asset, out BehaviourTree? tree) => copies.TryGetValue(asset, out tree);

    /// <summary>Puts a copy in the place of the tree and keeps it, unless there is one of that name.</summary>
    public void CacheCurBehaviour()
    {
        if (tree.OrNull() != null && !copies.ContainsKey(tree!.Name))
            TakeOwnCopy();
    }

    internal void Tick()
    {
        if (!IsRunning)
            return;
        int run = Run;
        isTicking = true;
        try
        {
            if (tree!.Tick(this) != TreeState.Running && Run == run)
                StopTree();
        }
        catch (Exception error)
        {
            EngineLog.Failure($"The tree \"{tree?.Name}\" failed and stops", error, this);
            if (Run == run)
                StopTree();
        }
        isTicking = false;
    }

    protected override void OnEnabled()
    {
        Trees.Add(this);
        if (StartOnEnable && !IsRunning)
            StartTree();
    }

    protected override void OnDestroyed()
    {
        StopTree();
        foreach (var copy in copies.Values)
            copy.DestroyNow();
    }

    void TakeOwnCopy()
    {
        if (!copies.TryGetValue(tree!.Name, out var own))
            copies[tree.Name] = own = tree.Copy();
        else if (own != tree)
            own.LocalBoard.TakeOver(tree.LocalBoard);
        tree = own;
    }
}

/// <summary>
/// The lines of a tree file, looked up once. A line names a task by its class, with its settings, or is one of: "sequence",
/// "selector" (up to the first that succeeds), "repeat times=3" (without times for ever), "invert", "animate PARAMETER value=1".
/// Lines that stand below each other run one after the other.
/// </summary>
sealed class TreePlan
{
    delegate TreeNode Maker(List<Param> bound);

    readonly Maker root;

    TreePlan(Maker root) => this.root = root;

    /// <param name="bound">Receives the settings of the tasks that are bound to variables.</param>
    public TreeNode Make(List<Param> bound) => root(bound);

    public static TreePlan Read(List<SourceNode> lines, ContentValues values) => new Reader(values).Read(lines);

    /// <summary>Within a file a variable has one type, so that no task writes what another cannot read.</summary>
    sealed class Reader(ContentValues values)
    {
        readonly Dictionary<string, (Type Type, int Line)> variables = [];

        public TreePlan Read(List<SourceNode> lines)
        {
            if (lines.Count == 0)
                values.Report(1, "the tree is empty");
            return new TreePlan(ReadSteps(lines, TreeState.Failure));
        }

        Maker ReadSteps(List<SourceNode> lines, TreeState last)
        {
            var steps = lines.ConvertAll(ReadLine);
            return steps.Count == 1 ? steps[0] : bound => new TreeSteps([.. steps.Select(step => step(bound))], last);
        }

        Maker ReadLine(SourceNode line)
        {
            if (line.Kind is not ("sequence" or "selector" or "repeat" or "invert" or "animate"))
                return ReadTask(line);
            if (line.Children.Count == 0)
                values.Report(line.Line, $"nothing stands below \"{line.Kind}\"");
            int times = line.Kind == "repeat" && line.Take("times") is { } count ? values.Whole(count) : 0;
            float value = line.Kind == "animate" && line.Take("value") is { } number ? values.Number(number) : 1;
            values.ReportRest(line);
            if (line.Plain.Count != (line.Kind == "animate" ? 1 : 0))
                values.Report(line.Line, line.Kind == "animate" ? "here stands \"animate PARAMETER\"" : $"\"{line.Kind}\" takes no names");
            var steps = ReadSteps(line.Children, line.Kind == "selector" ? TreeState.Success : TreeState.Failure);
            int parameter = line.Plain.Count == 0 ? 0 : Animator.Hash(line.Plain[0].Value);
            return line.Kind switch
            {
                "repeat" => bound => new TreeRepeat(steps(bound), times),
                "invert" => bound => new TreeInvert(steps(bound)),
                "animate" => bound => new TreeAnimate(steps(bound), parameter, value),
                _ => steps,
            };
        }

        Maker ReadTask(SourceNode line)
        {
            if (ContentTypes.Find(line.Kind) is not { IsAbstract: false } type || !type.IsSubclassOf(typeof(TreeNode)))
            {
                values.Report(line.Line, $"there is no task \"{line.Kind}\"");
                return _ => new TreeSteps([], TreeState.Failure);
            }
            if (line.Plain.Count > 0)
                values.Report(line.Line, $"{line.Kind} takes settings, \"name=value\", not \"{line.Plain[0].Value}\"");
            var fields = ContentFields.Read(type, line, values);
            foreach (var pair in line.Pairs.Where(pair => pair.Value.StartsWith('$')))
                CheckType(ContentMember.Find(type, pair.Key)?.Type, pair);
            var settings = type.GetFields().Where(field => field.FieldType.IsSubclassOf(typeof(Param))).ToArray();
            return bound =>
            {
                var task = (TreeNode)Activator.CreateInstance(type)!;
                fields.Apply(task, NoLinks);
                foreach (var setting in settings)
                {
                    if (setting.GetValue(task) is Param { Variable: not null } variable)
                        bound.Add(variable);
                }
                return task;
            };
        }

        void CheckType(Type? setting, SourceWord word)
        {
            if (setting?.IsSubclassOf(typeof(Param)) != true)
                return;
            var type = setting.GetGenericArguments()[0];
            if (!variables.TryAdd(word.Value, (type, word.Line)) && variables[word.Value] is var (other, line)
                && !type.IsAssignableFrom(other) && !other.IsAssignableFrom(type))
                values.Report(word.Line, $"{word.Value} is a {type.Name} here and a {other.Name} in line {line}");
        }
    }

    static readonly ContentLinks NoLinks = new(null);
}
