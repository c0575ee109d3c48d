using System.Text;
using System.Text.RegularExpressions;
using Engine.Lua;

namespace Tools;

/// <summary>Every script is one that the scripts' machine understands.</summary>
sealed partial class ScriptsCompile : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        using var host = new LuaHost();
        foreach (var script in content.Scripts)
        {
            try
            {
                host.Load(Encoding.UTF8.GetBytes(script.Text), "@" + script.Path);
            }
            catch (LuaException error)
            {
                var place = Place().Match(error.Message);
                int line = place.Success ? int.Parse(place.Groups[1].Value) : 1;
                found.Add(new SourceMistake(content.PathOf(script), line, place.Success ? place.Groups[2].Value : error.Message));
            }
        }
    }

    [GeneratedRegex(@":(\d+): (.*)")]
    private static partial Regex Place();
}
