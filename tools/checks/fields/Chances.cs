namespace Tools;

/// <summary>What disciples do, and how likely: a text "activity,hundredths of a percent,0,seconds of rest;…" that comes to 100 %.</summary>
sealed class Chances : FieldRule
{
    public override IEnumerable<string> Look(Dictionary<string, object?> row, GameContent content) => Each<string>(row, Words, "text", text =>
    {
        int sum = 0;
        foreach (string entry in text.Split(';'))
        {
            if (entry.Split(',') is not [var activity, var chance, _, var rest] || !sbyte.TryParse(activity, out sbyte number) || !int.TryParse(chance, out int part) || !int.TryParse(rest, out _))
                return $"has \"{entry}\" instead of activity,chance,0,seconds";
            // of those from there on the scripts name the trees
            if (number < (sbyte)E_AIType.SpecAI && !content.Bundles.IsContainHeadName(AppConst.aiConfigFileName + QVAIUtil.GetAIResName((E_AIType)number)))
                return $"names the activity {number}, which has no tree";
            sum += part;
        }
        return sum == 10000 ? null : $"has chances that come to {sum / 100f} %, not to 100";
    });
}
