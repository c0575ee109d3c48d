namespace Client;

/// <summary>Stands for a bundle that the dependency list does not know: it has failed from the start.</summary>
public sealed class MissABLoader : MobileABLoader
{
    public MissABLoader(QVResourceMgr manager) : base(manager) => Error();
}
