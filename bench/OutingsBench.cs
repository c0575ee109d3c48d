using System.Diagnostics;
using System.Globalization;
using Tests.Play;

namespace Bench;

/// <summary>Players who begin one outing soon after another, whatever the server does. All must end in a school that is whole.</summary>
static class OutingsBench
{
    public static int Run(string[] arguments)
    {
        int first = arguments.Length > 0 ? int.Parse(arguments[0], CultureInfo.InvariantCulture) : 1;
        int last = arguments.Length > 1 ? int.Parse(arguments[1], CultureInfo.InvariantCulture) : arguments.Length > 0 ? first : 200;
        int failed = 0;
        var begun = new Dictionary<string, int>();
        var watch = Stopwatch.StartNew();
        for (int seed = first; seed <= last; seed++)
        {
            using var outings = new RandomOutings(seed);
            var faults = outings.Play();
            foreach (var (name, times) in outings.Begun)
                begun[name] = begun.GetValueOrDefault(name) + times;
            if (faults.Count == 0)
                continue;
            failed++;
            Console.WriteLine($"seed {seed}:\n  {string.Join("\n  ", outings.Done)}\n  WRONG: {string.Join("\n  WRONG: ", faults)}");
        }
        Console.WriteLine(string.Join(", ", begun.OrderByDescending(pair => pair.Value).Select(pair => $"{pair.Value} {pair.Key}")));
        Console.WriteLine($"{last - first + 1} players, {failed} with faults, {watch.Elapsed.TotalSeconds:0} s");
        return failed > 0 ? 1 : 0;
    }
}
