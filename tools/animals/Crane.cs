using System.Text;

namespace Tools;

/// <summary>A white crane, large enough to ride on.</summary>
sealed class Crane : ModelKind
{
    public float Size { get; set; } = 1.15f;

    public override MeshBuilder BuildMesh() => CraneBody.Build();

    public override byte[] WriteMesh(string name, MeshBuilder mesh) => GlbWriter.Write(name, mesh, CraneClips.Anatomy, Size);

    public override IEnumerable<(string Name, byte[] Bytes)> OwnFiles(string name)
    {
        yield return (name + ".png", CraneBody.Paint());
        yield return (name + ".material", Encoding.UTF8.GetBytes($"material shader=Model/Diffuse\n  texture _MainTex {name}\n"));
    }

    public override void WriteTemplate(TemplateText text, MeshBuilder? mesh) => text.Line($"object {text.Name}", () =>
    {
        text.Line("component Animator controller=mount");
        text.Line("object body", () => text.Line($"component SkinnedView mesh={text.Asset} materials={text.Asset}"));
        text.Line($"object RidePoint position=0,{1.02f * Size},{-0.06f * Size}");
        text.Line("object shadow position=0,0.03,0 scale=1.5", () => text.Line("component MeshView mesh=shadow materials=shadow castsShadow=no"));
        text.OwnLines();
    });
}
