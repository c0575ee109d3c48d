namespace Client;

// Rows of "ServerParameter" hold lists such as "6,3000,0,0;1,1500,0,30": entries of numbers, all for one purpose.
sealed partial class DataTableManager
{
    /// <summary>The numbers at some positions of each entry, in order. An entry that lacks one of them is left out.</summary>
    internal List<int[]> GetParameterEntries(int id, params ReadOnlySpan<int> positions)
    {
        var entries = new List<int[]>();
        using var row = GetData(id, "ServerParameter");
        if (row == null)
            LogUtil.LogWarning($"The table \"ServerParameter\" has no row {id}");
        foreach (string text in (row?["szValue"]?.ToString() ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] fields = text.Split(',');
            int[] numbers = new int[positions.Length];
            int read = 0;
            while (read < positions.Length && positions[read] < fields.Length && int.TryParse(fields[positions[read]], out numbers[read]))
                read++;
            if (read == positions.Length)
                entries.Add(numbers);
            else
                LogUtil.LogError($"ServerParameter {id}: \"{text}\" is left out, as it lacks a number");
        }
        return entries;
    }
}
