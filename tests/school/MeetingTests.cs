namespace Tests.School;

public class MeetingTests
{
    [Fact]
    public void The_chosen_disciples_meet_their_opponents_in_the_place_of_the_school()
    {
        using var school = new PlayedSchool();
        school.Enter();
        App.RunFrames(300);
        var lua = LuaHelper.GetLuaManager()!.Lua!;
        lua.Run("function Game.ShowStartFightingPanel(scene) fighting = scene end");
        Assert.Empty(PlayedSchool.Objects.GetDouXianChllMembers((int)E_UnitType.Player));
        MsgEvent.Broadcast(Event_Name.OnBattleMeetingStart);
        Assert.Equal(["1001", "1002", "1003", "1004", "1005", "0"], PlayedSchool.Objects.GetDouXianChllMembers((int)E_UnitType.Player));
        Assert.Equal((5001, 101, 5001.0), (LuaHelper.GetSceneManager()!.sceneID, LuaHelper.GetSceneManager()!.prevSceneID, lua.Run("return fighting")![0]));
        Assert.False(Buildings.Instance.Group.ActiveInScene);
        school.Pass(3);
        lua.Run("Util.NotifyStartEnterCombat(0, true)");
        school.Pass(2);
        var disciples = World.All<PlayerCombatCtrl>();
        Assert.Equal(5, disciples.Count);
        Assert.All(disciples, disciple => Assert.InRange(Vector3.Distance(disciple.Transform.Position, new Vector3(166, 0, -50)), 0, 15));
        Assert.All(disciples, disciple => Assert.Equal(Vector3.Zero, disciple.Transform.Find("Model")!.LocalPosition));
        lua.Run("Util.BackMainScene(101)");
        school.Pass(2);
        Assert.True(Buildings.Instance.Group.ActiveInScene);
        Assert.Empty(school.Game.Errors);
    }
}
