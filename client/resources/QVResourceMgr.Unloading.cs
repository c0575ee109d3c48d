namespace Client;

// Bundles go when nothing uses them any more, a few at a time, or when somebody says so.
public sealed partial class QVResourceMgr
{
    const int MostUnloads = 10;
    const float FirstCheck = 1, CheckPeriod = 5;

    public bool isDisableAutoUnload;
    public bool isAutoUnloadAllObj = true;

    public void StartCheckUnusedBundle()
    {
        if (!IsCallPending(nameof(CheckUnusedBundle)))
            CallEvery(nameof(CheckUnusedBundle), FirstCheck, CheckPeriod);
    }

    [ByName]
    public void CheckUnusedBundle() => UnloadUnusedBundle(false, isAutoUnloadAllObj);

    public void UnloadUnusedBundle(bool isForce, bool isUnloadAllObj)
    {
        if (isDisableAutoUnload || IsCurrentLoading && !isForce)
            return;
        var names = CListPool<string>.CreateObject();
        names.AddRange(m_loadedABDict.Keys);
        int removed = 0, before;
        do
        {
            // a bundle that goes releases those that it needed, which the next round finds
            before = removed;
            for (int i = 0; i < names.Count && removed < MostUnloads && !IsCurrentLoading; i++)
            {
                if (TryGetLoadedAB(names[i]) is not { memoryHostingType: E_ABMemoryHostingType.Automatic, IsUnused: true } record)
                    continue;
                Remove(record, isUnloadAllObj);
                names.RemoveAt(i--);
                removed++;
            }
        }
        while (removed > before && removed < MostUnloads && !IsCurrentLoading);
        CListPool<string>.ReclaimObject(names);
    }

    /// <summary>At once, whatever uses it.</summary>
    public void UnloadUnuseAssetBundle(string headName, bool unloadAllObjects)
    {
        if (FindRecord(headName) is { } record)
            Remove(record, unloadAllObjects);
    }

    public void RemoveAssetBundle(string headName) => RemoveABInfo(GetABInfo(headName), true);

    public void RemoveABInfo(ABInfo? record, bool unloadAllObjects)
    {
        if (record == null)
            return;
        m_loadedABDict.Remove(record.abName);
        record.Dispose(unloadAllObjects);
    }

    /// <summary>Before scenes change and at logout: scene bundles go too, and what has not begun to load is given up.</summary>
    public void UnloadAllUnuseAssetBundle(bool unloadAllObjects)
    {
        var givenUp = loads.GiveUpWaiting();
        foreach (var record in m_loadedABDict.Values.ToArray())
            RemoveUnused(record, unloadAllObjects);
        foreach (var record in loads.TakeLoaded())
            RemoveUnused(record, unloadAllObjects);
        foreach (var loader in givenUp)
        {
            if (loader.abInfo != null)
                loader.abInfo.IsReady = true;
            TakeOut(loader.loadCallbackList, _ => true).ForEach(request => request.Fail());
        }
    }

    void RemoveUnused(ABInfo record, bool unloadAllObjects)
    {
        bool mayGo = record.memoryHostingType != E_ABMemoryHostingType.Resident || record.reqLoadAssetType == E_LoadABAssetType.Scene;
        if (mayGo && record.IsUnused)
            Remove(record, unloadAllObjects);
    }

    /// <summary>Its loader goes too, unless somebody waits for it already.</summary>
    void Remove(ABInfo record, bool unloadAllObjects)
    {
        RemoveABInfo(record, unloadAllObjects);
        if (m_loaderCacheDict.GetValueOrDefault(record.abName) is { abName: null })
            m_loaderCacheDict.Remove(record.abName);
    }
}
