using System.Security.Cryptography;

namespace Tools;

/// <summary>A file of the content as its author wrote it.</summary>
/// <param name="Path">From the content folder, with "/".</param>
sealed record SourceFile(string Path, byte[] Bytes)
{
    /// <summary>Tells whether two files are the same.</summary>
    public string Key { get; } = Convert.ToHexStringLower(MD5.HashData(Bytes));

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);
    public string Text => Files.ToText(Bytes);
}
