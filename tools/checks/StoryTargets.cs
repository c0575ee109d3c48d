namespace Tools;

/// <summary>Whom a story leads, looks at or lets act stands below the object that plays it. What belongs to a model is left to the game.</summary>
sealed class StoryTargets : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var stories = content.Sources.All.Where(file => file.Path.EndsWith(".sequence", StringComparison.Ordinal)).ToLookup(file => file.Name);
        foreach (var (_, player) in content.LinesOf(".object"))
        {
            var played = player.Children.Where(line => line.Kind == "component").SelectMany(component => component.Pairs)
                .Where(pair => pair.Key is "sequence" or "timelineAssetGroup").SelectMany(pair => pair.Value.Split(','));
            foreach (var story in played.Distinct().SelectMany(name => stories[name]))
            {
                foreach (var track in SourceText.Read(story.Text, new SourceValues(story.Path, [])))
                    found.AddRange(Look(track, player).Select(target => new SourceMistake(content.PathOf(story), target.Line, $"the story has no object \"{target.Value}\"")));
            }
        }
    }

    static IEnumerable<SourceWord> Look(SourceNode track, SourceNode player)
    {
        if (ContentTypes.Find(track.Kind) is not { } type || !type.IsSubclassOf(typeof(SequenceTrack)))
            return [];
        var clip = ((SequenceTrack)Activator.CreateInstance(type)!).ClipType;
        var words = track.Children.SelectMany(line => line.Pairs).Concat(track.Pairs).ToList();
        string parent = words.Find(word => word.Key == "specParent").Value;
        return words.Where(word => ContentMember.Find(clip, word.Key)?.Type == typeof(NodePath))
            .Concat(words.Where(word => word.Key == "childName").Select(word => word with { Value = $"{parent}/{word.Value}" }))
            .Where(word => word.Value is not ("" or ".") && !Leads(player, word.Value.Split('/')));
    }

    static bool Leads(SourceNode from, string[] names) => names.Length == 0
        || from.Children.Exists(child => child.Kind is "object" or "use" && NameOf(child) == names[0] && Leads(child, names[1..]))
        || from.Kind == "use";

    static string? NameOf(SourceNode line) => line.Pairs.Find(pair => pair.Key == "name").Value ?? line.Plain.FirstOrDefault().Value;
}
