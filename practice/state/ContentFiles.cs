namespace Practice;

/// <summary>The sources of the game's content, read at each start: whoever changes a table need not build the server again.</summary>
static class ContentFiles
{
    public static string Read(string name) => File.ReadAllText(Path.Combine(FindFolder(), name));

    public static bool Has(string name) => File.Exists(Path.Combine(FindFolder(), name));

    static string FindFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "tables")))
                return content;
        }
        throw new InvalidDataException($"The practice server reads the game's tables, and no folder above {AppContext.BaseDirectory} has content/tables.");
    }
}
