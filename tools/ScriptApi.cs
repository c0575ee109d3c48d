using System.Collections;
using System.Reflection;
using System.Text;
using Engine.Lua;

namespace Tools;

/// <summary>Prints what scripts can use of the program, from the marks on the members themselves.</summary>
static class ScriptApi
{
    /// <summary>Finds what is written in Lua: functions of the language's own table, and the kinds of small values.</summary>
    const string WrittenInLua = """
        local function functions(place)
          local lines = {}
          for name, found in pairs(place) do
            local about = type(found) == 'function' and debug.getinfo(found, 'Su')
            if about and about.what == 'Lua' and not name:find('^__') and not name:find('^load') then
              local parameters = {}
              for i = 1, about.nparams do parameters[i] = debug.getlocal(found, i) end
              if about.isvararg then parameters[#parameters + 1] = '...' end
              lines[#lines + 1] = '    ' .. name .. '(' .. table.concat(parameters, ', ') .. ')'
            end
          end
          table.sort(lines)
          return table.concat(lines, '\n') .. '\n\n'
        end

        local values = {}
        for name, found in pairs(_G) do
          if type(found) == 'table' and rawget(found, '__index') == found then
            values[#values + 1] = 'value ' .. name .. '\n' .. functions(found)
          end
        end
        table.sort(values)
        return table.concat(values) .. 'functions\n' .. functions(_G)
        """;

