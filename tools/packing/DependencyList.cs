/*
 * Resolves what each packed bundle wants to the bundles that give it. The constructor does all the
 * work in a fixed order: the indexes of assets come first, NeedsOf fills the needs from them, and
 * FindCircle walks the needs once they are complete. Mistakes is therefore full after
 * construction, and Lines and WithNeeds only read the results.
 */
namespace Tools;

/// <summary>The list from which the client learns which bundles there are, and which others each of them needs.</summary>
sealed class DependencyList
{
    public const string FileName = "allDepends.txt";

    readonly Dictionary<string, (BundlePlan Plan, PackedBundle Bundle)> bundles;
    readonly ILookup<string, (string File, Type Type)> assets;
    readonly Dictionary<string, string[]> needs = [];
    readonly HashSet<string> always;

    /// <param name="builtIn">Always there: nobody needs to wait for it.</param>
    public DependencyList(IEnumerable<KeyValuePair<BundlePlan, PackedBundle>> packed, PackedBundle builtIn)
    {
        always = [.. builtIn.Gives.Select(entry => Path.ChangeExtension(entry, null))];
        bundles = packed.OrderBy(pair => pair.Key.File, StringComparer.Ordinal).ToDictionary(pair => pair.Key.File, pair => (pair.Key, pair.Value));
        // Names lose their ending and ignore case. Bundles come in sorted by file, so that the
        // first owner of an asset is the same in each run.
        assets = (from bundle in bundles
                  from entry in bundle.Value.Bundle.Gives
                  let kind = AssetKind.Of(entry)
                  where kind != null
                  select (Name: entry[..^kind.Extension.Length], bundle.Key, kind.Type))
            .ToLookup(asset => asset.Name, asset => (asset.Key, asset.Type), StringComparer.OrdinalIgnoreCase);
        foreach (string file in bundles.Keys)
            needs[file] = [.. NeedsOf(file)];
        foreach (string file in bundles.Keys)
            FindCircle(file, []);
    }

    public List<SourceMistake> Mistakes { get; } = [];

    public IEnumerable<string> Lines
    {
        get
        {
            yield return "ABMFT";
            foreach (var (file, (plan, bundle)) in bundles)
            {
                // The count tells a reader how many needs follow: with two needs a bundle takes
                // nine lines, the last one blank.
                string[] lines = [file, bundle.Key, bundle.Hash, ABManifestReader.RemapABHeadName(plan.Head), bundle.IsScene ? "2" : "1",
                    $"{needs[file].Length}", .. needs[file], ""];
                foreach (string line in lines)
                    yield return line;
            }
        }
    }

    /// <summary>A bundle and all that it needs, those first.</summary>
    public IEnumerable<(string File, string Key)> WithNeeds(string file)
    {
        var found = new List<string>();
        Visit(file);
        return found.Select(name => (name, bundles[name].Bundle.Key));

        void Visit(string name)
        {
            if (found.Contains(name) || !needs.TryGetValue(name, out string[]? own))
                return;
            // Needs are added before the bundle itself: if a needs b and c, and b needs c, the
            // result is c, b, a. A need that leads back to the start is left out, so the start
            // stays last.
            foreach (string need in own.Where(need => need != file))
                Visit(need);
            found.Add(name);
        }
    }

    IEnumerable<string> NeedsOf(string file)
    {
        var needed = new SortedSet<string>(StringComparer.Ordinal);
        foreach (string want in bundles[file].Bundle.Wants)
        {
            int blank = want.IndexOf(' '), place = want.LastIndexOf(" at ", StringComparison.Ordinal), colon = want.LastIndexOf(':');
            string type = want[..blank], name = want[(blank + 1)..place];
            var owners = assets[name].Where(asset => Fits(asset.Type, type)).Select(asset => asset.File).ToArray();
            // Built-in assets are matched by name alone, with case, and only after no bundle has a
            // fitting one.
            if (owners.Length == 0 && always.Contains(name))
                continue;
            if (owners.Length == 0)
                Mistakes.Add(new SourceMistake(want[(place + 4)..colon], int.Parse(want[(colon + 1)..]), $"no bundle has the {type} \"{name}\""));
            else if (!owners.Contains(file))
                needed.Add(owners[0]);
        }
        return needed;
    }

    void FindCircle(string file, List<string> path)
    {
        if (path.Contains(file))
        {
            // The circle a → b → a is met from both a and b, but reported only from its first name
            // in ordinal order, so once. Circles that the start merely leads into are left to
            // their own members.
            if (path[0] == file && path.Min(StringComparer.Ordinal) == file)
                Mistakes.Add(new SourceMistake(file, 1, $"needs itself: {string.Join(" → ", path)} → {file}"));
            return;
        }
        foreach (string next in needs[file])
            FindCircle(next, [.. path, file]);
    }

    /// <summary>A subtype will do; data assets are told apart only inside their files.</summary>
    static bool Fits(Type given, string wanted)
    {
        // Compares bare class names, as wants hold no namespace, and climbs from the given type to
        // its bases.
        for (var type = given; type != null; type = type.BaseType)
        {
            if (type.Name == wanted)
                return true;
        }
        return given == typeof(DataAsset);
    }
}
