namespace Tools;

/// <summary>Looks for one kind of mistake in the content.</summary>
abstract class Check
{
    /// <summary>
    /// The tests insist on it. A check that starts from what the client asks for does not: while the game grows, the client
    /// is ahead of the scripts.
    /// </summary>
    public virtual bool IsRequired => true;

    public abstract void Run(GameContent content, List<SourceMistake> found);

    /// <summary>All checks there are.</summary>
    public static IReadOnlyList<Check> All { get; } = [.. typeof(Check).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Check))).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (Check)Activator.CreateInstance(type)!)];
}
