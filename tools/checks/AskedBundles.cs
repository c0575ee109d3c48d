namespace Tools;

/// <summary>The bundles that the client names in full have been packed. Below "UI" it names script windows too.</summary>
sealed class AskedBundles : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var call in content.SearchClient(@"""((?:BuildABs|Scenes|UI)/[\w/]*\w)""").DistinctBy(call => call.Found))
        {
            if (!content.Bundles.IsContainHeadName(call.Found) && !File.Exists(Path.Combine(content.Sources.Root, "scripts", call.Found + ".lua")))
                found.Add(new SourceMistake(call.File, call.Line, $"no bundle \"{call.Found}\" is packed"));
        }
    }
}
