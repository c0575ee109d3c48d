namespace Engine.UI;

/// <summary>
/// All packages that have been added, and what can be made of them. An address is "Package/Item". Packages that came with the
/// program are there as soon as something mentions them.
/// </summary>
[LuaBound]
public static class Packages
{
    const int MostNested = 20;
    const string BuiltInFolder = "UI/";

    static readonly Dictionary<string, Package> Added = [];
    static readonly HashSet<string> Unknown = [];
    static int depth;

    /// <summary>Adds a package and gives its name; one that is already there stays as it is.</summary>
    public static string Add(PackageSource source)
    {
        if (Added.ContainsKey(source.Name))
            return source.Name;
        var package = PackageReader.Read(source);
        foreach (var mistake in package.Mistakes)
            EngineLog.Error(mistake.ToString());
        Added[source.Name] = package;
        return source.Name;
    }

    /// <summary>Adds the package of a bundle, or gives nothing when there is none in it.</summary>
    public static string? Add(Bundle bundle)
    {
        if (PackageSource.FromBundle(bundle) is { } source)
            return Add(source);
        EngineLog.Error($"There is no interface package in {bundle.Path}");
        return null;
    }

    /// <summary>Adds a package that came with the program, such as "UI/SplashScreen".</summary>
    public static string? Add(string builtInPath)
    {
        if (FindBuiltIn(builtInPath) is { } source)
            return Add(source);
        EngineLog.Error($"There is no built-in interface package \"{builtInPath}\"");
        return null;
    }

    /// <summary>Whether the package has been added.</summary>
    [LuaBound] public static bool Has(string name) => Added.ContainsKey(name);

    /// <summary>Elements made from it live on, but their pictures are gone until it is added again.</summary>
    public static void Remove(string name)
    {
        if (!Added.Remove(name, out var package))
            return;
        foreach (var texture in package.Pictures.Values)
            texture.Dispose();
    }

    /// <summary>Has all pictures painted ahead, on other threads, so that none holds the frame in which it is first seen.</summary>
    public static void LoadAll(string name)
    {
        if (!Added.TryGetValue(name, out var package))
            return;
        float scale = Stage.Current.PaintScale;
        foreach (var texture in package.Pictures.Values)
            App.Form.Workers.Run(() => texture.Prepare(scale));
    }

    /// <summary>A new element, which must be added to be seen. Nothing for an unknown one.</summary>
    [LuaBound] public static UIElement? Create(string package, string component)
    {
        if (Find(package) is not { } found || !found.Components.TryGetValue(component, out var template))
        {
            EngineLog.Error($"There is no component {package}/{component}.");
            return null;
        }
        if (depth > MostNested)
        {
            EngineLog.Error($"{package}/{component} contains itself.");
            return null;
        }
        depth++;
        var element = template.Make();
        depth--;
        if (element != null)
            (element.Name, element.Address) = (component, $"{package}/{component}");
        return element;
    }

    /// <summary>Delivers on a later frame, nothing when there is no such component.</summary>
    public static Operation CreateAsync(string package, string component, Action<UIElement?>? done = null)
    {
        var operation = new Operation();
        if (done != null)
            operation.Completed += finished => done(finished.Result as UIElement);
        App.Post(() =>
        {
            if (Create(package, component) is { } element)
                operation.Finish(element);
            else
                operation.Fail($"There is no component {package}/{component}.");
        });
        return operation;
    }

    /// <summary>The address of a component or picture, or none when the package lacks it.</summary>
    [LuaBound] public static string? AddressOf(string package, string item) =>
        Find(package) is { } found && (found.Components.ContainsKey(item) || found.Pictures.ContainsKey(item))
            ? $"{package}/{item}"
            : null;

    /// <summary>A picture by its address, or nothing.</summary>
    [LuaBound] public static UITexture? Texture(string address)
    {
        var (package, item) = Split(address);
        return Find(package)?.Pictures.GetValueOrDefault(item);
    }

    /// <summary>Addresses in the files of all packages that lead nowhere or to another kind of element.</summary>
    public static List<SourceMistake> FindMissing()
    {
        var missing = new List<SourceMistake>();
        foreach (var reference in Added.Values.SelectMany(package => package.References))
        {
            string? kind = KindOf(reference.Address);
            if (reference.Kind == null ? Texture(reference.Address) == null : kind == null)
                missing.Add(new SourceMistake(reference.File, reference.Line, $"there is no \"{reference.Address}\""));
            else if (reference.Kind is { Length: > 0 } wanted && kind != wanted)
                missing.Add(new SourceMistake(reference.File, reference.Line, $"\"{reference.Address}\" is a {kind}, not a {wanted}"));
        }
        return missing;
    }

