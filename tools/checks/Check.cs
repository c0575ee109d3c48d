namespace Tools;

/// <summary>Looks for one kind of mistake in content that has been packed, which told of many others already.</summary>
abstract class Check
{
    static readonly Check[] All = [.. typeof(Check).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Check))).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (Check)Activator.CreateInstance(type)!)];

    public abstract void Run(GameContent content, List<SourceMistake> found);

    /// <param name="client">The folder of the client's source code, which tells what it looks up by name.</param>
    /// <param name="found">What packing has found; the checks add theirs.</param>
    public static void RunAll(Packer packed, string client, List<SourceMistake> found)
    {
        var game = new GameContent(packed.Content, client, packed.Build);
        foreach (var check in All)
            check.Run(game, found);
    }
}
