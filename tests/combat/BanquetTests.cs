using Tests.School;

namespace Tests.Combat;

public class BanquetTests
{
    static string Seated() => string.Join(' ', World.All<ImmBanquestCtrl>().OrderBy(table => table.Transform.Position.X)
        .Select(table => Enumerable.Range(0, 8).Count(seat => table.Transform.Child(seat).ChildCount > 0)));

    [Fact]
    public void Guests_sit_at_three_tables_as_long_as_it_lasts()
    {
        using var school = new PlayedSchool();
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run("Util.StartOrEndImmBanquest(true, 7, { 2001, 2002, 2001 })");
        school.Game.RunUntil(() => Seated() == "3 4 3");
        foreach (uint character in new uint[] { 11, 12, 13 })
            Util.NotifyNewBanquestMember(character, 2001);
        school.Game.RunUntil(() => Seated() == "5 4 4");

        // elsewhere nobody sets up tables; back at home they all sit there again
        var scenes = LuaHelper.GetSceneManager()!;
        int arrivals = 0;
        MsgEvent.AddListener<bool, string>(Event_Name.LoadSceneEnd, (_, _) => arrivals++);
        scenes.LoadScene(401);
        school.Game.RunUntil(() => arrivals == 1, 900);
        App.RunFrames(30);
        Assert.Equal("", Seated());
        scenes.LoadScene(GameConst.MainSceneID);
        school.Game.RunUntil(() => Seated() == "5 4 4", 900);

        Util.StartOrEndImmBanquest(false, 0, null);
        App.RunFrames(30);
        Assert.Equal("", Seated());
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Who_sets_out_as_it_begins_finds_it_at_home()
    {
        using var school = new PlayedSchool();
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run("Util.StartOrEndImmBanquest(true, 3, { 2001, 2001, 2001 })");
        App.RunFrames(1);
        LuaHelper.GetLuaManager()!.Lua!.Run("School.ComeHome()");
        school.Game.RunUntil(() => Seated() == "2 2 2", 900);
    }
}
