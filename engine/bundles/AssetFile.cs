namespace Engine;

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
