using Tools;

namespace Tests.Tools;

public class ContentTests : EngineTest
{
    /// <summary>Packs into the project's own folder, where only what has changed is made anew.</summary>
    [Fact]
    public void The_content_of_the_game_packs_without_mistakes() =>
        Assert.Empty(new Packer(Repository.Content, Path.Combine(Repository.Root, "build")).Run());
}
