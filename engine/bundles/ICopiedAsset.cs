namespace Engine;

/// <summary>An asset whose receivers get their own, such as a material.</summary>
public interface ICopiedAsset
{
    /// <summary>The copy keeps the plain name.</summary>
    EngineObject MakeCopy();
}
