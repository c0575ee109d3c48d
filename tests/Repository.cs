namespace Tests;

/// <summary>The folders of this project, wherever the tests were built.</summary>
public static class Repository
{
    public static string Root { get; } = Find(AppContext.BaseDirectory);

    public static string Content => Path.Combine(Root, "content");

    static string Find(string folder) =>
        File.Exists(Path.Combine(folder, "School.slnx")) ? folder : Find(Path.GetDirectoryName(folder.TrimEnd('/'))!);
}
