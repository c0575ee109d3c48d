using Tests.School;

namespace Tests.Play;

/// <summary>The player closes the game, wherever he is, and opens it again the next day.</summary>
public sealed class NextDayTests : IDisposable
{
    const uint Start = 1_800_000_000, Day = 24 * 3600;

    readonly string folder = Directory.CreateTempSubdirectory("kept-").FullName;
    PlayedSchool school;

    public NextDayTests()
    {
        school = new PlayedSchool(folder: folder);
        school.Enter();
        school.Pass(2);
    }

    public void Dispose()
    {
        school.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("school")]
    [InlineData("dungeon")]
    [InlineData("boss")]
    public void His_school_is_there_and_everybody_is_home(string stage)
    {
        school.Order("炼器坊");
        school.Agree();
        Go(stage);
        string[] people = [.. school.ServedDisciples().Select(person => person.Split(' ')[0])];
        Assert.Empty(school.Game.Errors);
        school.Dispose();

        school = new PlayedSchool(folder: folder, start: Start + Day);
        school.Enter();
        Assert.Contains(PlayedSchool.Known(), building => building.StartsWith("b14 10301 ", StringComparison.Ordinal));
        school.Agree();
        school.Pass(5);
        Assert.Empty(school.ServedTeams());
        Assert.Equal(people, school.ServedDisciples().Select(person => person.Split(' ')[0]));
        Assert.Equal(people.Length, Convert.ToInt32(LuaHelper.GetLuaManager()!.Lua!.Run("return #Disciples.All()")![0]));
        Assert.Empty(school.Game.Errors);
    }

    void Go(string stage)
    {
        switch (stage)
        {
            case "dungeon":
                school.SetOut();
                school.Game.RunUntil(() => PlayedGame.UI("Battle/Main") != null && PlayedGame.UI("Loading/Main") == null, 6000);
                school.Pass(5);
                break;
            case "boss":
                school.Pass(60);
                LuaHelper.GetLuaManager()!.Lua!.Run("Boss.Join()");
                school.Pass(12);
                break;
        }
    }
}
