namespace Tests.Interface;

/// <summary>Names of those who stand close together in a fight.</summary>
public class HeadSpotTests : HeadTest
{
    readonly List<HeadUnitInfo> disciples = [];

    public HeadSpotTests() => (Scene.sceneType, GameConst.isBattleShowUnitName) = (E_SceneType.WorldBoss, true);

    static HeadUnitInfo Show(string uid, UnitData unit, Vector3 place, float scale = 1)
    {
        var figure = Thing(uid, place).Transform;
        figure.LocalScale = new Vector3(scale);
        var view = Units.GetOrCreateHeadInfo(uid, figure)!;
        view.InitInfo(uid, unit, 0.9f);
        return view;
    }

    void SurroundBoss(int count)
    {
        Show("boss", new MonsterData { name = "boss", unitType = E_UnitType.Monster }, Vector3.Zero, 2);
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            disciples.Add(Show("d" + i, new PlayerData { name = "disciple" }, new Vector3(sin, 0, cos) * 3));
        }
    }

    static Rect NameOf(HeadUnitInfo view)
    {
        var name = Part<UIText>(view.mainView, "rTextName");
        var corner = name.ToRoot((name.Size - name.TextSize) / 2);
        return new Rect(corner.X, corner.Y, name.TextSize.X, name.TextSize.Y);
    }

    Rect BodyOf(string uid)
    {
        var feet = World.Find(uid)!.Transform;
        Vector3 top = Rig.camera!.ToScreen(feet.ToWorld(new Vector3(0, 4, 0))), foot = Rig.camera.ToScreen(feet.Position);
        var corner = Stage.Current.Root.FromScreen(new Vector2(foot.X, Rig.camera.Size.Y - top.Y));
        float height = (top.Y - foot.Y) / Stage.Current.Root.ContentScale;
        return new Rect(corner.X - height / 4, corner.Y, height / 2, height);
    }

    static bool IsOver(Rect name, Rect other, float most) =>
        name.Intersect(other) is { IsEmpty: false } common && common.Width * common.Height > name.Width * name.Height * most;

    [Fact]
    public void Names_round_a_boss_cover_neither_him_nor_each_other_and_go_home_afterwards()
    {
        SurroundBoss(8);
        App.RunFrames(90);
        foreach (var disciple in disciples)
        {
            Assert.False(IsOver(NameOf(disciple), BodyOf("boss"), 0.3f), disciple.uid);
            Assert.DoesNotContain(disciples, other => other != disciple && IsOver(NameOf(disciple), NameOf(other), 0.1f));
        }

        Units.RemoveHeadInfo("boss");
        for (int i = 0; i < disciples.Count; i++)
            World.Find("d" + i)!.Transform.Position = new Vector3(i * 6 - 21, 0, 0);
        App.RunFrames(90);
        float height = NameOf(disciples[0]).Y;
        Assert.All(disciples, disciple => Assert.Equal(height, NameOf(disciple).Y, 1f));
        Assert.All(disciples, disciple => Assert.True(NameOf(disciple).Bottom < BodyOf(disciple.uid).Y));
    }
}
