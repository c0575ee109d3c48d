namespace Client;

/// <summary>
/// An asset that somebody waits for, under its own name and type. It is answered exactly once, whatever becomes of its bundle.
/// </summary>
/// <param name="assetName">Empty when the bundle alone is wanted.</param>
/// <param name="failed">What to do in place of an answer with nothing.</param>
public sealed class LoadRequest(string assetName, E_LoadABAssetType type, bool isAsync, Action<EngineObject?>? done, Action? failed = null)
{
    bool isAnswered;

    /// <summary>Nobody waits for it any more, so it is never answered.</summary>
    public bool IsWithdrawn { get; private set; }

    public string AssetName { get; } = assetName.ToLowerInvariant();
    public E_LoadABAssetType Type { get; } = type;
    public bool IsAsync { get; } = isAsync;

    public void Withdraw() => isAnswered = IsWithdrawn = true;

    public void Answer(EngineObject? asset)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        if (done != null)
            Guard.Run("Whoever waited for an asset failed", done, asset);
    }

    /// <summary>The bundle cannot be loaded, or it lacks the asset.</summary>
    public void Fail()
    {
        if (failed == null)
        {
            Answer(null);
        }
        else if (!isAnswered)
        {
            isAnswered = true;
            failed();
        }
    }
}

/// <summary>What somebody wants out of a bundle.</summary>
public enum E_LoadABAssetType { None, Asset, Prefab, Audio, Scene, Texture, Material }
