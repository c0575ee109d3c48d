namespace Tools;

/// <summary>
/// The client still understands what was packed before: a class that content names may have changed since, and then the
/// packer, which goes by the content alone, leaves the bundle as it is.
/// </summary>
sealed class PackedAssets : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var bundle in content.OpenBundles())
        {
            foreach (string file in bundle.FileNames.Where(BundleMaker.NamesOthers))
            {
                var asset = new AssetFile($"{file} in {bundle.Path}", Path.GetFileNameWithoutExtension(file), bundle.ReadFile(file)!);
                AssetKind.Of(file)!.Read(asset);
                // what has just been packed was told of already
                found.AddRange(asset.Mistakes.Where(mistake => !found.Exists(other => other.Text == mistake.Text)));
            }
            bundle.Unload(withObjects: true);
        }
    }
}
