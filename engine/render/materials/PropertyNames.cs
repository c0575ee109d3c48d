using System.Collections.Concurrent;

namespace Engine;

/// <summary>Numbers for the names of material properties, so that drawing compares no text. Those below are used by the engine itself.</summary>
static class PropertyNames
{
    static readonly ConcurrentDictionary<string, int> Numbers = [];
    static int last;

    public static readonly int
        Colour = Of("_Color"), MainTexture = Of("_MainTex"), MainPlace = Of("_MainTexScaleOffset"), Cloth = Of("_Cloth"),
        Grey = Of("_Grey"), Dissolve = Of("_Dissolve"), Flash = Of("_Flash"), Stone = Of("_Stone"), StoneTexture = Of("_ShiHua_Tex"),
        Alpha = Of("_Alpha"), Behind = Of("_Behind"), Wind = Of("_Wind"), OneSided = Of("_OneSided"),
        StencilComparison = Of("Stencil Comparison"), StencilMask = Of("Stencil Read Mask"), StencilId = Of("Stencil ID");

    /// <summary>Whether equal models may differ in it and are still drawn together.</summary>
    public static bool IsOfInstance(int property) => property == Colour || property == MainPlace || property == Cloth || property == Grey
        || property == Dissolve || property == Flash || property == Stone || property == Alpha;

    public static int Of(string name) => Numbers.GetOrAdd(name, static _ => Interlocked.Increment(ref last));

    public static string NameOf(int property) => Numbers.First(pair => pair.Value == property).Key;
}
