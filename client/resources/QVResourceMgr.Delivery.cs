namespace Client;

// What becomes of a request when its bundle is there. Every request is answered, with nothing when it must be.
public sealed partial class QVResourceMgr
{
    internal static List<LoadRequest> TakeOut(List<LoadRequest> requests, Predicate<LoadRequest> wanted)
    {
        var taken = requests.FindAll(wanted);
        requests.RemoveAll(wanted);
        return taken;
    }

    void OnLoadAssetComplete(ABInfo? record, List<LoadRequest> requests, object?[]? parms)
    {
        foreach (var request in TakeOut(requests, request => request.Type != E_LoadABAssetType.Scene))
        {
            if (record == null)
                request.Fail();
            else if (request.AssetName == "")
                request.Answer(null);
            else if (record.TryGetAsset(request.AssetName, request.Type) is { } loaded)
                Deliver(record, request, loaded);
            else if (request.IsAsync)
                OnStartLoadAssetAsync(record, request);
            else
                OnStartLoadAsset(record, request);
        }
    }

    static void OnStartLoadAsset(ABInfo record, LoadRequest request)
    {
        if (record.LoadAsset(request.AssetName, request.Type) is { } asset)
        {
            Deliver(record, request, asset);
            return;
        }
        LogUtil.LogError($"QVResourceMgr.OnStartLoadAsset--->要加载的资产在AB包中找不到:{request.AssetName}   bundleName:{record.abName}");
        request.Fail();
    }

    static void OnStartLoadAssetAsync(ABInfo record, LoadRequest request)
    {
        record.ResetLifeTime();
        if (record.LoadAssetAsync(request.AssetName, request.Type) is not { } loading)
        {
            App.Post(() => request.Answer(null));
            return;
        }
        loading.Completed += loaded =>
        {
            // one of another type is found too, and told apart below
            if ((loaded.Result as EngineObject ?? record.LoadAsset(request.AssetName)) is { } asset)
                Deliver(record, request, asset);
            else
                App.Post(() => request.Answer(null));
        };
    }

    /// <summary>Templates, sounds and materials are copied for each requester; all others are shared.</summary>
    static void Deliver(ABInfo record, LoadRequest request, EngineObject asset)
    {
        string? wrong = request.Type switch
        {
            E_LoadABAssetType.Prefab when asset is not SceneObject => "Prefab",
            E_LoadABAssetType.Audio when asset is not SoundClip => request.IsAsync ? "AudioClip" : "Audio",
            E_LoadABAssetType.Material when asset is not Material && !request.IsAsync => "Material",
            _ => null,
        };
        if (wrong != null)
        {
            LogUtil.LogError($"QVResourceMgr.OnStartLoadAsset--->要加载的资产不是一个{wrong}:{request.AssetName}");
            request.Answer(null);
            return;
        }
        bool isCopied = request.Type is E_LoadABAssetType.Prefab or E_LoadABAssetType.Audio
            || request.Type == E_LoadABAssetType.Material && !request.IsAsync;
        var delivered = isCopied ? Assets.Copy(asset) : asset;
        // copies made of a template need its meshes, and this record does not know of them
        if (!isCopied && asset is not (SceneObject or Mesh))
            record.assetBundle?.Loosen(asset);
        record.Retain(delivered);
        request.Answer(delivered);
    }
}
