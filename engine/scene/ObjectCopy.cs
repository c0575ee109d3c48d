/*
 * Builds a copy in three passes: CopyTree makes the matching objects and components and records
 * them in a map, CopyFields fills the components, and OnCopied runs last. Translate uses the map
 * to lead references into the copy, and leaves collections to CollectionCopy, which calls back for
 * elements of reference types. MakeTemplate stops there with an inactive template; Make goes on to
 * set place and scene, then ends the template state so that the copy can become active.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Copies a scene object with all below it. References inside the subtree lead into the copy, also those in collections, of
/// which each copy gets its own. Other objects are shared, callbacks are left out.
/// </summary>
public sealed class ObjectCopy
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Fields = [];

    readonly Dictionary<EngineObject, EngineObject> copies = [];
    readonly List<(Component Original, Component Copy)> components = [];

    ObjectCopy() { }

    /// <summary>The copy of a part of the subtree, or the thing itself when it is none.</summary>
    public T? Of<T>(T? original) where T : EngineObject =>
        original != null && copies.TryGetValue(original, out var copy) ? (T)copy : original;

    internal static SceneObject Make(SceneObject original, Vector3? position, Quaternion? rotation, Transform? parent,
        string? name = null)
    {
        var copy = MakeTemplate(original, name ?? original.Name + "(Clone)");
        var place = copy.Transform;
        if (parent != null)
            place.SetParent(parent, keepWorld: false);
        else
            (place.Position, place.Rotation, place.LocalScale) =
                (original.Transform.Position, original.Transform.Rotation, original.Transform.WorldScale);
        // Set after the parent, so that a given place overrides the one left by the parenting or
        // the original.
        if (position != null)
            place.Position = position.Value;
        if (rotation != null)
            place.Rotation = rotation.Value;
        if (parent == null)
            Scenes.Place(copy, Scenes.Active);
        // Comes last: it may switch the components on, and their hooks are to find fields, place
        // and scene set.
        copy.EndTemplate();
        return copy;
    }

    /// <summary>A copy that is a template itself.</summary>
    internal static SceneObject MakeTemplate(SceneObject original, string name)
    {
        var copying = new ObjectCopy();
        var copy = SceneObject.NewTemplate(name);
        copying.CopyTree(original, copy);
        // The whole tree has to exist first, because a field may point to a component that the
        // walk reaches later.
        foreach (var (from, to) in copying.components)
            copying.CopyFields(from, to);
        // A loop of its own, so that OnCopied finds the fields of all the copied components
        // filled, not just its own.
        foreach (var (from, to) in copying.components)
            Guard.Run("Copying a component failed", () => to.OnCopied(from, copying));
        return copy;
    }

    void CopyTree(SceneObject from, SceneObject to)
    {
        copies[from] = to;
        copies[from.Transform] = to.Transform;
        (to.Tag, to.Layer) = (from.Tag, from.Layer);
        to.SetActive(from.Active);
        to.Transform.TakePlaceOf(from.Transform);
        foreach (var component in from.Components)
        {
            // Needs a public constructor without parameters; CreateInstance throws for a class
            // without one.
            var copy = (Component)Activator.CreateInstance(component.GetType())!;
            copies[component] = copy;
            components.Add((component, copy));
            to.Attach(copy);
            copy.Enabled = component.Enabled;
        }
        foreach (var child in from.Transform.Children)
            CopyTree(child.Object, new SceneObject(child.Name, to.Transform));
    }

    void CopyFields(Component from, Component to)
    {
        foreach (var field in Fields.GetOrAdd(from.GetType(), FindFields))
            field.SetValue(to, Translate(field.GetValue(from)));
    }

    /// <summary>
    /// For a list of doors, CollectionCopy calls this again for each door: one inside the subtree
    /// becomes its copy, one outside comes back unchanged.
    /// </summary>
    object? Translate(object? value) => value switch
    {
        null or string => value,
        EngineObject thing => Of(thing),
        _ => CollectionCopy.Of(value, Translate),
    };

    /// <summary>What anybody may set: public fields, and the fields behind public properties that do nothing but keep a value.</summary>
    static FieldInfo[] FindFields(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var fields = new List<FieldInfo>();
        // Private backing fields of a base class are not listed for a derived one, so each level
        // is read by itself. Stopping at Component leaves its own state alone, such as the owner
        // set by Attach.
        for (var at = type; at != null && at != typeof(Component); at = at.BaseType)
        {
            fields.AddRange(at.GetFields(own).Where(field => field.IsPublic && !field.IsInitOnly));
            // A property without an automatic backing field gives null here, and OfType drops it.
            fields.AddRange(at.GetProperties(own).Where(property => property.SetMethod?.IsPublic == true)
                .Select(property => at.GetField($"<{property.Name}>k__BackingField", own)).OfType<FieldInfo>());
        }
        // A copied delegate would still call the original's listeners, so the copy keeps what its
        // constructor gave it.
        return [.. fields.Where(field => !field.FieldType.IsAssignableTo(typeof(Delegate)))];
    }
}

/// <summary>Copies the common collections, so that two components never fill the same one. Everything else is handed back as it is.</summary>
static class CollectionCopy
{
    delegate object Copier(object from, Func<object?, object?> translate);

    static readonly ConcurrentDictionary<Type, Copier?> Copiers = [];

    /// <summary>
    /// Matched by the exact generic definition, so an instance of a class derived from List is
    /// shared, not copied.
    /// </summary>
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
        // Arrays with several dimensions, or not starting at 0, are cloned flat: their elements
        // are not translated.
        if (type.IsArray)
            return type.IsSZArray ? Bind(nameof(CopyArray), type.GetElementType()!) : static (from, _) => ((Array)from).Clone();
        return type.IsGenericType && Kinds.TryGetValue(type.GetGenericTypeDefinition(), out string? name)
            ? Bind(name, type.GetGenericArguments())
            : null;
    }

    /// <summary>
    /// Closes the named method over the element types: a list of int gives CopyList with T as int.
    /// The copy methods must stay non-public, static and in the shape of Copier, or binding fails
    /// at run time.
    /// </summary>
    static Copier Bind(string name, params Type[] elements) =>
        typeof(CollectionCopy).GetMethod(name, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(elements).CreateDelegate<Copier>();

    /// <summary>
    /// For value types Elements returns the source itself; ToArray is what makes the new array.
    /// </summary>
    static object CopyArray<T>(object from, Func<object?, object?> translate) => Elements((T[])from, translate).ToArray();

    static object CopyList<T>(object from, Func<object?, object?> translate) => Elements((List<T>)from, translate).ToList();

    /// <summary>
    /// Without the comparer, a copied set that ignores case would begin to accept both "a" and "A".
    /// </summary>
    static object CopySet<T>(object from, Func<object?, object?> translate) =>
        Elements((HashSet<T>)from, translate).ToHashSet(((HashSet<T>)from).Comparer);

    static object CopyQueue<T>(object from, Func<object?, object?> translate) => new Queue<T>(Elements((Queue<T>)from, translate));

    /// <summary>A stack is read from its top and filled from its bottom.</summary>
    static object CopyStack<T>(object from, Func<object?, object?> translate) => new Stack<T>(Elements((Stack<T>)from, translate).Reverse());

    static object CopyLinked<T>(object from, Func<object?, object?> translate) => new LinkedList<T>(Elements((LinkedList<T>)from, translate));

    /// <summary>
    /// Keys are translated too, and two that become equal make the constructor throw.
    /// </summary>
    static object CopyDictionary<TKey, T>(object from, Func<object?, object?> translate) where TKey : notnull =>
        new Dictionary<TKey, T>(Pairs((Dictionary<TKey, T>)from, translate), ((Dictionary<TKey, T>)from).Comparer);

    static object CopySorted<TKey, T>(object from, Func<object?, object?> translate) where TKey : notnull
    {
        // Filled through Add, so that translated keys are sorted anew by the same comparer.
        var copy = new SortedDictionary<TKey, T>(((SortedDictionary<TKey, T>)from).Comparer);
        foreach (var (key, value) in Pairs((SortedDictionary<TKey, T>)from, translate))
            copy.Add(key, value);
        return copy;
    }

    static IEnumerable<KeyValuePair<TKey, T>> Pairs<TKey, T>(IEnumerable<KeyValuePair<TKey, T>> from, Func<object?, object?> translate) =>
        from.Select(pair => KeyValuePair.Create(Element(pair.Key, translate), Element(pair.Value, translate)));

    static IEnumerable<T> Elements<T>(IEnumerable<T> from, Func<object?, object?> translate) =>
        typeof(T).IsValueType ? from : from.Select(element => Element(element, translate));

    /// <summary>
    /// The cast holds because a translated object or collection has the same class as its source.
    /// </summary>
    static T Element<T>(T element, Func<object?, object?> translate) => typeof(T).IsValueType ? element : (T)translate(element)!;
}
