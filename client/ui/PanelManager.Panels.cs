/*
 * Puts components of interface packages on the screen, for C# callers and for scripts. Both
 * CreatePanel forms go through Create, which has AddPackageCharp load the package, makes the
 * component, lets Show stretch it over the root and only then hands it to the caller's step.
 * CreateObj skips the loading and returns its view directly. Centring comes after Show, because it
 * replaces the full-screen size and the relation set there.
 */
namespace Client;

public sealed partial class PanelManager
{
    const string MainPanel = "MainPanel", MainComponent = "Main", EdgeMask = "EdgeMaskFit";
    const int EdgeMaskOrder = 30;

    /// <summary>Shows a component over the whole screen, above all others. Nobody is called when the package does not hold it.</summary>
    /// <param name="isPlayAnimation">Changes nothing.</param>
    public void CreatePanel(string packName, string comName, Action<UIComponent>? callback, bool isCenter = false,
        bool isPlayAnimation = false, bool bAsync = false) =>
        Create(packName, comName, bAsync, panel =>
        {
            if (panel == null)
                return;
            if (isCenter)
                SetMainViewCenter(panel);
            callback?.Invoke(panel);
        });

    /// <summary>The scripts' form, which centres only what it makes asynchronously.</summary>
    [LuaBound]
    public void CreatePanel(string packName, string comName, LuaFunction? func, bool isCenter = true,
        bool isPlayAnimation = false, bool bAsync = false)
    {
        // Create returns without calling back on an empty name, so the function has to be let go
        // of here.
        if (string.IsNullOrEmpty(packName) || string.IsNullOrEmpty(comName))
            func?.Dispose();
        Create(packName, comName, bAsync, panel =>
        {
            if (panel != null && bAsync && isCenter)
                SetMainViewCenter(panel);
            if (panel != null && !bAsync && packName == MainPanel && comName == MainComponent)
                DeviceInfoMgr.Runing(panel);
            // End disposes the function in either case, but calls it only when there is a panel.
            End(func, isCalled: panel != null, panel);
        });
    }

    /// <summary>Like a panel, but at once and from a package that is there already.</summary>
    [LuaBound]
    public UIComponent? CreateObj(string packName, string comName, bool isCenter = false)
    {
        if (string.IsNullOrEmpty(packName) || string.IsNullOrEmpty(comName)
            || Packages.Create(packName, comName) is not UIComponent view)
            return null;
        Show(view);
        if (isCenter)
            SetMainViewCenter(view);
        return view;
    }

    /// <summary>Dark borders beside the design size, above everything.</summary>
    public void CreateEdgeMask() => AddPackageCharp(EdgeMask, _ =>
    {
        // Runs once the load has ended, since CreateObj cannot load the package itself.
        if (CreateObj(EdgeMask, MainComponent) is { } mask)
            mask.Order = EdgeMaskOrder;
    }, isAsync: true);

    static void Show(UIComponent view)
    {
        var root = Stage.Current.Root;
        view.Batched = true;
        view.Size = root.Size;
        view.Follow(root, Relation.Size);
        root.Add(view);
    }

    /// <summary>
    /// The flag isAsync decides only how the component is made; the package is always requested
    /// asynchronously. With a package already loaded and isAsync false, done runs before this
    /// returns.
    /// </summary>
    void Create(string packName, string comName, bool isAsync, Action<UIComponent?> done)
    {
        if (string.IsNullOrEmpty(packName) || string.IsNullOrEmpty(comName))
            return;
        AddPackageCharp(packName, _ =>
        {
            if (isAsync)
                Packages.CreateAsync(packName, comName, element => Finish(element));
            else
                Finish(Packages.Create(packName, comName));
        }, isAsync: true);

        void Finish(UIElement? element)
        {
            // An element of another kind counts as nothing: it isn't shown, and done gets null.
            var panel = element as UIComponent;
            if (panel != null)
            {
                Show(panel);
                panel.Display!.Object.Name = packName;
            }
            done(panel);
        }
    }
}
