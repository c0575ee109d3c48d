namespace Client;

/// <summary>
/// An interface package that the host opens by the fixed name of its file, since no list of bundles can be read yet when it is
/// needed.
/// </summary>
sealed class HostPackage(string file, string name)
{
    Bundle? bundle;

    /// <summary>The package's component "Main", as large as the screen and added to it; nothing when it cannot be had.</summary>
    public UIComponent? Show(int order = 0)
    {
        string path = ABPathResolver.Instance.GetABSourceFilePath(file, false);
        bundle = Bundle.Open(path, GameConst.packetNameDataLen);
        EngineLog.Plain($"加载的{name}包：：：{bundle?.Path}   {path}");
        if (bundle == null || Packages.Add(bundle) == null || Packages.Create(name, "Main") is not UIComponent view)
            return null;
        Packages.LoadAll(name);
        var root = Stage.Current.Root;
        (view.Batched, view.Size, view.Order) = (true, root.Size, order);
        view.Follow(root, Relation.Size);
        root.Add(view);
        return view;
    }

    public void Unload()
    {
        Packages.Remove(name);
        bundle?.Unload(withObjects: true);
        bundle = null;
    }
}
