using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Tools;

/// <summary>Adds to the models of figures what is drawn of them when they are small on the screen, and for their shadows.</summary>
static class FarTriangles
{
    const int Wanted = 450;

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
        if (mesh.Rig == null || mesh.Parts.Count > 1 || mesh.Indices.Length <= 3 * Wanted || mesh.Vertices.Length > ushort.MaxValue)
            return file;
        int[] corners = MeshSimplifier.Simplify(mesh.Vertices, mesh.Indices, 3 * Wanted);
        var model = ModelRoot.ParseGLB(file, new ReadSettings { Validation = ValidationMode.Skip });
        model.LogicalMeshes[0].Primitives[0].Extras = ModelReader.WriteFar(corners);
        return model.WriteGLB().ToArray();
    }
}
