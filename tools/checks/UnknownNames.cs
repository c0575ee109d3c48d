namespace Tools;

/// <summary>Scripts use what is there: members of the program's classes, and globals and fields that somebody sets.</summary>
sealed class UnknownNames : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var names = content.Names;
        foreach (var use in names.Uses.Where(use => use.Kind is "read" or "write"))
        {
            string? mistake =
                use.Owner == "" ? names.IsSet(use.Name) ? null : $"nothing is called \"{use.Name}\""
                : names.ClassOf(use.Owner) is { } owner ? names.Has(owner, use.Name) ? null : $"{owner.Name} has no \"{use.Name}\" for scripts"
                : names.Fields.Contains(use.Name) ? null : $"nothing has a field \"{use.Name}\"";
            if (mistake != null)
                found.Add(new SourceMistake(content.PathOf(use.Script), use.Line, mistake));
        }
    }
}
