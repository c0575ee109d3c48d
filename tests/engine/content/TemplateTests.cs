namespace Tests.Content;

public class TemplateTests : EngineTest
{
    public enum Mood { None, WideAwake }

    public class Row
    {
        public string Title = "";
        public int Count;
        public SceneObject? Template;
    }

    [InContent]
    public class Sample : Component
    {
        public string Text = "";
        public float speed;
        public Vector3[] Path = [];
        public List<int> Numbers = [];
        public Mood Mood { get; set; }
        public Colour Tint = Colour.White;
        public TextAsset? Note;
        public Transform? Lamp;
        public Sample? Friend;
        public List<Row> Rows = [];
        [LayerNames]
        public int Mask;
        [InContent(Name = "looks")]
        public List<string> Originals { get; } = [];
        public List<string> Looks => [];
    }

    [InContent]
    public class SampleData : DataAsset
    {
        public int Width;
        public List<Row> rows = [];
    }

    readonly BundleFolder folder = new();

    public TemplateTests() => ContentTypes.Add(typeof(TemplateTests).Assembly);

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void A_template_sets_places_fields_and_references()
    {
        Layers.Set("Ground", 8);
        folder.Open("lamps.ab", ("lantern.object", "object lantern scale=2\n  object flame"), ("letter.txt", "dear"));
        var hall = folder.Open("hall.ab", ("hall.object", """
            object hall position=1,2,3 euler=0,90,0 tag=BuildUnit layer=Ground
              component Sample text="two words" Speed=1.5 path=1,2,3;4,5,6 numbers=1,2,3 mood=wide-awake tint=#ff0000 note=letter
                rows title=first count=3
                rows title=second template=lantern
                looks a b
              object body active=no
                component Sample friend=^ lamp=^lamp/flame mask=Ground
              use lantern position=3,0,1 name=lamp
                object string
            """)).Load<SceneObject>("hall")!.Copy();
        Assert.Empty(Errors);
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(0, 90, 0)), (hall.Transform.Position, hall.Transform.Euler));
        Assert.Equal(("BuildUnit", 8), (hall.Tag, hall.Layer));
        var sample = hall.Get<Sample>()!;
        Assert.Equal(("two words", 1.5f, Mood.WideAwake, new Colour(1, 0, 0)), (sample.Text, sample.speed, sample.Mood, sample.Tint));
        Assert.Equal([new Vector3(1, 2, 3), new Vector3(4, 5, 6)], sample.Path);
        Assert.Equal([1, 2, 3], sample.Numbers);
        Assert.Equal("dear", sample.Note!.Text);
        Assert.Equal(["first", "second"], sample.Rows.Select(row => row.Title));
        Assert.Equal("lantern", sample.Rows[1].Template!.Name);

        var body = hall.Transform.Find("body")!.Object;
        Assert.False(body.Active);
        Assert.Same(sample, body.Get<Sample>()!.Friend);
        Assert.Same(hall.Transform.Find("lamp/flame"), body.Get<Sample>()!.Lamp);
        Assert.Equal(1 << 8, body.Get<Sample>()!.Mask);
        Assert.Equal(new Vector3(2), hall.Transform.Find("lamp")!.LocalScale);
        Assert.NotNull(hall.Transform.Find("lamp/string"));
    }

    [Fact]
    public void Every_mistake_is_told_with_its_line_and_the_rest_holds()
    {
        var bundle = folder.Open("hall.ab", ("hall.object", """
            object hall color=red
              component Sampel
              component Sample speed=fast text=kept Nme=x mood=sad
              objekt x
              component Sample note=nowhere lamp=^a/b
            """));
        var hall = bundle.Load<SceneObject>("hall")!;
        Assert.Equal("kept", hall.Get<Sample>()!.Text);
        Assert.Equal(
            ["1: object has no setting \"color\"", "2: there is no component \"Sampel\"", "3: \"fast\" is no number",
             "3: \"sad\" is none of: none, wideawake", "3: Sample has no setting \"Nme\"", "4: here stands \"object NAME\" or \"use TEMPLATE\"",
             "5: there is no TextAsset \"nowhere\" in an open bundle", "5: there is no Transform at \"^a/b\""],
            Errors.Select(error => error.Replace("hall.ab/hall.object:", "")).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Data_has_fields_and_rows()
    {
        var bundle = folder.Open("data.ab", ("d.data", "data SampleData width=7\n  rows title=a count=1\n  rows title=b"), ("e.data", "data Sample"));
        var data = bundle.Load<SampleData>("d")!;
        Assert.Equal((7, 2, "b"), (data.Width, data.rows.Count, data.rows[1].Title));
        Assert.Null(bundle.Load("e"));
        Assert.Contains("e.data:1: there is no data class \"Sample\"", Errors.Single());
    }

    [Fact]
    public void A_template_that_uses_itself_ends_with_an_error()
    {
        var bundle = folder.Open("a.ab", ("a.object", "object a\n  use b"), ("b.object", "object b\n  use a"));
        Assert.NotNull(bundle.Load("a"));
        Assert.Contains(Errors, error => error.Contains("needs itself"));
    }
}
