using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>A named command with typed arguments.</summary>
sealed class ConsoleCommand(string name, Delegate action)
{
    readonly ParameterInfo[] parameters = action.Method.GetParameters();

    public string Name { get; } = name;

    /// <summary>The name with its arguments, for the list of commands.</summary>
    public string Usage => string.Join(' ', parameters.Select(parameter => $"<{parameter.Name}: {Describe(parameter.ParameterType)}>").Prepend(Name));

    /// <summary>Runs the command, or tells what is wrong with the words.</summary>
    public string? Run(ReadOnlySpan<string> words)
    {
        if (words.Length != parameters.Length)
            return $"{Name} takes {parameters.Length} arguments: {Usage}";
        object?[] arguments = new object?[words.Length];
        for (int i = 0; i < words.Length; i++)
        {
            if (!TryRead(words[i], parameters[i].ParameterType, out arguments[i]))
                return $"\"{words[i]}\" is no {Describe(parameters[i].ParameterType)}: {Usage}";
        }
        try
        {
            action.Method.Invoke(action.Target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
            return null;
        }
        catch (Exception error)
        {
            EngineLog.Failure($"The command {Name} failed", error);
            return $"{Name} failed: {error.Message}";
        }
    }

    static bool TryRead(string word, Type type, out object? value)
    {
        bool isRead = true;
        value = word;
        if (type == typeof(int))
            (isRead, value) = (int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int whole), whole);
        else if (type == typeof(float))
            (isRead, value) = (float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float number), number);
        else if (type == typeof(bool))
            (isRead, value) = (bool.TryParse(word, out bool flag), flag);
        return isRead;
    }

    static string Describe(Type type) =>
        type == typeof(int) ? "whole number" : type == typeof(float) ? "number" : type == typeof(bool) ? "true or false" : "text";
}
