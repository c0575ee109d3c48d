namespace Tests.School;

public class CrowdedSchoolTests
{
    const int Frames = 100, Rounds = 8;

    [Fact]
    public void Three_hundred_buildings_waste_nothing()
    {
        using var school = new PlayedSchool();
        school.Enter();
        school.Crowd(300);
        // clocks and countdowns write a text once a second, people begin something else; waits for the server may end in any round
        Assert.InRange(Enumerable.Range(0, Rounds).Min(_ => WastefulFrames()), 0, Frames / 10);
        Assert.Empty(school.Game.Errors);
    }

    static int WastefulFrames()
    {
        int wasteful = 0;
        for (int i = 0; i < Frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            App.RunFrames(1);
            wasteful += GC.GetAllocatedBytesForCurrentThread() > bytes ? 1 : 0;
        }
        return wasteful;
    }
}
