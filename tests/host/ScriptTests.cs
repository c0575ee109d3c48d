using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Each file in "scripts" is a script of the game that calls the host and checks what it did.</summary>
public class ScriptTests : EngineTest
{
    const string Prelude = """
        function is(found, expected)
            if found ~= expected then
                error("expected " .. tostring(expected) .. ", found " .. tostring(found), 2)
            end
        end
        function fails(call, ...)
            is(pcall(call, ...), false)
        end
        """;

    /// <summary>Classes whose members scripts can call but no test script does yet would be listed by the second test.</summary>
    static readonly string[] Covered = ["Util"];

    static string Folder => Path.Combine(Repository.Root, "tests/host/scripts");

    public static TheoryData<string> Files => [.. Directory.GetFiles(Folder, "*.lua").Select(file => Path.GetFileNameWithoutExtension(file)!).Order()];

    [Theory, MemberData(nameof(Files))]
    public void ScriptsReachTheHost(string file)
    {
        EngineLog.Received += entry => ScriptTools.Log.Add(entry.Text);
        ScriptTools.Log.Clear();
        new SceneObject("GameManager").Add<QVBehaviourMgr>();
        using var host = MakeHost();
        host.Run(Prelude, "=prelude");
        host.Run(File.ReadAllText(Path.Combine(Folder, file + ".lua")), $"={file}.lua");
    }

    [Fact]
    public void EveryMemberThatScriptsCanCallIsCalled()
    {
        string scripts = string.Concat(Directory.GetFiles(Folder, "*.lua").Select(File.ReadAllText));
        var called = Regex.Matches(scripts, @"[.:](\w+)").Select(found => found.Groups[1].Value).ToHashSet();
        using var host = MakeHost();
        var missing = host.Classes.All.Where(bound => Covered.Contains(bound.Name))
            .SelectMany(bound => bound.Members.Where(member => !called.Contains(member.Name)).Select(member => $"{bound.Name}.{member.Name}"));
        Assert.Empty(missing.Distinct());
    }

    static LuaHost MakeHost()
    {
        var host = new LuaHost();
        Engine.LuaBindings.Register(host);
        Client.LuaBindings.Register(host);
        LuaBindings.Register(host);
        return host;
    }
}
