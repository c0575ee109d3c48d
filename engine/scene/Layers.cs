namespace Engine;

/// <summary>Names and numbers of the layers, which come with the content.</summary>
public static class Layers
{
    static readonly Dictionary<string, int> Numbers = new() { ["Default"] = 0 };

    public static void Set(string name, int number) => Numbers[name] = number is >= 0 and < 32
        ? number
        : throw new ArgumentOutOfRangeException(nameof(number), $"Layer {name} has the number {number}; 0 to 31 are possible.");

    /// <summary>Reads lines such as <c>layer Ground 8</c>.</summary>
    public static void Read(string text, SourceValues values)
    {
        foreach (var line in SourceText.Read(text, values))
        {
            if (line.Kind != "layer" || line.Plain.Count != 2 || values.Whole(line.Plain[1]) is not (>= 0 and < 32 and int number))
                values.Report(line.Line, "here stands \"layer NAME NUMBER\", the number from 0 to 31");
            else
                Set(line.Plain[0].Value, number);
        }
    }

    /// <summary>−1 for a name that does not exist.</summary>
    public static int Number(string name) => Numbers.GetValueOrDefault(name, -1);

    public static string? NameOf(int number) => Numbers.FirstOrDefault(layer => layer.Value == number).Key;

    /// <summary>The bits of the layers; a missing one has none.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            if (Numbers.TryGetValue(name, out int number))
                mask |= 1 << number;
        }
        return mask;
    }

    internal static void Reset()
    {
        Numbers.Clear();
        Numbers["Default"] = 0;
    }
}
