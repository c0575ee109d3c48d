using System.Text;
using Engine.UI;

namespace Engine;

/// <summary>What the console looks like: lines over the upper part of the screen, and a field to type into.</summary>
sealed class ConsoleView
{
    const float LineHeight = 24, EntryHeight = 40, Margin = 12, Part = 0.6f;
    const int AboveAll = 1000;

    static readonly TextFormat Writing = new() { Size = 17 };
    static readonly TextLayout Layout = new();

    readonly UIComponent panel = new() { Name = "DebugConsole", Order = AboveAll, Opaque = true };
    readonly UIGraph ground = new() { Colour = new Colour32(12, 16, 20, 225) };
    readonly UIList list = new();
    readonly UITextInput entry = new() { Prompt = "Type a command, such as help, and press Enter", Format = Writing with { Size = 19 } };
    readonly UIGraph entryGround = new() { Colour = new Colour32(40, 50, 58, 240) };

    public ConsoleView(Action<string> run)
    {
        list.NewItem = () => new UIText { Format = Writing, Width = list.Width, Height = LineHeight, Touchable = false };
        foreach (var part in new UIElement[] { ground, list, entryGround, entry })
            panel.Add(part);
        entry.OnSubmit.Add(() =>
        {
            string line = entry.Text;
            entry.Text = "";
            run(line);
        });
        panel.Visible = false;
        Stage.Current.Root.Add(panel);
    }

    public bool Visible
    {
        get => panel.Visible;
        set
        {
            panel.Visible = value;
            Stage.Current.Focus = value ? entry : null;
        }
    }

    /// <summary>Stays at the end unless somebody has scrolled up.</summary>
    public void Show(List<ConsoleLine> lines)
    {
        var size = Stage.Current.Root.Size with { Y = MathF.Round(Stage.Current.Root.Height * Part) };
        float end = list.ItemCount * LineHeight - list.Height;
        bool follows = list.Scrolled >= end - LineHeight;
        (panel.Size, ground.Size, list.Position) = (size, size, new Vector3(Margin, 8, 0));
        list.Size = size - new Vector2(2 * Margin, EntryHeight + 16);
        (entryGround.Position, entryGround.Size) = (new Vector3(0, size.Y - EntryHeight, 0), size with { Y = EntryHeight });
        (entry.Position, entry.Size) = (entryGround.Position, entryGround.Size);
        list.Show(lines.Count, (index, item) =>
        {
            var text = (UIText)item;
            (text.Text, text.Colour) = (lines[index].Text, lines[index].Colour);
        });
        if (follows)
            list.ScrollTo(float.MaxValue);
    }

    /// <summary>A text in pieces that are no wider than the screen.</summary>
    public static IEnumerable<string> Break(string text)
    {
        Layout.Arrange(text.AsMemory(), markup: false, Writing, Stage.Current.Root.Width - 2 * Margin);
        string[] pieces = new string[Layout.Lines.Length];
        for (int i = 0, start = 0; i < pieces.Length; i++)
        {
            int end = start;
            for (int character = Layout.Lines[i].First; character < Layout.Lines[i].End; character++)
                end += new Rune(Layout.Glyphs[character].Character).Utf16SequenceLength;
            (pieces[i], start) = (text[start..end], end);
        }
        return pieces;
    }

    public void Dispose() => panel.Dispose();
}
