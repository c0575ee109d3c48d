namespace Tests.Interface;

public class DamageTextTests : HeadTest
{
    readonly SceneObject unit = new("unit");

    UIComponent Layer => DamageTextMgr.Instance.view;

    string Show(E_DamageType kind, E_ObjectType who = E_ObjectType.Player, long amount = 1234)
    {
        DamageTextMgr.Instance.Emit(unit.Transform, kind, amount, who);
        string text = ((UIText)((UIComponent)Layer.At(Layer.Count - 1)).At(1)).Text;
        App.RunFrames(30);
        return text;
    }

    [Fact]
    public void Each_kind_of_hit_has_its_own_look()
    {
        Assert.Equal("[color=#fda32b][size=30]1234[/size][/color]", Show(E_DamageType.Attack));
        Assert.Equal("[color=#ff0103][size=30]1234[/size][/color]", Show(E_DamageType.Attack, E_ObjectType.Boss));
        Assert.Equal("[color=#5bf849][size=45]闪避[/size][/color]", Show(E_DamageType.Dodge));
        Script("GameUtils = {GetDamageNumFormat = function(amount) return amount / 2 .. 'x' end}");
        GameConst.isFormatDamage = true;
        Assert.Equal("[color=#f3f399][size=45]暴击617x[/size][/color]", Show(E_DamageType.Knock));
        Assert.Equal("[color=#f7fea0,#f8c60b][size=30]1234[/size][/color]", Show(E_DamageType.None));
        Script("GameUtils.GetDamageNumFormat = function() end");
        Assert.Equal("[color=#5bf849][size=30]+1234[/size][/color]", Show(E_DamageType.Auxiliary));
        Assert.Equal(1, Layer.Count);
    }

    [Fact]
    public void A_number_stands_over_its_unit_and_goes_with_it()
    {
        DamageTextMgr.Instance.Emit(unit.Transform, E_DamageType.Attack, 5, E_ObjectType.Player);
        var number = Layer.At(0);
        var head = Rig.camera!.ToScreen(new Vector3(0, 2.2f, 0));
        Assert.Equal(head.X, number.X + number.Width * 0.75f, 2.0);
        Assert.Equal(Rig.camera.Size.Y - head.Y, number.Y + number.Height, 2.0);
        Assert.True(number.Width > 5 && Layer.Order < 0);
        DamageTextMgr.Instance.Emit(unit.Transform, E_DamageType.Attack, 6, E_ObjectType.Player);
        unit.DestroyNow();
        App.RunFrames(6);
        Assert.False(number.Visible || Layer.At(1).Visible);
        DamageTextMgr.Instance.Emit(new SceneObject("next").Transform, E_DamageType.Attack, 7, E_ObjectType.Player);
        App.RunFrames(18);
        Assert.Equal((2, 1), (Layer.Count, Enumerable.Range(0, 2).Count(i => Layer.At(i).Visible)));
        App.RunFrames(10);
        Assert.DoesNotContain(Enumerable.Range(0, 2), i => Layer.At(i).Visible);
    }
}
