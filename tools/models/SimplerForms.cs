using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Tools;

/// <summary>Adds to the models of figures what is drawn of them when they are small on the screen, and for their shadows.</summary>
static class SimplerForms
{
    /// <summary>For a small figure, smaller ones, a tiny one or a shadow, and the shadows of a crowd.</summary>
    static readonly int[] Wanted = [450, 330, 220, 150, 80];

    /// <summary>The same file for things without a skeleton, and for figures that are simple already.</summary>
    public static byte[] AddTo(string name, byte[] file, ContentValues values)
    {
        Engine.Mesh mesh;
        try
        {
            mesh = ModelReader.Read(name, file);
        }
        catch (InvalidDataException error)
        {
            values.Report(1, error.Message);
            return file;
        }
        if (mesh.Rig == null || mesh.Parts.Count > 1 || mesh.Indices.Length <= 3 * Wanted[0] || mesh.Vertices.Length > ushort.MaxValue)
            return file;
        var levels = Wanted.Select(count => MeshSimplifier.Simplify(mesh.Vertices, mesh.Indices, 3 * count));
        var model = ModelRoot.ParseGLB(file, new ReadSettings { Validation = ValidationMode.Skip });
        model.LogicalMeshes[0].Primitives[0].Extras = ModelReader.WriteSimpler(levels);
        return model.WriteGLB().ToArray();
    }
}
