/*
 * Plans every root of a scene file once, skipping lines that make no object, and returns a
 * function that builds a new SceneAsset per call.
 */
namespace Engine;

/// <summary>Reads ".scene" files: the root objects of a scene.</summary>
static class SceneReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var plans = SourceText.Read(file.Text, values).Select(node => ObjectPlan.Read(node, values)).OfType<ObjectPlan>().ToList();
        return () =>
        {
            var scene = new SceneAsset();
            scene.Templates.AddRange(ObjectReader.Make(plans, file));
            return scene;
        };
    }
}
