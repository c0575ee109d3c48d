using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using System.Text;
using Engine.Lua;

namespace Engine;

// A bundle's file becomes entries, and each entry an asset; the plainest kinds of assets stand at the end.

/// <summary>
/// An open bundle of assets. Its file is read whole and closed again, because updates replace files in use; two owners may
/// open one file. Names are found without regard to case.
/// </summary>
public sealed class Bundle
{
    readonly ZipArchive archive;
    readonly Dictionary<string, ZipArchiveEntry> files = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, List<BundledAsset>> assets = new(StringComparer.OrdinalIgnoreCase);

    Bundle(string path, ZipArchive archive)
    {
        (Path, this.archive) = (path, archive);
        foreach (var entry in archive.Entries)
        {
            files.TryAdd(entry.FullName, entry);
            if (AssetKind.Of(entry.FullName) is not { } kind)
                continue;
            string name = entry.FullName[..^kind.Extension.Length];
            if (!assets.TryGetValue(name, out var same))
                assets[name] = same = [];
            same.Add(new BundledAsset(this, entry.FullName, name, kind));
        }
        foreach (var same in assets.Values.Where(same => same.Count > 1))
            same.Sort((a, b) => a.Kind.Rank.CompareTo(b.Kind.Rank));
        SceneNames = [.. assets.Values.SelectMany(same => same).Where(asset => asset.Kind.Type == typeof(SceneAsset)).Select(asset => asset.Name)];
    }

    /// <summary>For messages.</summary>
    public string Path { get; }

    public bool IsOpen { get; private set; } = true;
    public IReadOnlyList<string> SceneNames { get; }

    /// <summary>All files in it with their extensions, also those that are no assets of their own.</summary>
    public IEnumerable<string> FileNames => files.Values.Select(file => file.FullName);

    /// <summary>Nothing when there is no bundle at the offset of the file. Takes the addresses of <see cref="LocalReader"/> too.</summary>
    public static Bundle? Open(string path, ulong offset) => Register(Read(path, offset, out _));

    /// <summary>The result is the bundle, or there is an error text.</summary>
    public static Operation OpenAsync(string path, ulong offset)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            var bundle = Read(path, offset, out string error);
            if (bundle == null)
                operation.Fail(error);
            else
                operation.FinishWith(() => Register(bundle));
        });
        return operation;
    }

    /// <summary>The asset of that name, whatever its type.</summary>
    public EngineObject? Load(string name) => Load(typeof(EngineObject), name);

    public T? Load<T>(string name) where T : EngineObject => (T?)Load(typeof(T), name);

    /// <summary>A subtype will do.</summary>
    public EngineObject? Load(Type type, string name)
    {
        foreach (var asset in Candidates(type, name))
        {
            if (asset.Get() is { } found && type.IsInstanceOfType(found))
                return found;
        }
        return null;
    }

    /// <summary>Reads on another thread. The result is the asset, or nothing when there is none of that name.</summary>
    public Operation LoadAsync(string name) => LoadAsync(typeof(EngineObject), name);

    public Operation LoadAsync(Type type, string name)
    {
        var operation = new Operation();
        App.Form.Workers.Run(() =>
        {
            Find(type, name)?.Prepare();
            operation.FinishWith(() => Load(type, name));
        });
        return operation;
    }

    /// <summary>The asset when it has been loaded before and is still there.</summary>
    public EngineObject? Loaded(Type type, string name) => Candidates(type, name).Select(asset => asset.Made).FirstOrDefault(type.IsInstanceOfType);

    /// <summary>
    /// The bundle no longer keeps the asset alive: once nobody uses it, it is gone, and whoever asks for it gets it anew.
    /// </summary>
    public void Loosen(EngineObject asset) => Candidates(asset.GetType(), asset.Name).FirstOrDefault(held => held.Made == asset)?.Loosen();

    public void LoadAll()
    {
        foreach (var asset in assets.Values.SelectMany(same => same))
            asset.Get();
    }

    /// <summary>A file by its whole name, from any thread.</summary>
    public byte[]? ReadFile(string name)
    {
        if (!files.TryGetValue(name, out var entry))
            return null;
        lock (archive)
        {
            try
            {
                using var stream = entry.Open();
                byte[] bytes = new byte[entry.Length];
                stream.ReadExactly(bytes);
                return bytes;
            }
            catch (Exception error) when (error is InvalidDataException or IOException)
            {
                EngineLog.Error($"{Path}/{name} is damaged: {error.Message}");
                return [];
            }
        }
    }

    /// <param name="withObjects">Destroys every asset loaded from it too; copies made of templates stay.</param>
    public void Unload(bool withObjects)
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Assets.Remove(this);
        if (withObjects)
        {
            foreach (var asset in assets.Values.SelectMany(same => same))
                asset.Destroy();
        }
    }

    internal BundledAsset? Find(Type type, string name) => Candidates(type, name).FirstOrDefault();

    IEnumerable<BundledAsset> Candidates(Type type, string name) => IsOpen && assets.TryGetValue(name, out var same)
        ? same.Where(asset => type.IsAssignableFrom(asset.Kind.Type) || asset.Kind.Type.IsAssignableFrom(type))
        : [];

    static Bundle? Read(string path, ulong offset, out string error)
    {
        if (!LocalReader.TryRead(path, out byte[] bytes, out error))
            return null;
        if (BundleFormat.Open(bytes, offset) is { } archive)
            return new Bundle(path[(path.LastIndexOf('/') + 1)..], archive);
        error = $"{path} is no bundle";
        return null;
    }

    static Bundle? Register(Bundle? bundle)
    {
        if (bundle != null)
            Assets.Add(bundle);
        return bundle;
    }
}

