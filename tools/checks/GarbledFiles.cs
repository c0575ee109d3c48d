namespace Tools;

/// <summary>Everything is written in UTF-8: other letters would arrive in the game as question marks.</summary>
sealed class GarbledFiles : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var file in content.Sources.All)
        {
            string text = file.Text;
            if (text.IndexOf(Files.Garbled) is >= 0 and var at)
                found.Add(new SourceMistake(content.PathOf(file), GameContent.LineOf(text, at), "this is not UTF-8; save the file in that encoding"));
        }
    }
}
