using Tools;

namespace Tests.Tools;

public class SummariesTests
{
    [Fact]
    public void Scripts_authors_read_what_the_source_says()
    {
        string folder = Directory.CreateTempSubdirectory("sources-").FullName;
        File.WriteAllText(Path.Combine(folder, "Bell.cs"), """
            /// <summary>Rings.</summary>
            [LuaBound]
            public sealed partial class Bell : Component
            {
                public int count;

                /// <summary>Seconds of a stroke.</summary>
                public float shortest = 1, longest = 2;

                /// <summary>Gets tone, strength and listener.</summary>
                public Action<int, List<float>, Component>? OnRung;

                /// <summary>
                /// How loud, from 0 to 1;
                /// see <see cref="Engine.SoundSource"/>.
                /// </summary>
                [LuaBound] public float Volume { get; set; }

                /// <param name="times">Below 1 it stays silent.</param>
                public void Wait(int times) { }

                /// <summary>Gives those who have heard it, by <c>name</c>.</summary>
                [LuaBound]
                public static Dictionary<string, List<int>> Ring(string name, int times = 1) => [];
            }
            """);
        File.WriteAllText(Path.Combine(folder, "bell.lua"), """
            local strokes = 0 -- of today

            -- Rings as often
            -- as it is told.
            function Toll(times) strokes = strokes + times end
            """);
        var summaries = new Summaries(folder);
        Directory.Delete(folder, recursive: true);
        Assert.Equal(["Rings.", "", "Seconds of a stroke.", "Seconds of a stroke.", "How loud, from 0 to 1; see SoundSource.",
            "Gets tone, strength and listener.", "times: Below 1 it stays silent.", "Gives those who have heard it, by name.", "Rings as often as it is told."],
            new[] { "Bell", "Bell.count", "Bell.shortest", "Bell.longest", "Bell.Volume", "Bell.OnRung", "Bell.Wait", "Bell.Ring", "Toll()" }.Select(summaries.Of));
    }
}
