namespace Tests.Play;

public sealed class RandomOutingTests
{
    /// <summary>"bench outings" plays more. In the last one a server that refuses everything does not end a team.</summary>
    public static readonly TheoryData<int> Seeds = [.. Enumerable.Range(1, 24), 278];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void However_outings_follow_each_other_the_player_comes_home_to_a_whole_school(int seed)
    {
        using var outings = new RandomOutings(seed);
        var faults = outings.Play();
        Assert.True(faults.Count == 0, $"{string.Join('\n', outings.Done)}\n\nWrong:\n{string.Join('\n', faults)}");
    }
}
