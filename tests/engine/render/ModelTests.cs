using Tools;

namespace Tests.Render;

public class ModelTests
{
    [Fact]
    public void A_model_file_becomes_a_mesh_in_left_handed_axes()
    {
        var built = CharacterBody.Build(new Character());
        var mesh = ModelReader.Read("disciple", GlbWriter.Write("disciple", built, Anatomy.Human));

        Assert.Equal(built.Vertices.Count, mesh.Vertices.Length);
        // whatever its joints share out is the whole of it, or far from the middle of the world it would be torn away
        Assert.All(mesh.Vertices.ToArray(), corner => Assert.Equal(255u, (corner.Weights & 255) + (corner.Weights >> 8 & 255) + (corner.Weights >> 16 & 255) + (corner.Weights >> 24)));
        Assert.Equal(built.Vertices[7].Position * new Vector3(-1, 1, 1), mesh.Vertices[7].Position);
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (Corner(i), Corner(i + 1), Corner(i + 2));
            var across = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            if (across.Length() > 1e-5f) // clockwise, seen from where the normals point
                Assert.True(Vector3.Dot(across, a.Normal + b.Normal + c.Normal) < 0.01f * across.Length());
        }

        Engine.Vertex Corner(int index) => mesh.Vertices[mesh.Indices[index]];
    }

    [Fact]
    public void The_resting_skeleton_leaves_the_mesh_alone()
    {
        var mesh = ModelReader.Read("disciple", GlbWriter.Write("disciple", CharacterBody.Build(new Character()), Anatomy.Human));
        var rig = mesh.Rig!;
        var pose = new JointPlace[rig.JointCount];
        var joints = new Matrix4x4[rig.JointCount];
        rig.Rest(pose);
        rig.ToMatrices(pose, joints);
        foreach (var joint in joints)
            Assert.True(Vector3.Distance(new Vector3(1, 2, 3), Vector3.Transform(new Vector3(1, 2, 3), joint)) < 1e-4f);

        // a walking leg swings in the plane ahead: mirrored turns would throw it sideways
        var walk = rig.Clips["walk"];
        int shin = rig.Joints.ToList().IndexOf(nameof(Joint.ShinLeft));
        var ahead = new List<Vector3>();
        for (float time = 0; time < walk.Length; time += walk.Length / 8)
        {
            walk.Sample(time, pose);
            rig.ToMatrices(pose, joints);
            ahead.Add(Vector3.Transform(mesh.Bounds.Centre with { Y = 0 }, joints[shin]));
        }
        Assert.True(ahead.Max(place => place.Z) - ahead.Min(place => place.Z) > 3 * (ahead.Max(place => place.X) - ahead.Min(place => place.X)));
    }

    [Fact]
    public void A_packed_figure_has_simpler_forms_for_afar()
    {
        byte[] file = GlbWriter.Write("disciple", CharacterBody.Build(new Character()), Anatomy.Human);
        Assert.Empty(ModelReader.Read("disciple", file).Simpler);
        var mistakes = new List<SourceMistake>();
        var mesh = ModelReader.Read("disciple", SimplerForms.AddTo("disciple", file, new ContentValues("disciple", mistakes)));
        Assert.InRange(mesh.Simpler[0].Length, 3 * 300, 3 * 460);
        Assert.InRange(mesh.Simpler[1].Length, 3 * 200, 3 * 340);
        Assert.InRange(mesh.Simpler[2].Length, 3 * 160, 3 * 230);
        Assert.InRange(mesh.Simpler[3].Length, 3 * 100, 3 * 160);
        Assert.InRange(mesh.Simpler[4].Length, 3 * 50, 3 * 110);
        foreach (int[] corners in mesh.Simpler)
        {
            var reach = Vector3.Zero;
            foreach (int corner in corners)
                reach = Vector3.Max(reach, mesh.Vertices[corner].Position);
            Assert.True(Vector3.Distance(reach, mesh.Bounds.Max) < 0.15f, "Parts of the figure are missing.");
        }
        Assert.Empty(mistakes);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    [InlineData(3000)]
    public void A_damaged_file_is_refused_with_its_name(int length)
    {
        byte[] file = GlbWriter.Write("box", CharacterBody.Build(new Character()));
        var error = Assert.Throws<InvalidDataException>(() => ModelReader.Read("box", file[..length]));
        Assert.Contains("box", error.Message);
    }
}
