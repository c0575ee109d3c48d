using System.Collections.Concurrent;
using System.Text;

namespace Tools;

/// <summary>
/// Packs the content into bundles: those that come with the client, and those of the next revision for the update server.
/// What was made before stays as it is while its sources are the same.
/// </summary>
/// <param name="content">The folder of the sources.</param>
/// <param name="build">The folder to write to; nothing else may write to it.</param>
sealed class Packer(string content, string build)
{
    const string VersionFile = "version.txt", FilesFile = "files.txt", Memory = "packed.txt";

    /// <summary>Changes with this program and with the form of bundles and scripts.</summary>
    static readonly string Maker = ContentFolder.KeyOf([
        typeof(Packer).Module.ModuleVersionId.ToString(),
        Convert.ToBase64String(BundleFormat.Write(BuildSettings.Identifier, [new("probe", [1, 2, 3])])),
        EncryptHelper.DesEncrypt("probe", BuildSettings.Identifier),
    ]);

    readonly OutputFolder packaged = new(Path.Combine(build, "packaged/AssetBundles"));
    readonly OutputFolder update = new(Path.Combine(build, "update/OBT/Android/StreamingAssets/AssetBundles"));
    readonly OutputFolder builtIn = new(Path.Combine(build, "packaged"));
    readonly OutputFolder memory = new(build);
    readonly ConcurrentDictionary<string, PackedBundle> known = [];
    readonly ConcurrentDictionary<string, string> places = [];
    readonly ConcurrentBag<SourceMistake> mistakes = [];

    /// <summary>Content names classes of the client.</summary>
    static Packer() => ContentTypes.Add(typeof(AppFacade).Assembly);

    /// <summary>How many files were written or deleted.</summary>
    public int Changes => packaged.Changes + update.Changes + builtIn.Changes + memory.Changes;

    /// <summary>Gives the mistakes in the content. Whatever they do not touch is packed.</summary>
    public List<SourceMistake> Run()
    {
        foreach (var record in memory.ReadLines(Memory).Select(PackedBundle.Parse).OfType<PackedBundle>())
            known[record.Key] = record;

        var found = new List<SourceMistake>();
        var sources = new ContentFolder(content);
        sources.Add(RecordsScript.Make());
        var rules = PackRules.Read(sources, found);
        if (sources.Find("builtin/layers.txt") is { } layers)
            Layers.Read(layers.Text, new SourceValues($"{content}/{layers.Path}", found));
        found.ForEach(mistakes.Add);

        var resources = Pack(rules.PlanBuiltIn(sources), builtIn);
        PackedBundle[] used =
        [
            resources, .. Pack(rules, sources, rules.Version, packaged, resources),
            .. Pack(rules, sources.With(rules.Replacements), rules.NextVersion, update, resources),
        ];
        memory.Write(Memory, used.Where(bundle => !bundle.IsFaulty).Select(bundle => bundle.ToString()).Distinct().Order(StringComparer.Ordinal));
        return [.. mistakes.Distinct().OrderBy(mistake => mistake.File, StringComparer.Ordinal).ThenBy(mistake => mistake.Line)];
    }

    IEnumerable<PackedBundle> Pack(PackRules rules, ContentFolder sources, string version, OutputFolder folder, PackedBundle resources)
    {
        var found = new List<SourceMistake>();
        BundlePlan[] plans = [.. rules.Plan(sources), .. ScriptRules.Plan(sources, rules, found)];
        found.ForEach(mistakes.Add);
        foreach (var same in plans.GroupBy(plan => plan.File, StringComparer.OrdinalIgnoreCase).Where(same => same.Count() > 1))
        {
            string heads = string.Join(" and ", same.Select(plan => plan.Head));
            mistakes.Add(new SourceMistake($"{content}/{PackRules.FileName}", 1, $"{heads} would be one file, {same.Key}"));
        }
        plans = [.. plans.DistinctBy(plan => plan.File, StringComparer.OrdinalIgnoreCase)];

        var bundles = new ConcurrentDictionary<BundlePlan, PackedBundle>();
        Parallel.ForEach(plans.Where(plan => plan.Paths == null), plan => bundles[plan] = Pack(plan, folder));
        var list = new DependencyList(bundles, resources);
        foreach (var plan in plans)
        {
            if (plan.Paths is not { } paths)
                continue;
            var scene = list.WithNeeds(rules.FileOf("Scenes/" + paths.Scene)).Select(bundle => (folder.PathOf(bundle.File), bundle.Key));
            bundles[plan] = Pack(plan with { Measured = [.. scene] }, folder);
        }
        if (bundles.Count > list.Count)
            list = new DependencyList(bundles, resources);
        list.Mistakes.ForEach(mistakes.Add);
        folder.Write(DependencyList.FileName, list.Lines);
        folder.Write(VersionFile, [$"Version={version}"]);
        folder.Keep([.. plans.Select(plan => plan.File), DependencyList.FileName, VersionFile, FilesFile]);
        folder.Write(FilesFile, bundles.Select(pair => OutputFolder.Describe(pair.Key.File, pair.Value.Hash, pair.Value.Size))
            .Append(folder.Describe(DependencyList.FileName)).Order(StringComparer.Ordinal));
        return bundles.Values;
    }

    PackedBundle Pack(BundlePlan plan, OutputFolder folder)
    {
        string key = ContentFolder.KeyOf([Maker, plan.Key]);
        if (known.TryGetValue(key, out var before))
        {
            bool isThere = folder.Has(plan.File, before.Size);
            if (!isThere && places.TryGetValue(key, out string? other))
            {
                folder.Write(plan.File, File.ReadAllBytes(other));
                isThere = true;
            }
            if (isThere)
            {
                places[key] = folder.PathOf(plan.File);
                return before;
            }
        }
        var own = new List<SourceMistake>();
        var (bytes, bundle) = BundleMaker.Make(plan, key, content, own);
        own.ForEach(mistakes.Add);
        folder.Write(plan.File, bytes);
        places[key] = folder.PathOf(plan.File);
        return known[key] = bundle;
    }
}
