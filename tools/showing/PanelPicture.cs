using Engine.UI;

namespace Tools;

/// <summary>Saves a picture of a component of the interface as it stands in the sources, so that its author can look at it.</summary>
static class PanelPicture
{
    const int Frames = 90;

    public static int Run(string[] arguments)
    {
        if (arguments is not [var address, var file, .. var size] || address.Split('/') is not [var package, .. var component]
            || size.Length > 1 || size is [var given] && !given.Contains('x'))
        {
            Console.Error.WriteLine("panel needs a package or a component \"Package/Component\", a file to write, and maybe the size of the window");
            return 2;
        }
        var options = new EngineOptions { Form = RunForm.Offscreen, Frames = Frames, Capture = file };
        if (size.Length > 0)
            (options.Width, options.Height) = (int.Parse(size[0].Split('x')[0]), int.Parse(size[0].Split('x')[1]));
        App.Start(options);
        foreach (string folder in Directory.GetDirectories("content/interface"))
            Packages.Add(PackageSource.FromFolder(folder));
        foreach (var missing in Packages.FindMissing())
            Console.Error.WriteLine(missing);
        var panel = Packages.Create(package, component is [var name] ? name : "Main");
        if (panel != null)
        {
            Stage.Current.Root.Add(panel);
            panel.Size = panel.Size == new Vector2(UIRoot.DesignWidth, UIRoot.DesignHeight) ? Stage.Current.Root.Size : panel.Size;
            App.Run();
        }
        App.Stop();
        return panel == null ? 1 : 0;
    }
}
