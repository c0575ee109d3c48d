using Client;
using Practice;

namespace Tests.Startup;

public sealed class UpdateTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("home-").FullName;
    readonly Revision revision = new(PlayedGame.Packaged);

    public UpdateTests()
    {
        for (int i = 1; i <= 7; i++)
            revision.Put($"data/part{i}.bin", new string((char)('a' + i), 40_000 * i));
    }

    string Cache => Revision.CacheOf(home);

    public void Dispose()
    {
        revision.Dispose();
        Directory.Delete(home, recursive: true);
    }

    void Start()
    {
        using var game = PlayedGame.OnPhone(revision.Server, home);
        game.RunToLogin();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_phone_fetches_what_has_changed_and_then_nothing()
    {
        revision.Publish("1.0.2");
        Start();
        Assert.Equal(7, revision.Fetched.Length);
        Assert.Empty(revision.FindFaults(home));

        revision.Publish("1.0.2");
        Start();
        Assert.Empty(revision.Fetched);

        revision.Put("data/part2.bin", "new");
        revision.Drop("data/part3.bin");
        revision.Publish("1.0.3");
        Start();
        Assert.Equal(["data/part2.bin"], revision.Fetched);
        Assert.Equal("new", File.ReadAllText(Cache + "data/part2.bin"));
        Assert.False(File.Exists(Cache + "data/part3.bin"));
        Assert.Equal("1.0.3", Files.ToText(File.ReadAllBytes(Cache + "version.txt")));
    }

    [Theory]
    [InlineData(Fault.Cut)]
    [InlineData(Fault.Flipped)]
    [InlineData(Fault.PageWithSuccess)]
    [InlineData(Fault.NotFound)]
    [InlineData(Fault.ServerError)]
    [InlineData(Fault.Stall)]
    [InlineData(Fault.Short)]
    public void A_file_that_never_comes_whole_stops_the_update_and_the_next_start_goes_on(Fault fault)
    {
        revision.Put("data/part5.bin", "old");
        revision.Publish("1.0.2");
        Start();
        for (int i = 1; i <= 7; i++)
            revision.Put($"data/part{i}.bin", new string('x', 30_000 * i));
        revision.Publish("1.0.3");
        revision.Server.Break("part5.bin", fault);
        using (var game = PlayedGame.OnPhone(revision.Server, home))
        {
            for (int stalls = 1; fault == Fault.Stall && stalls <= 2; stalls++)
            {
                game.RunUntil(() => revision.Server.Stalls == stalls);
                PassOver(seconds: 5.5f);
            }
            game.RunUntil(() => PlayedGame.Box?.Contains("网络连接不稳定") == true);
            App.RunFrames(30);
            Assert.False(GameManager.initialize);
        }
        Assert.Equal("old", File.ReadAllText(Cache + "data/part5.bin"));
        Assert.Equal(["data/part5.bin", "data/part6.bin", "data/part7.bin"], revision.FindFaults(home));

        revision.Server.Repair();
        revision.Server.Requests.Clear();
        Start();
        Assert.Empty(revision.FindFaults(home));
        // a checkpoint was written after the third file
        Assert.Equal(["data/part4.bin", "data/part5.bin", "data/part6.bin", "data/part7.bin"], revision.Fetched);
    }

    /// <summary>Lets the game's time pass while an answer is held back, without waiting for it.</summary>
    static void PassOver(float seconds)
    {
        App.EndOutside();
        App.RunFrames((int)(seconds * 30));
        App.BeginOutside();
    }

    [Fact]
    public void One_failure_is_made_up_for_without_a_word()
    {
        revision.Publish("1.0.2");
        revision.Server.Break("part2.bin", Fault.Flipped, times: 1);
        revision.Server.Break("part6.bin", Fault.Cut, times: 1);
        revision.Server.Break("files.txt", Fault.ServerError, times: 3);
        Start();
        Assert.Empty(revision.FindFaults(home));
        Assert.Equal(9, revision.Fetched.Length);
    }

    [Theory]
    [InlineData("version.txt", Fault.PageWithSuccess, 1)]
    [InlineData("version.txt", Fault.NotFound, 1)]
    [InlineData("files.txt", Fault.PageWithSuccess, 4)]
    [InlineData("files.txt", Fault.ServerError, 4)]
    public void Without_a_version_or_a_list_nothing_changes_and_the_player_is_told(string file, Fault fault, int requests)
    {
        revision.Publish("1.0.2");
        Start();
        revision.Publish("1.0.3");
        revision.Server.Break(file, fault);
        using var game = PlayedGame.OnPhone(revision.Server, home);
        game.RunUntil(() => PlayedGame.Box?.Contains("网络连接不稳定") == true);
        Assert.Equal(requests, revision.Server.Requests.Count(path => path.EndsWith(file)));
        Assert.Empty(revision.FindFaults(home));
    }

    [Fact]
    public void A_name_outside_the_folder_is_left_out_and_the_rest_is_updated()
    {
        revision.Add("../../outside.bin|0123|5");
        revision.Publish("1.0.2");
        using var game = PlayedGame.OnPhone(revision.Server, home);
        game.RunToLogin();
        Assert.Contains("outside.bin", Assert.Single(game.Errors));
        Assert.Equal(7, revision.Fetched.Length);
        Assert.False(File.Exists($"{home}/phone/outside.bin"));
    }

    [Fact]
    public void Files_that_cannot_be_stored_stop_the_update()
    {
        revision.Publish("1.0.2");
        Directory.CreateDirectory(Cache);
        File.WriteAllText(Cache + "data", "in the way of the folder");
        using var game = PlayedGame.OnPhone(revision.Server, home);
        game.RunUntil(() => PlayedGame.Box?.Contains("存储空间不足") == true);
        Assert.Equal("in the way of the folder", File.ReadAllText(Cache + "data"));
    }

    [Fact]
    public void A_newer_application_is_only_noted()
    {
        revision.Publish("1.1.0");
        using var game = PlayedGame.OnPhone(revision.Server, home);
        game.RunToLogin();
        Assert.True(game.Manager.IsHasNewClient);
        Assert.Empty(revision.Fetched);
    }

    [Fact]
    public void Content_older_than_the_application_is_thrown_away()
    {
        Directory.CreateDirectory(Cache + "data");
        File.WriteAllText(Cache + "version.txt", "1.0.0");
        File.WriteAllText(Cache + "data/part1.bin", "from long ago");
        revision.Publish("1.0.1");
        Start();
        Assert.False(File.Exists(Cache + "data/part1.bin"));
        Assert.Empty(revision.Fetched);
    }
}
