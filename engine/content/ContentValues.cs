/*
 * Turns the words of content files into makers, functions that give a value when an asset is made.
 * Read chooses by type: plain values are parsed at once, while references stay in the maker until
 * ContentLinks looks them up, so one reading serves many makings. Bad text is reported during
 * reading, and reading goes on; a reference that leads nowhere is logged only at making and gives
 * null. The roots must be known to ContentLinks before a maker asks for a "^" path.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Makes a value when an asset is made; references lead somewhere only then.</summary>
public delegate object? ValueMaker(ContentLinks links);

/// <summary>Reads values of every type that content can set.</summary>
public sealed class ContentValues(string file, List<SourceMistake> mistakes) : SourceValues(file, mistakes)
{
    /// <summary>
    /// ReadOwnForm is generic, but its type is known only at run time, so ReadOther closes it by
    /// reflection. The binding flags must match the method: private and static.
    /// </summary>
    static readonly MethodInfo ReadOwnFormMethod =
        typeof(ContentValues).GetMethod(nameof(ReadOwnForm), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>The assets that the text names.</summary>
    public List<AssetReference> References { get; } = [];

    public ValueMaker Read(Type type, SourceWord word)
    {
        // An optional field is read as the type inside it; whether it was set at all is not told
        // here.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsSubclassOf(typeof(Param)))
            return ReadParam(type, word);
        if (type.IsAssignableTo(typeof(EngineObject)))
            return ReadReference(type, word);
        if (ElementOf(type) is { } element)
            return ReadList(type, element, word);
        // Parsed once, outside the maker. If the value is an object of a class, such as one from
        // ReadOwnForm, everything made from this reading shares that one instance.
        object? value = ReadPlain(type, word);
        return _ => value;
    }

    public int ReadLayers(SourceWord word)
    {
        // -1 has all 32 bits set, so it holds every layer; 0 holds none.
        if (word.Value is "all" or "none")
            return word.Value == "all" ? -1 : 0;
        // Names are not trimmed here: in "Ground, BuildUnit" the second name would begin with a
        // space.
        foreach (string name in word.Value.Split(','))
        {
            if (Layers.Number(name) < 0)
                Report(word.Line, $"there is no layer \"{name}\"");
        }
        return Layers.Mask(word.Value.Split(','));
    }

    /// <summary>What a list or an array holds; nothing for other types.</summary>
    internal static Type? ElementOf(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        // Only List<> itself counts, not a class derived from it or an interface such as IList<>.
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
    }

    /// <summary>
    /// Builds a new list on each call, so things made from one plan do not share it. Items must be
    /// in the order of the text.
    /// </summary>
    internal static ValueMaker ListOf(Type type, Type element, List<ValueMaker> items) => links =>
    {
        // An array cannot grow, so its items are first gathered in a List of the same element type
        // and then copied.
        var list = (IList)Activator.CreateInstance(type.IsArray ? typeof(List<>).MakeGenericType(element) : type)!;
        foreach (var item in items)
            list.Add(item(links));
        if (!type.IsArray)
            return list;
        var array = Array.CreateInstance(element, list.Count);
        list.CopyTo(array, 0);
        return array;
    };

    ValueMaker ReadReference(Type type, SourceWord word)
    {
        if (word.Value is "" or "none")
            return _ => null;
        // "^Body/Arm" leads to an object of the same file. It names no asset, so it stays out of
        // References.
        if (word.Value[0] == '^')
        {
            var part = new AssetReference(type, word.Value[1..], File, word.Line);
            return links => links.Part(part);
        }
        var reference = new AssetReference(type, word.Value, File, word.Line);
        References.Add(reference);
        return links => links.Asset(reference);
    }

    ValueMaker ReadParam(Type type, SourceWord word)
    {
        var value = type.GetGenericArguments()[0];
        // The "$" marks a variable and is cut off: "$Speed" becomes the variable "Speed". A fixed
        // text therefore cannot begin with "$".
        if (word.Value.StartsWith('$'))
            return _ => Param.ToVariable(type, word.Value[1..]);
        if (value.IsAssignableTo(typeof(EngineObject)))
            Report(word.Line, $"{word.Key} takes a variable, \"$NAME\", not \"{word.Value}\"");
        // The inner type goes through Read again, so a parameter takes the same text forms as a
        // plain field.
        var fixedValue = Read(value, word);
        return links => Param.ToValue(type, fixedValue(links));
    }

    /// <summary>Items are parted by commas; those that hold commas themselves, such as points, by semicolons.</summary>
    ValueMaker ReadList(Type type, Type element, SourceWord word)
    {
        bool hasParts = element == typeof(Vector2) || element == typeof(Vector3) || element == typeof(Vector4);
        // For points "1,2; 3,4" gives two items, which Read then splits at their commas. Empty
        // items are dropped: "1,,2" gives two numbers, and an empty text gives an empty list.
        var parts = word.Value.Split(hasParts ? ';' : ',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return ListOf(type, element, [.. parts.Select(part => Read(element, word with { Value = part }))]);
    }

    object? ReadPlain(Type type, SourceWord word)
    {
        if (type == typeof(string))
            return word.Value;
        if (type == typeof(bool))
            return Switch(word);
        if (type == typeof(float))
            return Number(word);
        if (type == typeof(int))
            return Whole(word);
        if (type == typeof(Vector2))
            return Pair(word);
        if (type == typeof(Vector3))
            return Triple(word);
        // "is var" matches everything and only names the result, so the default is not reached.
        if (type == typeof(Vector4))
            return Numbers(word, 4) is var four ? new Vector4(four[0], four[1], four[2], four[3]) : default;
        if (type == typeof(Rect))
            return Numbers(word, 4) is var sides ? new Rect(sides[0], sides[1], sides[2], sides[3]) : default;
        if (type == typeof(Quaternion))
            return Triple(word) is var euler ? Angles.ToRotation(euler) : default;
        if (type == typeof(Colour))
            return (Colour)ReadColour(word);
        if (type == typeof(Colour32))
            return ReadColour(word);
        if (type.IsEnum)
            return ReadChoice(type, word);
        if (type == typeof(object))
            return ReadAny(word.Value);
        return ReadOther(type, word);
    }

    /// <summary>Whoever takes anything gets a whole number, a number, a flag or else the text.</summary>
    static object ReadAny(string text)
    {
        // The order decides the type: "3" is an int, "3.5" and "1e3" are floats, and "3000000000"
        // is too large for an int and becomes a float. Trying floats first would leave no ints.
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int whole))
            return whole;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
            return number;
        return text is "yes" or "no" ? text == "yes" : text;
    }

    Colour32 ReadColour(SourceWord word)
    {
        if (!Colour32.TryParse(word.Value, out var colour))
            Report(word.Line, $"\"{word.Value}\" is no colour: #rrggbb or #rrggbbaa");
        return colour;
    }

    object ReadChoice(Type type, SourceWord word)
    {
        // Dashes and case do not matter: "ease-in" finds EaseIn. TryParse also accepts numbers
        // that no name stands for, so IsDefined must confirm the result.
        if (Enum.TryParse(type, word.Value.Replace("-", ""), ignoreCase: true, out object? choice) && Enum.IsDefined(type, choice))
            return choice;
        Report(word.Line, $"\"{word.Value}\" is none of: {string.Join(", ", Enum.GetNames(type)).ToLowerInvariant()}");
        // Gives the enum's zero value, even if no name stands for it.
        return Activator.CreateInstance(type)!;
    }

    /// <summary>Other numbers, and classes that bring a text form of their own, such as curves.</summary>
    object? ReadOther(Type type, SourceWord word)
    {
        // The type must parse into itself, as long and double do. Without this check
        // MakeGenericMethod would throw on the constraint of ReadOwnForm.
        if (type.GetInterfaces().Any(form => form.IsGenericType && form.GetGenericTypeDefinition() == typeof(IParsable<>)
            && form.GetGenericArguments()[0] == type))
        {
            if (ReadOwnFormMethod.MakeGenericMethod(type).Invoke(null, [word.Value]) is { } value)
                return value;
            Report(word.Line, $"\"{word.Value}\" is no {type.Name}");
        }
        else
        {
            Report(word.Line, $"{word.Key} cannot be set by content: it is a {type.Name}");
        }
        // A value type needs its default here, since a list of such a type refuses null.
        return type.IsValueType ? Activator.CreateInstance(type) : null;
    }

    static object? ReadOwnForm<T>(string text) where T : IParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;
}

/// <summary>Where the references of a content file lead: to assets of its own bundle, then of the other open ones, and to its own objects.</summary>
public sealed class ContentLinks(Bundle? bundle, params IReadOnlyList<SceneObject> roots)
{
    /// <summary>
    /// Tries the file's own bundle first, so its asset wins over one of the same name and type
    /// elsewhere. Without a bundle only Assets is asked.
    /// </summary>
    public EngineObject? Asset(in AssetReference reference)
    {
        if ((bundle?.Load(reference.Type, reference.Name) ?? Assets.Find(reference.Type, reference.Name)) is { } found)
            return found;
        EngineLog.Error($"{reference.File}:{reference.Line}: there is no {reference.Type.Name} \"{reference.Name}\" in an open bundle");
        return null;
    }

    /// <summary>An object, its transform or its component, by the path from its root.</summary>
    public object? Part(in AssetReference reference)
    {
        var thing = Find(reference.Name);
        object? part = thing;
        // For other types the first component that is of the type, or derived from it, is taken.
        if (reference.Type == typeof(Transform))
            part = thing?.Transform;
        else if (reference.Type != typeof(SceneObject))
            part = thing?.Components.FirstOrDefault(reference.Type.IsInstanceOfType);
        if (part == null)
            EngineLog.Error($"{reference.File}:{reference.Line}: there is no {reference.Type.Name} at \"^{reference.Name}\"");
        return part;
    }

    /// <summary>A template has one root, which the path leaves out; a scene has several, and the path starts with one of them.</summary>
    SceneObject? Find(string path)
    {
        if (path == "")
            return roots.FirstOrDefault();
        // With the single root "Body", the path "Arm" is looked up below it. If that fails, the
        // loop still accepts "Body" and "Body/Arm".
        if (roots.Count == 1 && roots[0].Transform.Find(path) is { } below)
            return below.Object;
        foreach (var root in roots)
        {
            if (path == root.Name)
                return root;
            // The slash keeps root "Tree" from matching "Trees/Leaf". If nothing is found below
            // this root, the search goes on, as another may have the same name.
            if (path.StartsWith(root.Name + "/", StringComparison.Ordinal) && root.Transform.Find(path[(root.Name.Length + 1)..]) is { } found)
                return found.Object;
        }
        return null;
    }
}
