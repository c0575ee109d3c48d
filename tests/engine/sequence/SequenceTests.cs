using System.Text;

namespace Tests;

public class SequenceTests : EngineTest
{
    static (Sequence? Sequence, string[] Mistakes) Read(string text)
    {
        var file = new AssetFile("story.sequence", "story", Encoding.UTF8.GetBytes(text));
        var sequence = (Sequence?)Sequence.Read(file)();
        return (sequence, [.. file.Mistakes.Select(mistake => $"{mistake.Line}: {mistake.Text}")]);
    }

    [Fact]
    public void Clips_lead_things_below_the_player_and_each_reaches_its_end()
    {
        var (sequence, mistakes) = Read("""
            MoveTrack target=actor ease=linear
              clip start=0 seconds=1 from=0,0,0 to=10,0,0
              clip start=1.5 seconds=0.001 to=10,0,5    # shorter than a frame
            ActivateTrack target=lamp
              clip start=0.5 seconds=0.5
            """);
        Assert.Empty(mistakes);
        var story = new SceneObject("story");
        var (actor, lamp) = (new SceneObject("actor", story.Transform), new SceneObject("lamp", story.Transform));
        lamp.SetActive(false);
        var player = story.Add<SequencePlayer>();
        player.Sequence = sequence;
        player.Play();
        App.RunFrames(1);
        Assert.Equal((0d, Vector3.Zero, false), (player.Time, actor.Transform.LocalPosition, lamp.Active));
        Run(0.6f);
        Assert.Equal((6f, true), (MathF.Round(actor.Transform.LocalPosition.X), lamp.Active));

        player.Pause();
        Run(1);
        Assert.Equal(6, MathF.Round(actor.Transform.LocalPosition.X));
        player.Resume();
        Run(2);
        Assert.Equal((new Vector3(10, 0, 5), false), (actor.Transform.LocalPosition, lamp.Active));
        Assert.Equal((player.Duration, true), (player.Time, player.IsPaused)); // it stays at its end

        player.Play();
        App.RunFrames(1);
        Assert.Equal(Vector3.Zero, actor.Transform.LocalPosition);
    }

    [Fact]
    public void Mistakes_are_told_with_their_line()
    {
        var (_, mistakes) = Read("""
            FlyTrack
            MoveTrack target=actor
              clip start=0
              clip start=0 seconds=1 speed=3
              move
            """);
        Assert.Equal(
        [
            "1: there is no track \"FlyTrack\"", "3: a clip needs seconds=… and cannot start before 0", "4: MoveClip has no setting \"speed\"",
            "5: here stands \"clip start=0 seconds=1\"",
        ], mistakes);
    }

    static void Run(float seconds) => App.RunFrames((int)MathF.Round(seconds * 30));
}
