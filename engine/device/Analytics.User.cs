/*
 * Keeps the player's properties in one dictionary in memory. The setting, adding and appending
 * methods differ only in the function they give to Change, which combines the old value with the
 * new one.
 */
using System.Globalization;

namespace Engine;

public static partial class Analytics
{
    static readonly Dictionary<string, object?> About = [];

    /// <summary>What is known about the player.</summary>
    public static IReadOnlyDictionary<string, object?> User => About;

    public static void SetUser(IReadOnlyDictionary<string, object?> properties) => Change(properties, (_, value) => value);

    /// <summary>Sets what has no value yet.</summary>
    public static void SetUserOnce(IReadOnlyDictionary<string, object?> properties) => Change(properties, (before, value) => before ?? value);

    /// <summary>Adds numbers; something else counts as 0.</summary>
    public static void AddToUser(IReadOnlyDictionary<string, object?> properties) =>
        Change(properties, (before, value) => NumberOf(before) + NumberOf(value));

    /// <summary>Appends to lists.</summary>
    public static void AppendToUser(IReadOnlyDictionary<string, object?> properties) => Change(properties, (before, value) =>
        new List<object?>([.. before as IEnumerable<object?> ?? [], .. value as IEnumerable<object?> ?? [value]]));

    public static void UnsetUser(string name) => About.Remove(name);

    public static void DeleteUser() => About.Clear();

    /// <summary>
    /// After an opt-out nothing is changed here, though UnsetUser and DeleteUser still remove.
    /// </summary>
    static void Change(IReadOnlyDictionary<string, object?> properties, Func<object?, object?, object?> change)
    {
        if (HasOptedOut)
            return;
        // A name not yet known gives null as its old value, so adding 5 starts from 0 and gives 5.
        foreach (var (name, value) in properties)
            About[name] = change(About.GetValueOrDefault(name), value);
    }

    /// <summary>
    /// A bool counts as 1 or 0; a text counts as 0 even if it holds digits.
    /// </summary>
    static double NumberOf(object? value) => value is IConvertible and not string ? Convert.ToDouble(value, CultureInfo.InvariantCulture) : 0;
}
