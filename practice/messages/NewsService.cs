namespace Practice;

/// <summary>What players must be told about their schools. It waits until somebody is there.</summary>
sealed class NewsService(PracticeServer server, World world) : Service
{
    public override void Step()
    {
        if (world.Untold.Count > 0 && server.Tell(MessageId.News, body => body.WriteString(string.Join("\n\n", world.Untold))))
            world.Untold.Clear();
    }
}
