namespace Tests.UI;

/// <summary>A stage without a window for each test. Points are pixels, and here also units of the root.</summary>
public abstract class StageTest : IDisposable
{
    protected const float FrameTime = 1 / 30f;

    static readonly Font Font = new(SystemFont.Read());

    protected StageTest()
    {
        Painter = new SilentPainter();
        Stage = new Stage(Painter, Font);
        EngineLog.Received += Hear;
    }

    protected SilentPainter Painter { get; }
    protected Stage Stage { get; }
    protected List<string> Errors { get; } = [];

    public void Dispose()
    {
        EngineLog.Received -= Hear;
        Stage.Dispose();
        GC.SuppressFinalize(this);
    }

    void Hear(LogEntry entry) => Errors.Add(entry.Text);

    protected void Frame(float seconds = FrameTime)
    {
        Stage.BeginFrame();
        Stage.Update(seconds);
        Stage.Draw();
    }

    protected void Click(float x, float y)
    {
        Stage.BeginTouch(0, new Vector2(x, y));
        Stage.EndTouch(0, new Vector2(x, y));
    }

    /// <summary>Makes a component of the text of a ".ui" file and shows it at the top left.</summary>
    protected UIComponent Show(string text)
    {
        UIPackage.Remove("Test");
        UIPackage.Add(new PackageSource("Test", new Dictionary<string, string> { ["Main.ui"] = text }));
        Assert.Empty(Errors);
        var component = (UIComponent)UIPackage.Create("Test", "Main")!;
        Stage.Root.Add(component);
        return component;
    }

    protected static void AddContent()
    {
        foreach (string folder in Directory.EnumerateDirectories(Path.Combine(Repository.Content, "interface")))
            UIPackage.Add(PackageSource.FromFolder(folder));
    }
}
