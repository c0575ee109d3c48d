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

    /// <summary>Changes with this program and the engine, and with the form of bundles and scripts.</summary>
    static readonly string Maker = ContentFolder.KeyOf([
        typeof(Packer).Module.ModuleVersionId.ToString(), typeof(App).Module.ModuleVersionId.ToString(),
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

    public string Content => content;
    public string Build => build;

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
        ReadLayers(sources, found);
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

    /// <param name="resources">What is built in: any bundle may name it.</param>
    IEnumerable<PackedBundle> Pack(PackRules rules, ContentFolder sources, string version, OutputFolder folder, PackedBundle resources)
    {
        var plans = Plan(rules, sources);
        var bundles = new ConcurrentDictionary<BundlePlan, PackedBundle>();
        Parallel.ForEach(plans.Where(plan => plan.Paths == null), plan => bundles[plan] = Pack(plan, folder));
        var list = new DependencyList(bundles, resources);
        foreach (var plan in plans.Where(plan => plan.Paths != null))
        {
            var scene = list.WithNeeds(rules.FileOf("Scenes/" + plan.Paths!.Scene)).Select(bundle => (folder.PathOf(bundle.File), bundle.Key));
            bundles[plan] = Pack(plan with { Measured = [.. scene] }, folder);
            ReadLayers(sources, []); // measuring ran a game of its own, and its end has forgotten them
        }
        list = new DependencyList(bundles, resources);
        list.Mistakes.ForEach(mistakes.Add);

        folder.Write(DependencyList.FileName, list.Lines);
        folder.Write(VersionFile, [$"Version={version}"]);
        folder.Keep([.. plans.Select(plan => plan.File), DependencyList.FileName, VersionFile, FilesFile]);
        folder.Write(FilesFile, bundles.Select(pair => OutputFolder.Describe(pair.Key.File, pair.Value.Hash, pair.Value.Size))
            .Append(folder.Describe(DependencyList.FileName)).Order(StringComparer.Ordinal));
        return bundles.Values;
    }

    void ReadLayers(ContentFolder sources, List<SourceMistake> found)
    {
        if (sources.Find("builtin/layers.txt") is { } layers)
            Layers.Read(layers.Text, new SourceValues($"{content}/{layers.Path}", found));
    }

    List<BundlePlan> Plan(PackRules rules, ContentFolder sources)
    {
        var found = new List<SourceMistake>();
        var plans = new List<BundlePlan>();
        foreach (var same in rules.Plan(sources).Concat(ScriptRules.Plan(sources, rules, found)).GroupBy(plan => plan.File, StringComparer.OrdinalIgnoreCase))
        {
            plans.Add(same.First());
            if (same.Count() > 1)
                found.Add(new SourceMistake($"{content}/{PackRules.FileName}", 1, $"{string.Join(" and ", same.Select(plan => plan.Head))} would be one file, {same.Key}"));
        }
        found.ForEach(mistakes.Add);
        return plans;
    }

    PackedBundle Pack(BundlePlan plan, OutputFolder folder)
    {
        string key = ContentFolder.KeyOf([Maker, plan.Key]);
        if (known.TryGetValue(key, out var before) && (folder.Has(plan.File, before.Size) || CopyFromOther(key, plan, folder)))
        {
            places[key] = folder.PathOf(plan.File);
            return before;
        }
        var own = new List<SourceMistake>();
        var (bytes, bundle) = BundleMaker.Make(plan, key, content, own);
        own.ForEach(mistakes.Add);
        folder.Write(plan.File, bytes);
        places[key] = folder.PathOf(plan.File);
        return known[key] = bundle;
    }

    /// <summary>Most bundles are the same in both revisions.</summary>
    bool CopyFromOther(string key, BundlePlan plan, OutputFolder folder)
    {
        if (!places.TryGetValue(key, out string? other))
            return false;
        folder.Write(plan.File, File.ReadAllBytes(other));
        return true;
    }
}
