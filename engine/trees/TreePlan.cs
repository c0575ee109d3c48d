/*
 * Turns the lines of a tree file into nested delegates, so that reading and checking happen once
 * and each tree is built from the result. Read sends the lines through a Reader, which goes down
 * the children recursively and gives one Maker for each line. Mistakes are reported and reading
 * goes on, so one pass can find several. Make then runs the root Maker, which creates new nodes
 * and collects the bound settings; these need BehaviourTree.Bind before they reach a blackboard.
 */
namespace Engine;

/// <summary>
/// The lines of a tree file, looked up once. A line names a task by its class, with its settings, or is one of: "sequence",
/// "selector" (up to the first that succeeds), "repeat times=3" (without times for ever), "invert", "animate PARAMETER value=1".
/// Lines that stand below each other run one after the other.
/// </summary>
sealed class TreePlan
{
    /// <summary>
    /// Must create new nodes at each call, because nodes keep their progress in fields and two
    /// units must not share it.
    /// </summary>
    delegate TreeNode Maker(List<Param> bound);

    readonly Maker root;

    TreePlan(Maker root) => this.root = root;

    /// <param name="bound">Receives the settings of the tasks that are bound to variables.</param>
    public TreeNode Make(List<Param> bound) => root(bound);

    public static TreePlan Read(List<SourceNode> lines, ContentValues values) => new Reader(values).Read(lines);

    /// <summary>Within a file a variable has one type, so that no task writes what another cannot read.</summary>
    sealed class Reader(ContentValues values)
    {
        /// <summary>
        /// The key is the word as written, with its "$"; the value is the first use, against which
        /// later ones are compared.
        /// </summary>
        readonly Dictionary<string, (Type Type, int Line)> variables = [];

        public TreePlan Read(List<SourceNode> lines)
        {
            if (lines.Count == 0)
                values.Report(1, "the tree is empty");
            return new TreePlan(ReadSteps(lines, TreeState.Failure));
        }

        Maker ReadSteps(List<SourceNode> lines, TreeState last)
        {
            // ConvertAll runs at once, so mistakes show while reading and not when a tree is made.
            var steps = lines.ConvertAll(ReadLine);
            // A single step needs no TreeSteps, which would only pass on its result.
            return steps.Count == 1 ? steps[0] : bound => new TreeSteps([.. steps.Select(step => step(bound))], last);
        }

        Maker ReadLine(SourceNode line)
        {
            if (line.Kind is not ("sequence" or "selector" or "repeat" or "invert" or "animate"))
                return ReadTask(line);
            if (line.Children.Count == 0)
                values.Report(line.Line, $"nothing stands below \"{line.Kind}\"");
            // TreeRepeat counts up to this: with 3, two successful rounds answer Running and the
            // third Success. 0 is not reached by counting up from 1.
            int times = line.Kind == "repeat" && line.Take("times") is { } count ? values.Whole(count) : 0;
            float value = line.Kind == "animate" && line.Take("value") is { } number ? values.Number(number) : 1;
            values.ReportRest(line);
            if (line.Plain.Count != (line.Kind == "animate" ? 1 : 0))
                values.Report(line.Line, line.Kind == "animate" ? "here stands \"animate PARAMETER\"" : $"\"{line.Kind}\" takes no names");
            var steps = ReadSteps(line.Children, line.Kind == "selector" ? TreeState.Success : TreeState.Failure);
            // A missing name was only reported above, so the list can still be empty here.
            int parameter = line.Plain.Count == 0 ? 0 : Animator.Hash(line.Plain[0].Value);
            // Sequence and selector differ only in the state already given to ReadSteps.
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
            // GetFields finds public fields only, so a Param kept elsewhere would never be bound.
            var settings = type.GetFields().Where(field => field.FieldType.IsSubclassOf(typeof(Param))).ToArray();
            return bound =>
            {
                var task = (TreeNode)Activator.CreateInstance(type)!;
                // Comes before the loop, which looks at the Param objects that the fields hold
                // afterwards.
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
            // Related types may share a variable, a base class and its subclass for example; float
            // and int are reported.
            if (!variables.TryAdd(word.Value, (type, word.Line)) && variables[word.Value] is var (other, line)
                && !type.IsAssignableFrom(other) && !other.IsAssignableFrom(type))
                values.Report(word.Line, $"{word.Value} is a {type.Name} here and a {other.Name} in line {line}");
        }
    }

    static readonly ContentLinks NoLinks = new(null);
}
