namespace Tests.UI;

/// <summary>The interface of a headless engine. Points are pixels, and here also units of the root.</summary>
public abstract class StageTest : EngineTest
{
    protected const float FrameTime = 1 / 30f;

    protected static Stage Stage => Stage.Current;

    /// <summary>The interface's part of a frame, with a length of its own.</summary>
    protected static void Frame(float seconds = FrameTime)
    {
        Stage.BeginFrame();
        Stage.Update(seconds);
        Stage.Arrange();
        Stage.Draw();
    }

    protected static void Click(float x, float y)
    {
        Stage.BeginTouch(0, new Vector2(x, y));
        Stage.EndTouch(0, new Vector2(x, y));
    }

    /// <summary>Makes a component of the text of a ".ui" file and shows it at the top left.</summary>
    protected UIComponent Show(string text)
    {
        Packages.Remove("Test");
        Packages.Add(new PackageSource("Test", new Dictionary<string, string> { ["Main.ui"] = text }));
        Assert.Empty(Errors);
        var component = (UIComponent)Packages.Create("Test", "Main")!;
        Stage.Root.Add(component);
        return component;
    }

    protected static void AddContent()
    {
        foreach (string folder in Directory.EnumerateDirectories(Path.Combine(Repository.Content, "interface")))
            Packages.Add(PackageSource.FromFolder(folder));
    }
}
