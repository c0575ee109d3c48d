namespace Engine;

/// <summary>
/// An asset in an open bundle. <see cref="Prepare"/> does what any thread can do, once; <see cref="Get"/> the rest. Neither holds
/// a lock while it waits for another asset.
/// </summary>
sealed class BundledAsset(Bundle bundle, string file, string name, AssetKind kind)
{
    static readonly Func<EngineObject?> Nothing = static () => null;

    readonly Lock gate = new();
    List<AssetReference> references = [];
    Func<EngineObject?>? rest;
    EngineObject? asset;
    WeakReference<EngineObject>? loose;
    bool isMaking;

    public string Name { get; } = name;
    public string File { get; } = file;
    public AssetKind Kind { get; } = kind;

    /// <summary>The asset when it has been made and is still there.</summary>
    public EngineObject? Made => asset.OrNull() ?? (loose?.TryGetTarget(out var left) == true ? left.OrNull() : null);

    /// <summary>Takes the file apart, and those of all assets that it names.</summary>
    public void Prepare()
    {
        var seen = new HashSet<BundledAsset> { this };
        var waiting = new Stack<BundledAsset>(seen);
        var shapes = new HashSet<BundledAsset>();
        while (waiting.TryPop(out var next))
        {
            next.TakeApart();
            foreach (var reference in next.references)
            {
                var needed = next.Owner.Find(reference.Type, reference.Name) ?? Assets.Locate(reference.Type, reference.Name);
                if (needed == null)
                    continue;
                if (seen.Add(needed))
                    waiting.Push(needed);
                if (reference.AsShape)
                    shapes.Add(needed);
            }
        }
        foreach (var mesh in shapes)
            TriangleTree.Of((mesh.Made ?? mesh.rest?.Invoke()) as Mesh);
    }

    /// <summary>The asset, or nothing when its file makes none.</summary>
    public EngineObject? Get()
    {
        if (Made is { } made)
            return made;
        if (isMaking)
        {
            EngineLog.Error($"{Owner.Path}/{File} needs itself");
            return null;
        }
        Prepare();
        isMaking = true;
        try
        {
            asset = rest!();
            if (asset != null)
                asset.Name = Name;
        }
        catch (Exception error)
        {
            EngineLog.Failure($"{Owner.Path}/{File} could not be made", error);
        }
        isMaking = false;
        // kept only when there is nothing, so that a broken file is read once
        rest = asset == null ? Nothing : null;
        return asset;
    }

    /// <summary>From now on the asset lives only as long as somebody uses it.</summary>
    public void Loosen()
    {
        if (asset == null)
            return;
        loose = new WeakReference<EngineObject>(asset);
        asset = null;
    }

    public void Destroy() => Made?.DestroyNow();

    Bundle Owner { get; } = bundle;

    void TakeApart()
    {
        lock (gate)
        {
            if (rest != null || Made != null)
                return;
            try
            {
                var source = new AssetFile($"{Owner.Path}/{File}", Name, Owner.ReadFile(File) ?? [], Owner);
                var last = Kind.Read(source);
                references = source.References;
                Tell(source.Mistakes);
                rest = () =>
                {
                    var made = last();
                    Tell(source.Mistakes);
                    return made;
                };
            }
            catch (Exception error)
            {
                EngineLog.Error($"{Owner.Path}/{File} cannot be read: {error.Message}");
                rest = Nothing;
            }
        }
    }

    static void Tell(List<SourceMistake> mistakes)
    {
        foreach (var mistake in mistakes)
            EngineLog.Error(mistake.ToString());
        mistakes.Clear();
    }
}
