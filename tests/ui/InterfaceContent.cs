namespace Tests.Interface;

/// <summary>The interface packages of the content, packed as the program finds them, once for all tests.</summary>
static class InterfaceContent
{
    static readonly Lazy<string> Packed = new(Pack);

    public static string Folder => Packed.Value;

    static string Pack()
    {
        string folder = Path.Combine(Path.GetTempPath(), $"interface-{Environment.ProcessId}");
        string bundles = Directory.CreateDirectory(Path.Combine(folder, "AssetBundles")).FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);

        Write(Path.Combine(bundles, "08752d265b9e3ced3d651c7334d6b7a9b0a9da31.ab"), "UpdatePanel");
        Write(Path.Combine(bundles, "e770c58c4ab56b4d26b99a139e5ee6a622be9b47.ab"), "BoxTip");
        Write(Path.Combine(bundles, "ui.login.ab"), "Login");
        File.WriteAllBytes(Path.Combine(folder, Assets.BuiltInFile), BundleFormat.Write("", Files("Skin", "UI/Skin")));
        return folder;
    }

    static void Write(string path, string package) =>
        File.WriteAllBytes(path, BundleFormat.Write(BuildSettings.Identifier, Files(package, package)));

    static Dictionary<string, byte[]> Files(string package, string prefix)
    {
        string folder = Path.Combine(Repository.Content, "interface");
        return Directory.EnumerateFiles(Path.Combine(folder, package)).Append(Path.Combine(folder, "look.txt"))
            .ToDictionary(file => $"{prefix}/{Path.GetFileName(file)}", File.ReadAllBytes);
    }
}
