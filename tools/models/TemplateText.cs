using System.Text;

namespace Tools;

/// <summary>The text of a model's object template under construction.</summary>
/// <param name="asset">The name of the model's files in their bundle.</param>
/// <param name="own">Writes the lines of the description that go into the template as they are.</param>
sealed class TemplateText(string asset, Action<TemplateText>? own = null)
{
    readonly StringBuilder text = new();
    int depth;

    public string Asset { get; } = asset;

    /// <summary>The name of its object.</summary>
    public string Name { get; } = asset[(asset.LastIndexOf('/') + 1)..];

    /// <summary>Writes a line; what <paramref name="below"/> writes belongs to it.</summary>
    public void Line(FormattableString line, Action? below = null) => Line(FormattableString.Invariant(line), below);

    public void Line(string line, Action? below = null)
    {
        text.Append(' ', depth * 2).Append(line).Append('\n');
        depth++;
        below?.Invoke();
        depth--;
    }

    public void OwnLines() => own?.Invoke(this);

    public byte[] ToBytes() => Encoding.UTF8.GetBytes(text.ToString());
}
