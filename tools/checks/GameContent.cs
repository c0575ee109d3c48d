using System.Text.RegularExpressions;
using Engine.UI;

namespace Tools;

/// <summary>What the checks look at: the sources of the content and of the client, and the tables as the scripts read them.</summary>
sealed class GameContent
{
    readonly Dictionary<string, GameTable?> tables = [];
    readonly ContentFolder client;
    readonly string packaged;
    GridDataAgent? grid;

    /// <param name="client">The folder of the client's source code.</param>
    public GameContent(string root, string client, string build)
    {
        Sources = new ContentFolder(root);
        this.client = new ContentFolder(client, "*.cs");
        var list = new ABManifestReader();
        packaged = Path.Combine(build, "packaged/AssetBundles");
        string path = Path.Combine(packaged, DependencyList.FileName);
        list.ReadByLines(File.Exists(path) ? File.ReadAllLines(path) : []);
        Bundles = list;
    }

    public ContentFolder Sources { get; }

    /// <summary>The bundles that have been packed.</summary>
    public ABManifestReader Bundles { get; }

    public Ground? SchoolGround => field ??= ReadGround();

    public IEnumerable<SourceFile> Scripts => Sources.All.Where(file => file.Path.EndsWith(".lua", StringComparison.Ordinal));

    /// <summary>What scripts and tables read and write by name.</summary>
    public ScriptNames Names => field ??= new ScriptNames(Scripts.Append(RecordsScript.Make()));

    /// <summary>Scenes and templates, or what they are made from.</summary>
    public IEnumerable<SourceFile> Objects => Sources.All.Where(file => Path.GetExtension(file.Path) is ".scene" or ".object" or ".model");

    /// <summary>All words of the interface's parts, the names of their elements among them.</summary>
    public HashSet<string> ElementNames => field ??= [.. Sources.In("interface").Where(file => file.Name.EndsWith(".ui", StringComparison.Ordinal))
        .SelectMany(file => Regex.Matches(file.File.Text, @"[\w-]+")).Select(word => word.Value)];

    public IReadOnlyList<SourceMistake> InterfaceMistakes => field ??= ReadInterface();

    /// <summary>Whether a component or a picture of the interface has that address, "Package/Item".</summary>
    public bool HasAddress(string address) => InterfaceMistakes != null && address.Split('/') is [var package, var item] && Packages.AddressOf(package, item) != null;

    /// <summary>All lines of the files with an ending, also those below others. Packing tells what is wrong with them.</summary>
    public IEnumerable<(SourceFile File, SourceNode Line)> LinesOf(string ending) =>
        from file in Sources.All
        where file.Path.EndsWith(ending, StringComparison.Ordinal)
        from root in SourceText.Read(file.Text, new SourceValues(file.Path, []))
        from line in WithChildren(root)
        select (file, line);

    public string PathOf(SourceFile file) => $"{Sources.Root}/{file.Path}";

    /// <summary>Nothing when there is no such table, or it cannot be read.</summary>
    public GameTable? Table(string name)
    {
        if (!tables.TryGetValue(name, out var table))
            tables[name] = table = Sources.Find($"tables/{name}.lua") is { } file ? GameTable.Read(file, PathOf(file)) : null;
        return table;
    }

    /// <summary>All that has been packed, one after the other. Whoever gets a bundle unloads it.</summary>
    public IEnumerable<Bundle> OpenBundles() => Bundles.manifestMap.Keys
        .Select(name => Bundle.Open(Path.Combine(packaged, name), GameConst.packetNameDataLen)).OfType<Bundle>();

    /// <summary>The text of a file in a packed bundle.</summary>
    public string? ReadPacked(string head, string file)
    {
        if (Bundles.GetFullNameByHead(head) is not { } name || Bundle.Open(Path.Combine(packaged, name), GameConst.packetNameDataLen) is not { } bundle)
            return null;
        byte[]? bytes = bundle.ReadFile(file);
        bundle.Unload(withObjects: true);
        return bytes == null ? null : Files.ToText(bytes);
    }

    /// <summary>The middle of a cell of the school's grid, as x and z.</summary>
    public Vector2 PlaceOf(int cell)
    {
        grid ??= ReadGrid();
        int columns = (int)grid.renderTo.X, column = (cell - 1) % columns, row = (cell - 1) / columns;
        return new Vector2(grid.position.X, grid.position.Z) + (new Vector2(column, row) + new Vector2(0.5f)) * grid.spacing.X;
    }

    /// <summary>Places in the client's code: the first group of the pattern is what it asks for.</summary>
    public IEnumerable<(string Found, string File, int Line)> SearchClient(string pattern)
    {
        foreach (var file in client.All)
        {
            foreach (Match match in Regex.Matches(file.Text, pattern))
                yield return (match.Groups[1].Value, $"{client.Root}/{file.Path}", LineOf(file.Text, match.Index));
        }
    }

    public static int LineOf(string text, int index) => text.AsSpan(0, index).Count('\n') + 1;

    static IEnumerable<SourceNode> WithChildren(SourceNode line) => line.Children.SelectMany(WithChildren).Prepend(line);

    List<SourceMistake> ReadInterface()
    {
        var mistakes = new List<SourceMistake>();
        string root = $"{Sources.Root}/interface";
        foreach (string folder in Directory.Exists(root) ? Directory.EnumerateDirectories(root) : [])
        {
            var source = PackageSource.FromFolder(folder);
            mistakes.AddRange(PackageReader.Read(source).Mistakes);
            Packages.Add(source);
        }
        mistakes.AddRange(Packages.FindMissing());
        return mistakes.ConvertAll(mistake => mistake with { File = $"{root}/{mistake.File}" });
    }

    Ground? ReadGround() => Sources.Find("scenes/m101/ground.model") is { } file
        ? ModelFiles.Read(file.Text, new ContentValues(file.Path, []), []) as Ground : null;

    GridDataAgent ReadGrid()
    {
        var data = new GridDataAgent { renderTo = new Vector3(1), spacing = new Vector3(1) };
        if (Sources.Find("data/grids/mg101.data") is { } file)
        {
            var values = new ContentValues(file.Path, []);
            ContentFields.Read(typeof(GridDataAgent), SourceText.Read(file.Text, values)[0], values).Apply(data, new ContentLinks(null));
        }
        return data;
    }
}
