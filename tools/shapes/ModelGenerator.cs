using static Tools.Colours;

namespace Tools;

/// <summary>Makes all models and the pictures they are painted with.</summary>
static class ModelGenerator
{
    public static void Run(string folder)
    {
        Directory.CreateDirectory(folder);
        void Save(string name, byte[] bytes) => File.WriteAllBytes(Path.Combine(folder, name), bytes);
        void Solid(string name, MeshBuilder mesh) => Save(name + ".glb", GlbWriter.Write(name, mesh));
        void Shaded(string name, MeshBuilder mesh)
        {
            AmbientOcclusion.Bake(mesh, strength: 0.5f);
            Solid(name, mesh);
        }

        Save("trims.png", TrimSheet.Paint());
        Save("grass.png", Terrain.PaintGrass());
        Shaded("hall", Buildings.Hall(9.5f, 5, 5, 2, Rgb(0x62809A)));
        Shaded("pagoda", Buildings.Pagoda(4.6f, 5, Rgb(0xB9694A)));
        Shaded("pavilion", Buildings.Pavilion(3.4f, Rgb(0x5C9E8E)));
        Shaded("wall", Props.Wall(4));
        Shaded("gate", Props.Gate(4.2f, Rgb(0x62809A)));
        Shaded("farm", Props.FarmPlot());
        Solid("lantern", Props.Lantern());
        Solid("plaza", Terrain.Paving(17, 16));
        Shaded("tree", Plants.LeafyTree(1, TrimSheet.Leaves, Rgb(0xC4DC62), Rgb(0x3F7A4A)));
        Shaded("cherry", Plants.LeafyTree(3, TrimSheet.Blossom, Rgb(0xFFE3E6), Rgb(0xE58FAE)));
        Shaded("pine", Plants.Pine(4, Rgb(0x8FBF6A), Rgb(0x2F6650)));
        Solid("ground", Terrain.Grass());
        Solid("mountains", Terrain.Mountains());
        Parallel.ForEach(CharacterLook.All, look =>
        {
            Save(look.Name + ".png", new CharacterPainter(look).Paint());
            Save(look.Name + ".glb", GlbWriter.Write(look.Name, CharacterBody.Build(look), ClipLibrary.All, size: 1.16f));
        });
    }
}
