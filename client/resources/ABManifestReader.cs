using System.Globalization;
using System.Text;

namespace Client;

/// <summary>
/// The dependency list: every bundle with the bundles it needs. A record is a block of lines: full name, two hashes, head
/// name, type, number of needed bundles, their names, and a line that parts it from the next.
/// </summary>
public class ABManifestReader
{
    const int HeadLines = 6;

    public readonly Dictionary<string, ABManifest> manifestMap = [];
    public readonly Dictionary<string, string> headNameToFullName = [], shortNameToFullName = [];

    /// <summary>"UI\Main Panel." becomes "ui.main_panel".</summary>
    public static string RemapABHeadName(string name)
    {
        name = name.Replace('\\', '.').Replace('/', '.').Replace(' ', '_');
        return (name.EndsWith('.') ? name[..^1] : name).ToLowerInvariant();
    }

    /// <summary>Takes over the whole records up to the first fault.</summary>
    public virtual void ReadByLines(string[] lines)
    {
        for (int at = 0; at < lines.Length;)
        {
            if (lines[at].TrimEnd('\r') == "" || lines[at].StartsWith("ABMF", StringComparison.Ordinal))
            {
                at++;
                continue;
            }
            if (ReadRecord(lines.AsSpan(at)) is not { } record)
            {
                LogUtil.LogError($"The dependency list is damaged at line {at + 1}; the {manifestMap.Count} bundles before it can be loaded");
                DamagedFiles.Tell(ABPathResolver.DependFileName);
                return;
            }
            Add(record);
            at += HeadLines + record.dependencies.Length + 1;
        }
    }

    /// <summary>The same from a text that begins with "ABMFT"; any other is left alone.</summary>
    public virtual void Read(Stream stream)
    {
        if (!HasHead(stream, "ABMFT"u8))
            return;
        using var reader = new StreamReader(stream, Encoding.UTF8);
        ReadByLines(reader.ReadToEnd().Split('\n'));
    }

    public ABManifest? GetABMFData(string? fullName) => fullName == null ? null : manifestMap.GetValueOrDefault(fullName);

    public string? GetFullNameByHead(string headName) => headNameToFullName.GetValueOrDefault(RemapABHeadName(headName));

    public bool IsContainHeadName(string headName) => headNameToFullName.ContainsKey(RemapABHeadName(headName));

    public string? GetFullName(string shortName) => shortNameToFullName.GetValueOrDefault(shortName);

    public ABManifest? GetABMFByShortName(string shortName) => GetABMFData(GetFullName(shortName));

    public ABManifest? GetABMFByHeadName(string headName) => GetABMFData(GetFullNameByHead(headName));

    public string? GetHashCodeByFullName(string fullName) => GetABMFData(fullName)?.hash;

    public string? GetFileHashByFullName(string fullName) => GetABMFData(fullName)?.fileHash;

    public void UpdateFileHash(string fullName, string fileHash)
    {
        if (GetABMFData(fullName) is { } record)
            record.fileHash = fileHash;
    }

    public void UpdateManifestByHeadName(string headName, ABManifest record)
    {
        headNameToFullName[RemapABHeadName(headName)] = record.fullName;
        manifestMap[record.fullName] = record;
    }

    public void UpdateManifestByFullName(string fullName, ABManifest record) => manifestMap[fullName] = record;

    /// <summary>Leads from each record to the records of what it needs.</summary>
    public void Analyze()
    {
        foreach (var record in manifestMap.Values.Where(record => !record.isAnalyzed))
        {
            record.isAnalyzed = true;
            record.dependList = [.. record.dependencies.Select(GetABMFData).OfType<ABManifest>()];
        }
    }

    /// <summary>The first record of a head name and of a file counts. A name that would lead out of the bundle folder is left out.</summary>
    protected void Add(ABManifest record)
    {
        if (Folders.Inside(ABPathResolver.Instance.ABCacheDir, record.fullName) == null)
            LogUtil.LogError($"The dependency list names a bundle \"{record.fullName}\", which is no name of a file; it is left out");
        else if (!manifestMap.TryAdd(record.fullName, record))
            LogUtil.LogError($"The dependency list names the bundle \"{record.fullName}\" twice; the first one counts");
        else
            headNameToFullName.TryAdd(record.headName, record.fullName);
    }

    /// <summary>Leaves the stream at its start when it begins otherwise.</summary>
    protected static bool HasHead(Stream stream, ReadOnlySpan<byte> head)
    {
        Span<byte> start = stackalloc byte[head.Length];
        if (stream.ReadAtLeast(start, head.Length, throwOnEndOfStream: false) == head.Length && start.SequenceEqual(head))
            return true;
        stream.Position = 0;
        return false;
    }

    static ABManifest? ReadRecord(ReadOnlySpan<string> lines)
    {
        if (lines.Length < HeadLines || !TryNumber(lines[4], out int type) || !TryNumber(lines[5], out int count)
            || count < 0 || count > lines.Length - HeadLines)
            return null;
        return new ABManifest
        {
            fullName = Clean(lines[0]),
            hash = Clean(lines[1]),
            fileHash = Clean(lines[2]),
            headName = Clean(lines[3]),
            compositeType = (E_ABExportType)type,
            dependencies = [.. lines.Slice(HeadLines, count).ToArray().Select(Clean)],
        };
    }

    static string Clean(string line) => line.Replace("\r", "");

    static bool TryNumber(string line, out int number) =>
        int.TryParse(Clean(line), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
}