    public static int Run(string[] arguments)
    {
        using var host = new LuaHost();
        Engine.LuaBindings.Register(host);
        Client.LuaBindings.Register(host);

        string wanted = arguments.FirstOrDefault() ?? "";
        var classes = host.Classes.All.Where(found => found.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))
            .OrderBy(found => found.Name, StringComparer.Ordinal).ToList();
        var summaries = new Summaries("engine", "client");
        if (wanted == "")
            Console.WriteLine("An object of a class that is not listed has the members of the nearest class above it that is, or none.\n");
        foreach (var found in classes)
        {
            foreach (string line in Describe(found, host.Classes, summaries))
                Console.WriteLine(line);
            Console.WriteLine();
        }
        if (wanted == "")
        {
            using var describe = host.LoadOwn(Encoding.UTF8.GetBytes(WrittenInLua), "=script-api");
            string owner = "";
            foreach (string line in ((string)describe.Call()![0]!).TrimEnd('\n').Split('\n'))
            {
                Console.WriteLine(line);
                if (!line.StartsWith(' '))
                    owner = line.StartsWith("value ", StringComparison.Ordinal) ? line["value ".Length..] + "." : "";
                else if (summaries.Of($"{owner}{line[..line.IndexOf('(')].Trim()}()") is { Length: > 0 } summary)
                    Console.WriteLine("        -- " + summary);
            }
            Console.WriteLine();
        }
        Console.WriteLine($"{classes.Count} classes, {classes.Sum(found => found.Members.Count)} members");
        return classes.Count > 0 ? 0 : 1;
    }

    /// <summary>One line for the class, then one for each member or form of a method, and below each what it is good for.</summary>
    static IEnumerable<string> Describe(LuaClass found, LuaClasses all, Summaries summaries)
    {
        bool isCollection = found.Type.IsAssignableTo(typeof(IEnumerable)) || found.Type == typeof(Delegate);
        string about = summaries.Of(isCollection ? nameof(LuaCollections) : found.Type.Name);
        if (found.Type.IsEnum)
        {
            yield return $"enum {found.Name}";
            if (about != "")
                yield return "    -- " + about;
            yield return $"    {string.Join(", ", Numbered(found.Type))}";
            yield break;
        }
        yield return found.Name + (BaseOf(found.Type, all) is { } parent ? $" : {parent}" : "");
        if (about != "")
            yield return "    -- " + about;
        foreach (var member in found.Members.GroupBy(member => member.Name).OrderBy(member => member.Key, StringComparer.Ordinal))
        {
            foreach (string line in Describe(found, member.Key, [.. member.Select(part => part.Kind)]))
                yield return "    " + line;
            if (SummaryOf(found.Type, member.Key, summaries) is { Length: > 0 } summary)
                yield return "        -- " + summary;
        }
    }

    /// <summary>The names of an enumeration from the lowest number on; where one does not follow from the last, it is told.</summary>
    static IEnumerable<string> Numbered(Type type)
    {
        long next = 0;
        foreach (string name in Enum.GetNames(type).OrderBy(NumberOf))
        {
            long number = NumberOf(name);
            yield return number == next ? name : $"{name} = {number}";
            next = number + 1;
        }

        long NumberOf(string name) => Convert.ToInt64(Enum.Parse(type, name));
    }

    static IEnumerable<string> Describe(LuaClass found, string name, List<LuaMemberKind> kinds)
    {
        const BindingFlags any = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        if (kinds[0] is LuaMemberKind.Method or LuaMemberKind.Static or LuaMemberKind.Constructor)
        {
            MethodBase[] forms = kinds[0] == LuaMemberKind.Constructor
                ? found.Type.GetConstructors()
                : [.. found.Type.GetMethods(any).Where(method => method.Name == name && !method.IsGenericMethod)];
            forms = [.. forms.Where(form => !form.IsDefined(typeof(LuaHiddenAttribute), inherit: false))];
            // a marked form that reads its arguments itself has a twin for the host, which names them
            if (forms.Any(IsMarked))
            {
                bool areNamed = forms.Length > 1 && forms.Where(IsMarked).All(ReadsItsArguments);
                forms = [.. forms.Where(form => IsMarked(form) != areNamed)];
            }
            bool isShared = kinds[0] == LuaMemberKind.Static && forms.All(form => form.IsStatic);
            string shown = kinds[0] == LuaMemberKind.Constructor ? found.Name : isShared ? "static " + name : name;
            return forms.Length == 0 ? [shown + "(…)"] : forms.Select(form => shown + Signature(form)).Distinct();
        }
        bool isStatic = kinds[0] is LuaMemberKind.StaticGetter or LuaMemberKind.StaticSetter;
        bool isWritten = kinds.Contains(LuaMemberKind.Setter) || kinds.Contains(LuaMemberKind.StaticSetter);
        var type = found.Type.GetProperty(name, any)?.PropertyType ?? found.Type.GetField(name, any)?.FieldType ?? typeof(object);
        string access = found.Type.GetField(name, any) is { IsLiteral: true } constant
            ? constant.GetRawConstantValue() is string text ? $" = \"{text}\"" : FormattableString.Invariant($" = {constant.GetRawConstantValue()}")
            : isWritten ? "" : " (read only)";
        return [$"{(isStatic ? "static " : "")}{name}: {NameOf(type)}{access}"];
    }

    /// <summary>It may stand on a class above, or on the event whose listeners the member adds.</summary>
    static string SummaryOf(Type? type, string member, Summaries summaries)
    {
        if (member.StartsWith("add_", StringComparison.Ordinal))
            member = member[4..];
        for (; type != null; type = type.BaseType)
        {
            if (summaries.Of($"{type.Name}.{member}") is { Length: > 0 } summary)
                return summary;
        }
        return "";
    }

    static bool IsMarked(MethodBase method) => method.IsDefined(typeof(LuaBoundAttribute), inherit: false);

    static bool ReadsItsArguments(MethodBase form) => form.GetParameters() is [{ ParameterType: var only }] && only == typeof(LuaCall);

    static string Signature(MethodBase form)
    {
        if (ReadsItsArguments(form))
            return "(…)";
        var arguments = form.GetParameters().Where(parameter => !parameter.IsOut)
            .Select(parameter => $"{parameter.Name}{(parameter.IsOptional ? "?" : "")}: {NameOf(parameter.ParameterType)}");
        var results = form.GetParameters().Where(parameter => parameter.ParameterType.IsByRef).Select(parameter => NameOf(parameter.ParameterType));
        if (form is MethodInfo { ReturnType: var result } && result != typeof(void))
            results = results.Prepend(NameOf(result));
        string answer = string.Join(", ", results);
        return $"({string.Join(", ", arguments)}){(answer == "" ? "" : ": " + answer)}";
    }

    static string? BaseOf(Type type, LuaClasses all)
    {
        for (var above = type.BaseType; above != null && above != typeof(object); above = above.BaseType)
        {
            if (all.All.FirstOrDefault(candidate => candidate.Type == above) is { } found)
                return found.Name;
        }
        return null;
    }

    /// <summary>A type in the words of a script's writer.</summary>
    static string NameOf(Type type)
    {
        if (type.IsByRef)
            return NameOf(type.GetElementType()!);
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return NameOf(inner) + "?";
        if (type == typeof(string) || type == typeof(byte[]))
            return "text";
        if (type == typeof(bool))
            return "bool";
        if (type.IsPrimitive)
            return "number";
        if (type == typeof(LuaTable))
            return "table";
        if (type == typeof(LuaFunction) || type.IsSubclassOf(typeof(Delegate)))
            return "function";
        if (type == typeof(object))
            return "any";
        if (type == typeof(ReadOnlySpan<object>))
            return "any…";
        if (type.IsArray)
            return NameOf(type.GetElementType()!) + "[]";
        return type.IsGenericType
            ? $"{type.Name[..type.Name.IndexOf('`')]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
            : type.Name;
    }
}
