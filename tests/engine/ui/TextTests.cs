namespace Tests.UI;

public class TextTests : StageTest
{
    // a piece reads: text, then what differs from the plain format
    [Theory]
    [InlineData("plain [b]bold[/b]", "plain |bold*")]
    [InlineData("[color=#6AD3F8][color=#FF6600]小虎[/color]\n王[/color]", "小虎#FF6600|\n王#6AD3F8")]
    [InlineData("[color=#f7fea0,#f8c60b][size=30]12[/size][/color]", "12#F7FEA0,F8C60B 30")]
    [InlineData("[url=a^b^https://x.y]go[/url]!", "go(a^b^https://x.y)|!")]
    [InlineData("[i]a[/i] [color=red]b[/b] 3 < 4 [", "[i]a[/i] [color=red]b[/b] 3 < 4 [")]
    [InlineData("a<img src='Face/face_01'width='25' height='26'>b", "a|<25x26>|b")]
    [InlineData("<img src=Face/face_01 width='46' height='54'/>", "<46x54>")]
    [InlineData("<img src=Face/face_01/>", "<40x30>")]
    public void Markup_is_read(string text, string expected)
    {
        Packages.Add(new PackageSource("Face", new Dictionary<string, string> { ["face.pictures"] = "picture face_01 40 30" }));
        var pieces = new List<TextPiece>();
        Markup.Read(text.AsMemory(), new TextFormat(), pieces);
        Assert.Equal(expected, string.Join('|', pieces.Select(Describe)));

        static string Describe(TextPiece piece)
        {
            if (piece.Picture != null)
                return $"<{piece.Width}x{piece.Height}>";
            string colour = piece.Top == Colour32.White ? "" : "#" + Hex(piece.Top) + (piece.Bottom == piece.Top ? "" : "," + Hex(piece.Bottom));
            string link = piece.Link == null ? "" : $"({piece.Link})", size = piece.Size == 22 ? "" : $" {piece.Size}";
            return piece.Text + (piece.Bold ? "*" : "") + link + colour + size;
        }

        static string Hex(Colour32 colour) => $"{colour.R:X2}{colour.G:X2}{colour.B:X2}";
    }

    [Fact]
    public void Lines_break_between_ideographs_and_words_but_not_before_a_comma()
    {
        var text = new UIText { Width = 22 * 4 + 1, Text = "一二三四，五六 school" };
        var lines = text.Arranged.Lines.ToArray().Select(line => string.Concat(
            text.Arranged.Glyphs[line.First..line.End].ToArray().Select(glyph => (char)glyph.Character)));
        Assert.Equal(["一二三", "四，五六 ", "school"], lines);
    }

    [Fact]
    public void Text_has_its_new_size_at_once()
    {
        var text = new UIText { AutoSize = AutoSize.Both, Text = "闪避" };
        Assert.Equal(44, text.Width, 0.5f);
        text.Text += "闪避";
        Assert.Equal(88, text.Width, 0.5f);
    }

    [Fact]
    public void Links_are_clicked_where_they_stand()
    {
        var text = new UIRichText { Size = new Vector2(300, 40), Text = "更多[url=a^b^c]公告[/url]" };
        Stage.Root.Add(text);
        var clicked = new List<object?>();
        text.OnLink.Add(link => clicked.Add(link.Data));
        Click(10, 12);
        Click(22 * 3, 12);
        Click(22 * 5, 12);
        Assert.Equal(["a^b^c"], clicked);
    }

    [Fact]
    public void Input_takes_keys_and_composed_text()
    {
        var input = new UITextInput { Size = new Vector2(300, 40), Limit = 6 };
        Stage.Root.Add(input);
        Click(20, 20);
        Assert.Same(input, Stage.Focus);

        input.Type("𠮷ab");
        input.Compose("qing", 4);
        input.Press(UIKey.Backspace);
        Frame();
        Assert.Equal("𠮷ab", input.Text);
        input.Type("青云学校");
        Assert.Equal("𠮷ab青云学", input.Text);

        input.Press(UIKey.Home);
        input.Press(UIKey.Right, extend: true);
        Assert.Equal("𠮷", input.SelectedText);
        input.Press(UIKey.Delete);
        input.Press(UIKey.Delete);
        Assert.Equal("b青云学", input.Text);

        var caret = input.CaretArea;
        input.Compose("qing", 4);
        Click(900, 600);
        Assert.Null(Stage.Focus);
        Assert.Equal(caret, input.CaretArea);
    }
}
