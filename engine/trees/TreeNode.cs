namespace Engine;

enum TreeState { Running, Success, Failure }

/// <summary>A line of a tree: a task, or a way to run the lines below it.</summary>
public abstract class TreeNode
{
    /// <summary>Goes on from where it stands, or begins. When the owner's run has changed meanwhile, the answer means nothing.</summary>
    internal abstract TreeState Tick(TreeOwner owner);

    /// <summary>Ends what runs here, deepest first.</summary>
    internal virtual void Stop() { }
}