    internal static UIElement? Create(string address)
    {
        var (package, item) = Split(address);
        return Create(package, item);
    }

    internal static void RemoveAll()
    {
        foreach (string name in Added.Keys.ToArray())
            Remove(name);
        Unknown.Clear();
    }

    static Package? Find(string name)
    {
        if (Added.TryGetValue(name, out var package) || Unknown.Contains(name))
            return package;
        if (FindBuiltIn(BuiltInFolder + name) is { } source)
            return Added[Add(source)];
        Unknown.Add(name);
        return null;
    }

    static PackageSource? FindBuiltIn(string path) =>
        Assets.BuiltInBundle() is { } bundle ? PackageSource.FromBundle(bundle, path) : null;

    static string? KindOf(string address)
    {
        var (package, item) = Split(address);
        return Find(package)?.Components.GetValueOrDefault(item)?.Kind;
    }

    static (string Package, string Item) Split(string address)
    {
        int slash = address.IndexOf('/');
        return slash < 0 ? ("", address) : (address[..slash], address[(slash + 1)..]);
    }
}

/// <summary>What has been read from the files of a package.</summary>
public sealed class Package(string name)
{
    public string Name { get; } = name;
    public Dictionary<string, ElementTemplate> Components { get; } = [];
    public Dictionary<string, UITexture> Pictures { get; } = [];

    /// <summary>Everything it mentions by address, to be checked when all packages are there.</summary>
    public List<PackageReference> References { get; } = [];

    public List<SourceMistake> Mistakes { get; } = [];
}

/// <summary>A place in a file that mentions something by address.</summary>
/// <param name="Kind">The kind of component that must lie there, or none for a picture.</param>
public sealed record PackageReference(string File, int Line, string Address, string? Kind);

/// <summary>
/// The files of a package: "*.ui" holds a component, "*.pictures" any number of pictures, "*.png" one, "look.txt" colours and
/// styles. In a bundle they lie in a folder of the package's name.
/// </summary>
public sealed record PackageSource(string Name, IReadOnlyDictionary<string, string> Texts)
{
    public IReadOnlyDictionary<string, byte[]> Pictures { get; private init; } = new Dictionary<string, byte[]>();

    /// <summary>Reads a folder; the look lies beside it, as all packages share it.</summary>
    public static PackageSource FromFolder(string folder)
    {
        string look = Path.Combine(folder, "..", Look.FileName);
        var files = Directory.EnumerateFiles(folder).Append(look).Where(File.Exists);
        return From(Path.GetFileName(folder), files, File.ReadAllBytes);
    }

    /// <summary>Nothing when the bundle has no package, or none in this folder.</summary>
    public static PackageSource? FromBundle(Bundle bundle, string? folder = null)
    {
        folder ??= Path.GetDirectoryName(bundle.FileNames.FirstOrDefault(IsText));
        string[] files = [.. bundle.FileNames.Where(file => string.Equals(Path.GetDirectoryName(file), folder, StringComparison.OrdinalIgnoreCase))];
        // the folder's own spelling counts, whatever was asked for
        return Array.Exists(files, IsText) ? From(Path.GetFileName(Path.GetDirectoryName(files[0])!), files, file => bundle.ReadFile(file)!) : null;
    }

    static bool IsText(string file) => Path.GetExtension(file) is ".ui" or ".pictures";

    static PackageSource From(string name, IEnumerable<string> paths, Func<string, byte[]> read)
    {
        var (texts, pictures) = (new Dictionary<string, string>(), new Dictionary<string, byte[]>());
        foreach (string path in paths)
        {
            string file = Path.GetFileName(path);
            if (IsText(file) || file == Look.FileName)
                texts[file] = Files.ToText(read(path));
            else if (Path.GetExtension(file) == ".png")
                pictures[file] = read(path);
        }
        return new PackageSource(name, texts) { Pictures = pictures };
    }
}

/// <summary>
/// Names that all packages share, from "look.txt": <c>colour ink #1c1311</c>, and <c>style caption font=20 …</c>
/// for settings that belong together.
/// </summary>
public sealed class Look
{
    public const string FileName = "look.txt";

    public Dictionary<string, Colour32> Colours { get; } = [];
    public Dictionary<string, List<SourceWord>> Styles { get; } = [];

    internal void Read(string text, ValueReader values)
    {
        foreach (var node in SourceText.Read(text, values))
        {
            if (node.Kind == "colour" && node.Plain.Count == 2)
                Colours[node.Plain[0].Value] = values.Colour(node.Plain[1]);
            else if (node.Kind == "style" && node.Plain.Count == 1)
                Styles[node.Plain[0].Value] = node.Pairs;
            else
                values.Report(node.Line, "expected: colour name #rrggbb, or style name setting=value …");
        }
    }
}
