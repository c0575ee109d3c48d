namespace Tests.Render;

public class MaterialTests : EngineTest
{
    [Fact]
    public void ARendererChangesItsOwnMaterialsAlone()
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
    public void ShadersAndMaterialsAreReadFromText()
    {
        var mistakes = new List<SourceMistake>();
        var shader = ShaderText.Read("shader Fx/Add program=effect blending=add\n  number _Speed 2", "Fx-Add.shader", mistakes)!;
        var picture = new Texture2D(2, 2);
        var material = MaterialText.Read("""
            material shader=Fx/Add
              colour _Color #ff000080
              texture _MainTex spark scale=2,3
            """, "spark.material", mistakes, _ => shader, name => name == "spark" ? picture : null)!;
        Assert.Empty(mistakes);
        Assert.Equal(("Fx/Add", 3000, "spark"), (material.Shader!.Name, material.Queue, material.Name));
        Assert.Equal((2f, new Vector2(2, 3)), (material.GetNumber("_Speed"), material.GetScale("_MainTex")));
        Assert.Equal(picture, material.MainTexture);
        Assert.True(material.Has("_Color") && !material.Has("_Colour"));

        MaterialText.Read("material shader=None\n  number\n  texture _MainTex dot", "bad.material", mistakes, _ => null, _ => null);
        Assert.Equal([1, 2, 3], mistakes.Select(mistake => mistake.Line));
    }

    [Fact]
    public void PicturesKeepTheirPixels()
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
        Assert.Equal(new Colour(1, 0, 0), read.GetPixel(2, 0));
    }
}
