namespace Tests.UI;

public class WrapperTests : StageTest
{
    [Fact]
    public void An_object_lives_with_the_graph_that_shows_it_and_is_drawn_between_its_neighbours()
    {
        var panel = Show("""
            component 300 100
              graph ground 0 0 300 100 colour=#ffffff
              graph place 100 20 50 50
              graph cover 0 0 300 100 colour=#ffffff
            """);
        var place = (UIGraph)panel.Child("place")!;
        var model = new SceneObject("Model");
        model.Transform.LocalPosition = new Vector3(24, 4, -300);
        place.Wrapper = new ObjectWrapper(model);
        Frame();
        var drawn = Assert.Single(Stage.Quads.Objects.ToArray());
        Assert.Equal((new Vector2(100, 20), 1, 2), (drawn.State.Origin, drawn.Run, Stage.Quads.Runs.Length));
        Assert.Equal((new Vector3(24, 4, -300), place), (model.Transform.LocalPosition, place.Wrapper.Owner));

        panel.Visible = false;
        Assert.False(model.ActiveInScene);
        panel.Visible = true;
        place.Wrapper.Target = null;
        Assert.Contains(model, Scenes.Active.Roots);
        place.Wrapper.Target = model;
        panel.Dispose();
        Assert.Equal((false, null), (model.IsAlive(), place.Wrapper.Target));
    }

    [Fact]
    public void Scene_objects_of_elements_outlive_the_scene_and_are_none_of_its_roots()
    {
        Scenes.Add(new SceneAsset { Name = "Next" });
        var view = new UIComponent { Name = "List" };
        var carrier = view.Display!.Object;
        Assert.Empty(Scenes.Active.Roots);
        Scenes.Load("Next");
        App.RunFrames(2);
        Assert.Equal(("Next", true, carrier), (Scenes.Active.Name, carrier.ActiveInScene, World.Find("List")));
        view.Dispose();
        Assert.Null(World.Find("List"));
    }

    [Fact]
    public void A_picture_gives_its_pixels_and_takes_others()
    {
        Packages.Add(new PackageSource("Dot", new Dictionary<string, string>
        {
            ["dot.pictures"] = "picture dot 4 2\n  box 0 0 4 1 fill=#ff0000\n  box 0 1 4 1 fill=#0000ff*50",
        }));
        var image = new UIImage { Address = "Dot/dot" };
        Stage.Root.Add(image);
        var source = image.Texture!.Texture;
        Assert.Equal((4, 2, 255, 128), (source.Width, source.Height, ((Colour32)source.GetPixel(1, 1)).R, ((Colour32)source.GetPixel(1, 0)).A));
        Assert.InRange(((Colour32)source.GetPixel(1, 0)).B, 250, 255);

        image.Texture = new UITexture(source);
        Frame();
        var place = Stage.Quads.Quads[0].Source;
        source.SetPixel(0, 0, Colour.Clear);
        source.Upload();
        Frame();
        Assert.Equal(place, Stage.Quads.Quads[0].Source);
    }
}
