/*
 * Copies a collection by its exact runtime type, so the copy has its own storage while each
 * element may be swapped for its counterpart. Of asks the Copiers cache for a delegate; on a miss
 * FindCopier picks a method by way of Kinds, and Bind closes it over the element types. Those
 * methods read the source through Elements or Pairs, which call translate lazily as the new
 * collection fills.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Copies the common collections, so that two components never fill the same one. Everything else is handed back as it is.</summary>
static class CollectionCopy
{
    delegate object Copier(object from, Func<object?, object?> translate);

    /// <summary>
    /// A null entry is an answer too: this type has no copier, so Of returns the value itself.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Copier?> Copiers = [];

    static readonly Dictionary<Type, string> Kinds = new()
    {
        [typeof(List<>)] = nameof(CopyList), [typeof(Dictionary<,>)] = nameof(CopyDictionary),
        [typeof(SortedDictionary<,>)] = nameof(CopySorted), [typeof(HashSet<>)] = nameof(CopySet),
        [typeof(Queue<>)] = nameof(CopyQueue), [typeof(Stack<>)] = nameof(CopyStack), [typeof(LinkedList<>)] = nameof(CopyLinked),
    };

    /// <param name="translate">Gives what stands for an element in the copy.</param>
    public static object Of(object value, Func<object?, object?> translate) =>
        Copiers.GetOrAdd(value.GetType(), FindCopier) is { } copier ? copier(value, translate) : value;

    static Copier? FindCopier(Type type)
    {
        // An array of several dimensions is cloned without translate, so its elements stay the
        // same references.
        if (type.IsArray)
            return type.IsSZArray ? Bind(nameof(CopyArray), type.GetElementType()!) : static (from, _) => ((Array)from).Clone();
        // Only the exact definitions match: List<int> finds CopyList, but a class derived from it
        // gets null and stays shared.
        return type.IsGenericType && Kinds.TryGetValue(type.GetGenericTypeDefinition(), out string? name)
            ? Bind(name, type.GetGenericArguments())
            : null;
    }

    /// <summary>
    /// Finds the method by name alone, so each copier needs a unique name, Copier's signature and
    /// as many type parameters as the collection.
    /// </summary>
    static Copier Bind(string name, params Type[] elements) =>
        typeof(CollectionCopy).GetMethod(name, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(elements).CreateDelegate<Copier>();

    static object CopyArray<T>(object from, Func<object?, object?> translate) => Elements((T[])from, translate).ToArray();

    static object CopyList<T>(object from, Func<object?, object?> translate) => Elements((List<T>)from, translate).ToList();

    /// <summary>
    /// Elements that become equal after translation merge into one.
    /// </summary>
    static object CopySet<T>(object from, Func<object?, object?> translate) =>
        Elements((HashSet<T>)from, translate).ToHashSet(((HashSet<T>)from).Comparer);

    static object CopyQueue<T>(object from, Func<object?, object?> translate) => new Queue<T>(Elements((Queue<T>)from, translate));

    /// <summary>A stack is read from its top and filled from its bottom.</summary>
    static object CopyStack<T>(object from, Func<object?, object?> translate) => new Stack<T>(Elements((Stack<T>)from, translate).Reverse());

    static object CopyLinked<T>(object from, Func<object?, object?> translate) => new LinkedList<T>(Elements((LinkedList<T>)from, translate));

    /// <summary>
    /// Keys are translated too; two that become equal make the constructor throw.
    /// </summary>
    static object CopyDictionary<TKey, T>(object from, Func<object?, object?> translate) where TKey : notnull =>
        new Dictionary<TKey, T>(Pairs((Dictionary<TKey, T>)from, translate), ((Dictionary<TKey, T>)from).Comparer);

    static object CopySorted<TKey, T>(object from, Func<object?, object?> translate) where TKey : notnull
    {
        var copy = new SortedDictionary<TKey, T>(((SortedDictionary<TKey, T>)from).Comparer);
        foreach (var (key, value) in Pairs((SortedDictionary<TKey, T>)from, translate))
            copy.Add(key, value);
        return copy;
    }

    static IEnumerable<KeyValuePair<TKey, T>> Pairs<TKey, T>(IEnumerable<KeyValuePair<TKey, T>> from, Func<object?, object?> translate) =>
        from.Select(pair => KeyValuePair.Create(Element(pair.Key, translate), Element(pair.Value, translate)));

    /// <summary>
    /// For value types this is the source itself, so callers must still build a new collection from
    /// it.
    /// </summary>
    static IEnumerable<T> Elements<T>(IEnumerable<T> from, Func<object?, object?> translate) =>
        typeof(T).IsValueType ? from : from.Select(element => Element(element, translate));

    static T Element<T>(T element, Func<object?, object?> translate) => typeof(T).IsValueType ? element : (T)translate(element)!;
}