/// <summary>
/// The layout of bundle files: the identifier of the program in UTF-8, then a ZIP with one entry a file. Readers skip the
/// identifier by its length. The ZIP's comment is the sum of all before it, so that a damaged file is known before it is used.
/// </summary>
public static class BundleFormat
{
    // one fixed time, so that the same files always give the same bytes
    static readonly DateTimeOffset Time = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    static readonly string NoSum = SumOf([]);

    public static byte[] Write(string identifier, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var bundle = new MemoryStream();
        bundle.Write(Encoding.UTF8.GetBytes(identifier));
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in files.OrderBy(file => file.Key, StringComparer.Ordinal))
            {
                // pictures are packed already, and sounds hardly shrink
                bool isPacked = Path.GetExtension(name).ToLowerInvariant() is ".png" or ".wav";
                var entry = zip.CreateEntry(name, isPacked ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Time;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
            zip.Comment = NoSum;
        }
        archive.WriteTo(bundle);
        byte[] whole = bundle.ToArray();
        Encoding.ASCII.GetBytes(SumOf(whole.AsSpan(..^NoSum.Length)), whole.AsSpan(^NoSum.Length..));
        return whole;
    }

    /// <summary>Nothing when there is no whole bundle at the offset.</summary>
    internal static ZipArchive? Open(byte[] bytes, ulong offset)
    {
        if (offset + (ulong)NoSum.Length >= (ulong)bytes.Length || SumOf(bytes.AsSpan(..^NoSum.Length)) != Encoding.ASCII.GetString(bytes.AsSpan(^NoSum.Length..)))
            return null;
        try
        {
            var archive = new ZipArchive(new MemoryStream(bytes, (int)offset, bytes.Length - (int)offset, writable: false));
            _ = archive.Entries; // read only now, and may be damaged
            return archive;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Eight digits. It takes less time than reading the file.</summary>
    static string SumOf(ReadOnlySpan<byte> bytes)
    {
        uint sum = uint.MaxValue;
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..])
            sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(bytes));
        foreach (byte last in bytes)
            sum = BitOperations.Crc32C(sum, last);
        return sum.ToString("x8");
    }
}

/// <summary>A file of a bundle on its way to becoming an asset. Readers take it apart on any thread.</summary>
public sealed class AssetFile(string path, string name, byte[] bytes, Bundle? bundle = null)
{
    /// <summary>For messages: the bundle's file and the entry in it.</summary>
    public string Path { get; } = path;

    public string Name { get; } = name;
    public byte[] Bytes { get; } = bytes;
    public string Text => Files.ToText(Bytes);
    public Bundle? Bundle { get; } = bundle;

    /// <summary>What is wrong with it. The log tells, and what the mistakes do not touch is used.</summary>
    public List<SourceMistake> Mistakes { get; } = [];

    /// <summary>Assets that this one names. They are taken apart on the same thread, so that the main thread has little left to do.</summary>
    public List<AssetReference> References { get; private set; } = [];

    /// <summary>For texts in the common form.</summary>
    public ContentValues Values()
    {
        var values = new ContentValues(Path, Mistakes);
        References = values.References;
        return values;
    }
}

/// <summary>A text or any other bytes.</summary>
[LuaBound]
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    string? text;

    public byte[] Bytes { get; } = bytes;

    [LuaBound] public string Text => text ??= Files.ToText(Bytes);
}

/// <summary>Settings that content brings along. Classes that content names carry <see cref="InContentAttribute"/>; their fields are set by name.</summary>
public abstract class DataAsset : EngineObject;
