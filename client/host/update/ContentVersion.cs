namespace Client;

/// <summary>
/// The version of installed content. The second part goes up with each new application package, the third with each revision
/// of the content; the first is never compared.
/// </summary>
public readonly record struct ContentVersion(int Era, int Package, int Revision) : IComparable<ContentVersion>
{
    const string Key = "Version=";

    /// <summary>Older than every other: what a text stands for that is no version.</summary>
    public static readonly ContentVersion None = new(0, -1, -1);

    /// <summary>The text of the first line without its key: "1.0.2".</summary>
    public static string TextOf(string file) => file.Split('\n')[0].Replace(Key, "").Replace("\r", "").Trim();

    /// <summary>Reads a whole "version.txt" or the number alone.</summary>
    public static ContentVersion Read(string file)
    {
        string[] parts = TextOf(file).Split('.');
        return parts.Length >= 3 && int.TryParse(parts[0], out int era) && int.TryParse(parts[1], out int package)
            && int.TryParse(parts[2], out int revision) ? new ContentVersion(era, package, revision) : None;
    }

    public int CompareTo(ContentVersion other) =>
        Package != other.Package ? Package.CompareTo(other.Package) : Revision.CompareTo(other.Revision);

    public static bool operator <(ContentVersion a, ContentVersion b) => a.CompareTo(b) < 0;

    public static bool operator >(ContentVersion a, ContentVersion b) => a.CompareTo(b) > 0;
}
