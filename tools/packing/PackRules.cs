using Engine.UI;

namespace Tools;

/// <summary>Reads "bundles.txt": which files of the content go into which bundle.</summary>
sealed class PackRules
{
    public const string FileName = "bundles.txt";

    readonly List<(string Kind, string Folder, string Head, int Line)> folders = [];
    readonly Dictionary<string, (string Name, int Line)> fileNames = new(StringComparer.OrdinalIgnoreCase);
    readonly List<(string Folder, string Name)> builtIn = [];
    readonly List<Replacement> replacements = [];

    public string Version { get; private set; } = "1.0.0";
    public string NextVersion { get; private set; } = "1.0.0";

    /// <summary>What the next revision changes.</summary>
    public IReadOnlyList<Replacement> Replacements => replacements;

    /// <summary>What the names of bundles begin with, and the lines that say so.</summary>
    public IEnumerable<(string Head, int Line)> Heads => folders.Select(folder => (folder.Head, folder.Line));

    /// <summary>Bundles whose files have names of their own, and the lines that say so.</summary>
    public IEnumerable<(string Head, int Line)> Named => fileNames.Select(file => (file.Key, file.Value.Line));

    public static PackRules Read(ContentFolder content, List<SourceMistake> mistakes)
    {
        var rules = new PackRules();
        var values = new SourceValues($"{content.Root}/{FileName}", mistakes);
        if (content.Find(FileName) is not { } file)
        {
            values.Report(1, "this file is missing");
            return rules;
        }
        foreach (var line in SourceText.Read(file.Text, values))
            rules.ReadLine(line, content, values);
        return rules;
    }

    /// <summary>The name of a bundle's file, from its head name.</summary>
    public string FileOf(string head) => fileNames.GetValueOrDefault(head).Name ?? ABManifestReader.RemapABHeadName(head) + ".ab";

    public IEnumerable<BundlePlan> Plan(ContentFolder content)
    {
        foreach (var (kind, folder, head, _) in folders)
        {
            var look = kind == "packages" ? content.Find($"{folder}/{Look.FileName}") : null;
            // what lies in a folder of that name belongs together, and so do files that differ only in their ending
            var groups = content.In(folder).Where(file => file.File != look).GroupBy(file => kind == "one" ? "" : file.Name.Split('/')[0].Split('.')[0]);
            foreach (var group in groups)
            {
                var bundle = new BundlePlan(head + group.Key, FileOf(head + group.Key));
                foreach (var (name, file) in group)
                    bundle.Add(kind == "each" && name.Contains('/') ? name[(group.Key.Length + 1)..] : name, file);
                if (look != null)
                    bundle.Add($"{group.Key}/{Look.FileName}", look);
                yield return bundle;
            }
        }
    }

    public BundlePlan PlanBuiltIn(ContentFolder content)
    {
        var bundle = new BundlePlan("", Assets.BuiltInFile);
        foreach (var (path, prefix) in builtIn)
        {
            if (content.Find(path) is { } single)
                bundle.Add(prefix, single);
            foreach (var (name, file) in content.In(path))
                bundle.Add(prefix == "" ? name : $"{prefix}/{name}", file);
        }
        return bundle;
    }

    void ReadLine(SourceNode line, ContentFolder content, SourceValues values)
    {
        string Word(int index) => line.Plain.Count > index ? line.Plain[index].Value : "";
        switch (line.Kind, line.Plain.Count)
        {
            case ("each" or "one" or "packages", 2):
                folders.Add((line.Kind, Word(0), Word(1), line.Line));
                break;
            case ("file", 2):
                fileNames[Word(0)] = (Word(1), line.Line);
                break;
            case ("builtin", 1 or 2):
                builtIn.Add((Word(0), Word(1)));
                break;
            case ("version", 1):
                Version = Word(0);
                break;
            case ("next", 1):
                NextVersion = Word(0);
                foreach (var change in line.Children)
                    ReadReplacement(change, content, values);
                break;
            default:
                values.Report(line.Line, $"\"{line.Kind}\" with {line.Plain.Count} words means nothing here");
                break;
        }
        values.ReportRest(line);
    }

    void ReadReplacement(SourceNode line, ContentFolder content, SourceValues values)
    {
        if (line.Kind != "replace" || line.Plain.Count != 3)
            values.Report(line.Line, "expected: replace FILE \"old text\" \"new text\"");
        else if (content.Find(line.Plain[0].Value)?.Text.Contains(line.Plain[1].Value, StringComparison.Ordinal) != true)
            values.Report(line.Line, $"there is no \"{line.Plain[1].Value}\" in {line.Plain[0].Value}");
        else
            replacements.Add(new Replacement(line.Plain[0].Value, line.Plain[1].Value, line.Plain[2].Value));
    }
}

/// <summary>A text that reads differently in the next revision of the content.</summary>
sealed record Replacement(string Path, string From, string To);
