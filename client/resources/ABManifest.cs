namespace Client;

/// <summary>What the dependency list says of one bundle.</summary>
public class ABManifest
{
    /// <summary>The name of its file in the bundle folder.</summary>
    public string fullName = "";

    public string hash = "", fileHash = "";

    /// <summary>The name by which code and scripts ask for it, in the form of <see cref="ABManifestReader.RemapABHeadName"/>.</summary>
    public string headName = "";

    public E_ABExportType compositeType;

    /// <summary>Full names of the bundles that must be loaded before it.</summary>
    public string[] dependencies = [];

    /// <summary>Filled by <see cref="ABManifestReader.Analyze"/>.</summary>
    public List<ABManifest> dependList = [];

    public bool isAnalyzed;
}
