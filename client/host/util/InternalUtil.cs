/*
 * Holds small helpers without state: a byte count as text, a recursive search through UI
 * components, and an array lookup that accepts null.
 */
using System.Globalization;

namespace Client;

public static class InternalUtil
{
    const long Kilobyte = 1 << 10, Megabyte = 1 << 20, Gigabyte = 1 << 30;

    public static string CountSize(long size)
    {
        // Each limit belongs to the larger unit: 1023 gives "1023.00 B", 1024 gives "1.00 KB" and
        // 1536 "1.50 KB".
        var (amount, unit) = size switch
        {
            < Kilobyte => (size, "B"),
            < Megabyte => ((double)size / Kilobyte, "KB"),
            < Gigabyte => ((double)size / Megabyte, "MB"),
            _ => ((double)size / Gigabyte, "G"),
        };
        return amount.ToString("0.00 ", CultureInfo.CurrentCulture) + unit;
    }

    /// <summary>All fitting elements in a component, what lies within one before itself.</summary>
    /// <param name="isAll">Changes nothing.</param>
    public static List<UIElement> GetAssignChildrens(UIComponent? component, Predicate<UIElement> fits, bool isAll)
    {
        var found = new List<UIElement>();
        // With a null component the comparison is false at once, so the result is an empty list.
        for (int i = 0; i < component?.Count; i++)
        {
            var child = component.At(i);
            // A component is searched even when it does not fit itself.
            if (child is UIComponent inner)
                found.AddRange(GetAssignChildrens(inner, fits, isAll));
            if (fits(child))
                found.Add(child);
        }
        return found;
    }

    public static bool Contains<T>(T[]? items, T item) => items != null && Array.IndexOf(items, item) >= 0;
}
