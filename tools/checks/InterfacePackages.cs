namespace Tools;

/// <summary>The files of the interface are understood, and their addresses lead somewhere.</summary>
sealed class InterfacePackages : Check
{
    public override void Run(GameContent content, List<SourceMistake> found) => found.AddRange(content.InterfaceMistakes);
}
