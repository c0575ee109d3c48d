using System.Text;

namespace Tools;

/// <summary>The text of an object template under construction.</summary>
sealed class TemplateText
{
    readonly StringBuilder text = new();
    int depth;

    /// <summary>Writes a line; what <paramref name="below"/> writes belongs to it.</summary>
    public void Line(FormattableString line, Action? below = null) => Line(FormattableString.Invariant(line), below);

    public void Line(string line, Action? below = null)
    {
        text.Append(' ', depth * 2).Append(line).Append('\n');
        depth++;
        below?.Invoke();
        depth--;
    }

    public override string ToString() => text.ToString();
}
