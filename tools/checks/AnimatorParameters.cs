namespace Tools;

/// <summary>The parameters that trees and stories set are in some controller.</summary>
sealed class AnimatorParameters : Check
{
    static readonly HashSet<string> Kinds = ["bool", "int", "float", "trigger"];

    /// <summary>The settings by which the tracks of stories name one.</summary>
    static readonly HashSet<string> Settings = ["parameter", "animParamName", "exit_animParamName"];

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var known = content.LinesOf(".controller").Where(entry => Kinds.Contains(entry.Line.Kind))
            .SelectMany(entry => entry.Line.Plain.Select(word => word.Value).Concat(entry.Line.Pairs.Select(pair => pair.Key))).ToHashSet();
        var named = content.LinesOf(".tree").Where(entry => entry.Line.Kind == "animate").Select(entry => (entry.File, Words: entry.Line.Plain))
            .Concat(content.LinesOf(".sequence").Select(entry => (entry.File, Words: entry.Line.Pairs.FindAll(pair => Settings.Contains(pair.Key)))));
        found.AddRange(from use in named
                       from word in use.Words
                       where !known.Contains(word.Value)
                       select new SourceMistake(content.PathOf(use.File), word.Line, $"no controller has the parameter \"{word.Value}\""));
    }
}
