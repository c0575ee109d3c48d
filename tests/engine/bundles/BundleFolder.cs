using System.Text;

namespace Tests;

/// <summary>A folder with bundles that a test writes; it goes with the test.</summary>
sealed class BundleFolder : IDisposable
{
    public const string Identifier = "com.vrek.school";

    public string Path { get; } = Directory.CreateTempSubdirectory("bundles-").FullName;

    public static ulong Offset => (ulong)Identifier.Length;

    /// <summary>Writes a bundle of texts by file name and gives its path.</summary>
    public string Write(string name, params (string Name, string Text)[] files) =>
        Write(name, files.Select(file => (file.Name, Encoding.UTF8.GetBytes(file.Text))).ToArray());

    public string Write(string name, params (string Name, byte[] Bytes)[] files)
    {
        string path = System.IO.Path.Combine(Path, name);
        Files.Replace(path, BundleFormat.Write(Identifier, files.Select(file => KeyValuePair.Create(file.Name, file.Bytes))));
        return path;
    }

    public Bundle Open(string name, params (string Name, string Text)[] files) => Bundle.Open(Write(name, files), Offset)!;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
