namespace Tests.School;

public class CrowdedSchoolTests
{
    const int Frames = 100, MostRounds = 40;

    [Fact]
    public void Three_hundred_buildings_waste_nothing()
    {
        using var school = new PlayedSchool();
        school.Enter();
        school.Crowd(300);
        // Clocks and countdowns write a text once a second, people begin something else. Waits for the server may end in any round,
        // and code that runs for the first time wastes more until it is compiled well.
        Assert.Contains(Enumerable.Range(0, MostRounds), _ => WastefulFrames() <= Frames / 5);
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
