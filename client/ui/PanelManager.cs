using System.Collections;

namespace Client;

/// <summary>
/// Opens the scripts' panels: loads their packages, puts them on the screen and fits them to it. Panels belong to whoever asked
/// for them.
/// </summary>
[LuaBound]
public sealed partial class PanelManager : Manager
{
    // The packages whose loading has begun; those in the second list have not ended it.
    readonly List<string> assetBundles = [];
    readonly Dictionary<string, List<Action<bool>>> waiting = [];

    /// <param name="callback">Called once, with true when the package could not be loaded.</param>
    public void AddPackageCharp(string? packName, Action<bool>? callback, bool isAsync)
    {
        if (string.IsNullOrEmpty(packName))
            return;
        if (waiting.TryGetValue(packName, out var requests))
            requests.Add(callback ?? (static _ => { }));
        else if (assetBundles.Contains(packName))
            callback?.Invoke(false);
        else if (isAsync)
            StartRoutine(LoadPackage(packName, callback));
        else
            callback?.Invoke(!LoadPackage(packName));
    }

    [LuaBound]
    public void AddPackage(string packName) => AddPackageCharp(packName, null, isAsync: true);

    /// <summary>The function is called without an argument, also when an asynchronous load has failed.</summary>
    [LuaBound]
    public void AddPackage(string packName, LuaFunction? func, bool isAsync = true)
    {
        if (string.IsNullOrEmpty(packName))
            func?.Dispose();
        AddPackageCharp(packName, isError => End(func, isCalled: isAsync || !isError), isAsync);
    }

    /// <summary>Ends a panel and takes its package out of memory.</summary>
    public void RemovePackage(string packName)
    {
        if (assetBundles.Remove(packName))
            Packages.Remove(packName);
    }

    [LuaBound]
    public void RemovePackage(string packName, UIElement? obj)
    {
        if (!Packages.Has(packName))
            return;
        obj?.Dispose();
        Packages.Remove(packName);
        assetBundles.Remove(packName);
    }

    [LuaBound]
    public bool HasPackage(string packName) => Packages.Has(packName);

    static void End(LuaFunction? func, bool isCalled, params ReadOnlySpan<object?> arguments)
    {
        if (func?.IsValid != true)
            return;
        using (func)
        {
            if (isCalled)
                func.Call(arguments);
        }
    }

    bool LoadPackage(string name)
    {
        string? file = FileOf(name);
        var bundle = file == null ? null : Bundle.Open(ABPathResolver.Instance.GetABSourceFilePath(file, false), GameConst.packetNameDataLen);
        if (Register(name, bundle))
            return true;
        Util.LogError($"PanelManager.AddPackage--->Failed to load AssetBundle!{file}   packageName:{name}");
        if (file != null)
            DamagedFiles.Tell(file);
        return false;
    }

    IEnumerator LoadPackage(string name, Action<bool>? callback)
    {
        var requests = waiting[name] = [callback ?? (static _ => { })];
        Operation? load = null;
        string? file = FileOf(name);
        if (file != null)
            yield return load = Bundle.OpenAsync(ABPathResolver.Instance.GetABSourceFilePath(file, false), GameConst.packetNameDataLen);
        waiting.Remove(name);
        bool isError = !Register(name, load?.Result as Bundle);
        if (isError)
        {
            Util.Log("Failed to load AssetBundle!");
            if (file != null)
                DamagedFiles.Tell(file);
        }
        foreach (var request in requests)
            Guard.Run("What waited for an interface package failed", request, isError);
    }

    string? FileOf(string package) => ResManager.ABDepReader?.GetFullNameByHead("UI/" + package);

    /// <summary>The package keeps what it needs, so the bundle is closed at once.</summary>
    bool Register(string name, Bundle? bundle)
    {
        if (bundle == null || Packages.Add(bundle) == null)
            return false;
        bundle.Unload(withObjects: false);
        Packages.LoadAll(name);
        assetBundles.Add(name);
        return true;
    }
}
