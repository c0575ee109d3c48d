using Tests.School;

namespace Tests.Disciples;

/// <summary>What the player sees of his disciples, and does with them.</summary>
public sealed class DiscipleWindowTests : IDisposable
{
    readonly PlayedSchool school = new();

    public DiscipleWindowTests() => school.Enter();

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_double_click_throws_nobody_out()
    {
        Open("c7");
        for (int i = 0; i < 2; i++)
            school.Click("BuildingMain/Disciple", "window/btnDiscard");
        school.Pass(1);
        Assert.Contains("确定逐出", PlayedGame.TextOf(PlayedGame.UI("BuildingMain/Disciple")!));
        Assert.Equal(8, school.ServedDisciples().Length);
        school.Click("BuildingMain/Disciple", "window/btnDiscard");
        school.Game.RunUntil(() => !PlayedSchool.Objects.GetPlayerGos().ContainsKey("c7"));
        Assert.Equal(7, school.ServedDisciples().Length);
    }

    /// <summary>Others would join an empty one after the next login, and never leave.</summary>
    [Fact]
    public void Who_is_dismissed_on_his_way_leaves_no_team_behind()
    {
        LuaHelper.GetLuaManager()!.Lua!.Run("LuaHelper.GetObjectManager():NotifyInnerTeamExperRisk(301, false, 'c7', '', '', '', '')");
        school.Pass(1);
        Assert.Equal(["301 c1 c2", "302 c7"], school.ServedTeams());
        LuaHelper.GetLuaManager()!.Lua!.Run("Network.Send('Dismiss', { uid = 'c7' }) School.Leave('')");
        Assert.True(App.RunUntil(() => school.ServedTeams() is ["301 c1 c2"], 30));
    }

    [Fact]
    public void A_squad_that_is_marked_as_a_whole_can_be_ended()
    {
        school.Click("MainPanel/Main", "btnTeam");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Team") != null);
        var window = (UIComponent)((UIComponent)PlayedGame.UI("BuildingMain/Team")!).Child("window")!;
        var (people, teams, button) = ((UIList)window.Child("people")!, (UIList)window.Child("teams")!, (UIButton)window.Child("btnSquad")!);
        school.Click(people.Item(5)!);
        school.Click(people.Item(6)!);
        Assert.Equal("编为小队", button.Title);
        school.Click(button);
        Assert.Equal(2, teams.ItemCount);
        school.Click(teams.Item(1)!);
        Assert.Equal("解散小队", button.Title);
        school.Click(button);
        Assert.Equal(1, teams.ItemCount);
    }

    [Fact]
    public void Whoever_is_sent_to_be_healed_is_well_soon()
    {
        Open("c7");
        school.Click("BuildingMain/Disciple", "window/btnHeal");
        school.Game.RunUntil(() => school.ServedDisciples().Contains("c7 13"));
        school.Pass(35);
        Assert.NotEqual(E_AIType.Healing, PlayedSchool.Objects.GetPlayerGos()["c7"].Get<PlayerUnitCtrl>()!.curExcuteAI);
    }

    [Fact]
    public void Who_has_just_joined_others_keeps_nobody_at_home()
    {
        school.Click("MainPanel/Main", "btnTeam");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Team") != null);
        PlayedSchool.Objects.GetPlayerGos()["c6"].Get<PlayerUnitCtrl>()!.ForceExcuteAI(E_AIType.JoinTeam, GameConst.MainSceneID, true);
        school.Click("BuildingMain/Team", "window/btnSend");
        Assert.NotEqual(0, Util.GetTeamIdByCoatardUid("c7"));
    }

    [Theory]
    [InlineData("c7", "fx_NadisAcupoint_02")]
    [InlineData("c8", "fx_NadisAcupoint")]
    public void Light_is_round_whoever_meditates_or_recovers(string uid, string light) =>
        school.Game.RunUntil(() => PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault(uid)?.Get<PlayerUnitCtrl>()?.modelTran?.Find(light)?.Object.ActiveInScene == true, 900);

    void Open(string uid)
    {
        LuaHelper.GetLuaManager()!.Lua!.Run($"require('UI.BuildingMain.DiscipleCtrl').Open('{uid}')");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Disciple") != null);
    }
}
