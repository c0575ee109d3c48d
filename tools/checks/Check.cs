namespace Tools;

/// <summary>Looks for one kind of mistake in the content.</summary>
abstract class Check
{
    public abstract void Run(GameContent content, List<SourceMistake> found);

    /// <summary>All checks there are.</summary>
    public static IReadOnlyList<Check> All { get; } = [.. typeof(Check).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Check))).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (Check)Activator.CreateInstance(type)!)];
}
