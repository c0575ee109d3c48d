/*
 * Checks a data file once and returns a function that makes a new DataAsset on each call. After a
 * mistake in the file's form or class name that function gives null.
 */
namespace Engine;

/// <summary>Reads ".data" files: <c>data ClassName field=value</c>, with a line below for each record of its lists.</summary>
static class DataReader
{
    public static Func<EngineObject?> Read(AssetFile file)
    {
        var values = file.Values();
        var nodes = SourceText.Read(file.Text, values);
        if (nodes.Count != 1 || nodes[0].Kind != "data" || nodes[0].Plain.Count != 1)
        {
            values.Report(nodes.Count > 1 ? nodes[1].Line : 1, "a file holds one \"data ClassName\" and its fields");
            return static () => null;
        }
        string name = nodes[0].Plain[0].Value;
        if (ContentTypes.Find(name) is not { IsAbstract: false } type || !type.IsAssignableTo(typeof(DataAsset)))
        {
            values.Report(nodes[0].Line, $"there is no data class \"{name}\"");
            return static () => null;
        }
        var fields = ContentFields.Read(type, nodes[0], values);
        return () =>
        {
            var data = (DataAsset)Activator.CreateInstance(type)!;
            // No roots are handed over, so only references to assets can be resolved; a "^" path
            // finds nothing and is logged.
            fields.Apply(data, new ContentLinks(file.Bundle));
            return data;
        };
    }
}
