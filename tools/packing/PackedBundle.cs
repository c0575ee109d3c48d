namespace Tools;

/// <summary>What is known of a finished bundle without opening it.</summary>
/// <param name="Key">Of the sources that it was made from.</param>
/// <param name="Gives">The files in it.</param>
/// <param name="Wants">The assets that they name, in this bundle or another: "Type name at file:line".</param>
sealed record PackedBundle(string Key, string Hash, long Size, bool IsScene, string[] Gives, string[] Wants)
{
    /// <summary>It is made again each time, so that its mistakes are reported until they are mended.</summary>
    public bool IsFaulty { get; init; }

    public override string ToString() =>
        $"{Key} {Hash} {Size} {(IsScene ? "scene" : "asset")}\t{string.Join('|', Gives)}\t{string.Join('|', Wants)}";

    /// <summary>Nothing for a line of another form: then the bundle is made anew.</summary>
    public static PackedBundle? Parse(string line)
    {
        string[] parts = line.Split('\t');
        string[] facts = parts[0].Split(' ');
        if (parts.Length != 3 || facts.Length != 4 || !long.TryParse(facts[2], out long size))
            return null;
        return new PackedBundle(facts[0], facts[1], size, facts[3] == "scene", List(parts[1]), List(parts[2]));

        static string[] List(string text) => text.Split('|', StringSplitOptions.RemoveEmptyEntries);
    }
}
