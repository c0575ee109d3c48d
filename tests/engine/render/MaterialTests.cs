using System.Text;

namespace Tests.Render;

public class MaterialTests : EngineTest
{
    [Fact]
    public void A_renderer_changes_its_own_materials_alone()
    {
        var shared = new Material(Shader.Usual) { Name = "stone" };
        var one = new SceneObject("one").Add<MeshView>();
        var other = new SceneObject("other").Add<MeshView>();
        one.Originals = other.Originals = [shared];

        one.Materials[0].Colour = new Colour(1, 0, 0);
        Assert.Equal(Colour.White, other.Materials[0].Colour);
        Assert.Equal(Colour.White, shared.Colour);

        var copy = one.Object.Copy().Get<MeshView>()!;
        Assert.Equal(new Colour(1, 0, 0), copy.Materials[0].Colour);
        copy.Materials[0].Colour = Colour.Black;
        Assert.Equal(new Colour(1, 0, 0), one.Materials[0].Colour);
    }

    [Fact]
    public void Shaders_and_materials_are_read_from_text()
    {
        using var folder = new BundleFolder();
        var bundle = Bundle.Open(folder.Write("fx.ab", ("Fx/Add.shader", "shader Fx/Add program=effect blending=add\n  number _Speed 2"u8.ToArray()),
            ("spark.png", new Texture2D(2, 2).ToPng()), ("spark.material", """
                material shader=Fx/Add
                  colour _Color #ff000080
                  texture _MainTex spark scale=2,3
                """u8.ToArray())), BundleFolder.Offset)!;
        var material = bundle.Load<Material>("spark")!;
        Assert.Equal(("Fx/Add", 3000, "spark"), (material.Shader!.Name, material.Queue, material.Name));
        Assert.Equal((2f, new Vector2(2, 3)), (material.GetNumber("_Speed"), material.GetScale("_MainTex")));
        Assert.Equal(bundle.Load<Texture2D>("spark"), material.MainTexture);
        Assert.True(material.Has("_Color") && !material.Has("_Colour"));
    }

    [Theory]
    [InlineData("matter", "1: a material file has one line")]
    [InlineData("material shader=Fx/Add\n  number\n  text _Speed", "2: number needs the name", "3: \"text\" is none of")]
    [InlineData("material shader=Fx/Add glow=1\n  texture _MainTex dot scale=1", "1: material has no setting \"glow\"", "2: scale takes 2 numbers")]
    public void Mistakes_in_a_material_are_found_without_making_it(string text, params string[] expected)
    {
        var file = new AssetFile("bad.material", "bad", Encoding.UTF8.GetBytes(text));
        _ = AssetKind.Of("bad.material")!.Read(file);
        Assert.Equal(expected.Length, file.Mistakes.Count);
        Assert.All(expected, (part, i) => Assert.StartsWith("bad.material:" + part, file.Mistakes[i].ToString()));
    }

    [Fact]
    public void Pictures_keep_their_pixels()
    {
        var texture = new Texture2D(3, 2);
        texture.SetPixel(2, 0, new Colour(1, 0, 0));
        texture.SetPixel(0, 1, Colour.Clear);
        texture.SetPixel(9, 9, Colour.Black);

        var read = new Texture2D(1, 1);
        Assert.True(read.Load(texture.ToPng()));
        Assert.Equal((3, 2), (read.Width, read.Height));
        Assert.Equal(texture.Pixels, read.Pixels);
        Assert.False(read.Load([1, 2, 3]));
        byte[] huge = texture.ToPng();
        (huge[18], huge[22]) = (0xFF, 0xFF); // a few bytes that claim 65,280 rows and columns
        Assert.False(read.Load(huge));
        Assert.Equal(new Colour(1, 0, 0), read.GetPixel(2, 0));
    }
}
