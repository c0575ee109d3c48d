using System.Diagnostics;

namespace Tests.School;

public class CrowdedSchoolTests
{
    const int Frames = 100, Rounds = 8;

    [Fact]
    public void Three_hundred_buildings_leave_time_for_the_picture_and_no_waste()
    {
        using var school = new PlayedSchool();
        school.Enter();
        LuaHelper.GetLuaManager()!.Lua!.Run("""
            local kinds = { 10101, 10301, 10701, 10601, 10201, 11201, 11101, 11501, 50001, 50059 }
            for i = 0, 287 do
              local id = kinds[i % #kinds + 1]
              local cell = 40 + i % 24 * 4 + 300 * (118 + math.floor(i / 24) * 4)
              Util.UpdateBuildDetail({ m_build_uuid = 'x' .. i, m_build_id = id, m_build_pos = cell }, DataTableManager.GetData(id, 'BuildingTemplate'))
            end
            """);
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGoDict().Count == 300);
        school.Pass(6); // they settle on the ground

        // other programs take the processor too, and waits for the server end later: the best round counts
        var rounds = Enumerable.Range(0, Rounds).Select(_ => Measure()).ToArray();
        Assert.InRange(rounds.Min(round => round.Slowest), 0, 5);
        // clocks and countdowns write a text once a second
        Assert.InRange(rounds.Min(round => round.Wasteful), 0, Frames / 15);
        Assert.Empty(school.Game.Errors);
    }

    /// <summary>Milliseconds within which 99 of 100 frames are done, and how many of them allocate something.</summary>
    static (double Slowest, int Wasteful) Measure()
    {
        var times = new double[Frames];
        int wasteful = 0;
        for (int i = 0; i < Frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), begun = Stopwatch.GetTimestamp();
            App.RunFrames(1);
            times[i] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            wasteful += GC.GetAllocatedBytesForCurrentThread() > bytes ? 1 : 0;
        }
        return (times.Order().ElementAt(Frames - 2), wasteful);
    }
}
