using Engine.UI;

namespace Bench.Draw;

/// <summary>Many walking figures among boxes.</summary>
static class PlainScene
{
    public static void Open()
    {
        SampleScene.OpenBundles();
        var random = new Random(7);
        var unit = Assets.Find<SceneObject>("d2001") ?? throw new InvalidOperationException("The content has no model d2001: pack it first.");
        for (int i = 0; i < 200; i++)
        {
            var copy = unit.Copy(Somewhere(random, 0), Angles.ToRotation(new Vector3(0, random.Next(360), 0)));
            copy.Below<Animator>()?.Set("bWalk", true);
        }
        var box = MakeBox();
        var material = new Material(new Shader("Box")) { Colour = new Colour(0.8f, 0.7f, 0.6f) };
        for (int i = 0; i < 300; i++)
        {
            var thing = new SceneObject("box");
            thing.Transform.Position = Somewhere(random, 0.3f);
            thing.Transform.LocalScale = new Vector3(0.6f);
            var view = thing.Add<MeshView>();
            (view.Mesh, view.Originals) = (box, [material]);
        }
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Fov = 34;
        camera.Transform.Position = new Vector3(0, 22, -34);
        camera.Transform.LookAt(Vector3.Zero);
        ShowText();
    }

    static void ShowText()
    {
        const string line = "弟子们在庭院里练剑，山风吹过松林。Disciples practise in the yard.\n";
        var text = new UIText { Text = string.Concat(Enumerable.Repeat(line, 12)), Size = new Vector2(620, 400), X = 20, Y = 20 };
        var ground = new UIGraph { Colour = new Colour32(30, 24, 22, 200), Size = new Vector2(660, 370), X = 5, Y = 10 };
        Stage.Current.Root.Add(ground);
        text.Format = text.Format with { Size = 20 };
        Stage.Current.Root.Add(text);
    }

    static Vector3 Somewhere(Random random, float height) =>
        new(random.NextSingle() * 26 - 13, height, random.NextSingle() * 26 - 13);

    static Mesh MakeBox()
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
        {
            var along = new Vector3(normal.Y, normal.Z, normal.X);
            var across = Vector3.Cross(normal, along);
            int first = vertices.Count;
            foreach (var (a, b) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
                vertices.Add(new Vertex((normal + along * a + across * b) / 2, normal, default, Colour32.White));
            indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return new Mesh("box", [.. vertices], [.. indices]);
    }
}
