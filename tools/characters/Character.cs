using System.Text;
using static Tools.Colours;

namespace Tools;

/// <summary>
/// Somebody in a robe, all with the same skeleton and clips. The robe is painted pale and takes its colour from the
/// material, so the game can dress each in another one.
/// </summary>
sealed class Character : ModelKind
{
    /// <summary>The height to which the generators build everybody.</summary>
    const float BuiltHeight = 1.55f;

    public Hair Hair { get; set; }
    public Headwear Headwear { get; set; }
    public Weapon Weapon { get; set; }
    public Colour Robe { get; set; } = Hex(0x6E9BD6);
    public Colour Skin { get; set; } = Hex(0xFFD8C4);
    public Colour HairColour { get; set; } = Hex(0x33282E);
    public Colour Eyes { get; set; } = Hex(0x5A3A28);
    public Colour Trim { get; set; } = Hex(0xF4ECDC);
    public Colour Sash { get; set; } = Hex(0xB23B34);
    public bool Fierce { get; set; }

    /// <summary>The width of the body as a part of the usual.</summary>
    public float Girth { get; set; } = 1;

    public float Height { get; set; } = 1.8f;

    public override MeshBuilder BuildMesh() => CharacterBody.Build(this);

    public override byte[] WriteMesh(string name, MeshBuilder mesh) => GlbWriter.Write(name, mesh, Anatomy.Human, Height / BuiltHeight);

    public override IEnumerable<(string Name, byte[] Bytes)> OwnFiles(string name)
    {
        var cloth = (Colour32)Robe;
        string material = $"""
            material shader=Model/Diffuse
              texture _MainTex {name}
              colour _Cloth #{cloth.R:x2}{cloth.G:x2}{cloth.B:x2}

            """;
        yield return (name + ".png", new CharacterPainter(this).Paint());
        yield return (name + ".material", Encoding.UTF8.GetBytes(material));
    }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name}", () =>
    {
        text.Line("component Animator controller=unit");
        // the game finds the body by the number of the model
        text.Line($"object body_{string.Concat(text.Name.Where(char.IsDigit))}", () => text.Line($"component SkinnedView mesh={text.Asset} materials={text.Asset}"));
        text.Line($"object HeadPoint position=0,{Height + 0.25f},0");
        text.Line("object shadow position=0,0.03,0", () => text.Line("component MeshView mesh=shadow materials=shadow castsShadow=no"));
        text.OwnLines();
    });
}

enum Hair { TopKnot, Long, White, None }

enum Headwear { None, BambooHat, ScholarHat, Horns, FoxEars }

enum Weapon { None, Sword, Staff, Club }
