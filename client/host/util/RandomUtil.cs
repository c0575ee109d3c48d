namespace Client;

/// <summary>The random numbers of the game's rules. An empty range is an error here.</summary>
public static class RandomUtil
{
    public const int minPercent = 1, maxPercent = 100;
    const int MostParts = 100;

    static Random? random;

    static RandomUtil() => App.OnReset(() => random = null);

    /// <summary>1 to 99.</summary>
    public static int GetRandom() => GetRandom(minPercent, maxPercent);

    /// <summary>From the lower end, which is at least 0, to below the upper end.</summary>
    public static int GetRandom(int minNum, int maxNum)
    {
        minNum = Math.Max(minNum, 0);
        if (minNum >= maxNum)
            throw new ArgumentOutOfRangeException($"minNum:{minNum} maxNum:{maxNum}");
        random ??= new Random(Chance.NewSeed());
        return random.Next(minNum, maxNum);
    }

    public static int[] GetRandom(int count, int randomMax, int totalMin, int totalMax) =>
        GetRandom(count, (int)MathF.Floor((float)totalMin / count), randomMax, totalMin, totalMax);

    /// <summary>Splits a total into random parts. Each draw leaves room for the least that the later ones need.</summary>
    public static int[] GetRandom(int count, int randomMin, int randomMax, int totalMin, int totalMax)
    {
        if (count > MostParts)
            throw new ArgumentOutOfRangeException(nameof(count), "值不能超过100");
        var parts = new int[Math.Max(count, 0)];
        int least = Math.Max(randomMin, 0), most = Math.Max(randomMax, 0), total = Math.Max(totalMax, 0);
        int sum = 0, reserve = least * (count - 1);
        for (int i = 0; i < parts.Length; i++)
        {
            int floor = reserve != 0 ? reserve : least;
            int upper = Math.Max(Math.Min(most, total - sum - floor), floor);
            parts[i] = GetRandom(least, upper + 1);
            sum += parts[i];
            reserve -= least;
        }
        return parts;
    }

    /// <summary>So many different elements in random order; none when the array is too short.</summary>
    public static T[] GetRandomArray<T>(T[] array, int count)
    {
        ArgumentNullException.ThrowIfNull(array);
        if (array.Length < count)
            return [];
        var picks = new List<T>();
        var taken = new bool[array.Length];
        while (picks.Count < count)
        {
            int index = GetRandom(0, array.Length);
            if (taken[index])
                continue;
            taken[index] = true;
            picks.Add(array[index]);
        }
        return [.. picks];
    }
}
