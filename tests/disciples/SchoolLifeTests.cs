using Tests.School;

namespace Tests.Disciples;

public class SchoolLifeTests
{
    [Fact]
    public void Disciples_live_for_minutes_and_nothing_about_them_looks_wrong()
    {
        using var school = new PlayedSchool(more: 20);
        school.Enter();
        var life = new SchoolLife(school);
        life.Pass(420);
        Assert.Empty(life.Visible);
        Assert.Equal(28, life.Done.Count);
        Assert.InRange(life.Done.Count(disciple => disciple.Value.Count < 2), 0, 1); // one may stroll about all the time
        Assert.InRange(life.Done.Values.Average(done => done.Count), 5, 100); // some like to sit, most do all kinds of things
        Assert.Empty(school.Game.Errors);
    }
}
