using Practice;

namespace Tests.Servers;

/// <summary>Mistakes in the settings are told with their line, all at once.</summary>
public class SettingsTests
{
    const string Account = "account player password=player character=1", School = "character 1 name=青云";

    [Theory]
    [InlineData("charakter 2", "\"charakter\" is none of: account, character")]
    [InlineData("account other password=p", "an account is written")]
    [InlineData("account", "an account is written")]
    [InlineData("account other password=p character=7", "there is no character 7")]
    [InlineData(Account, "there is another account \"player\"")]
    [InlineData("character", "behind \"character\" stands first: id")]
    [InlineData("character 1", "there is another character 1")]
    [InlineData("character 2 silver=-5", "silver cannot be \"-5\"")]
    [InlineData("character 2 silver=99999999999", "silver cannot be \"99999999999\"")]
    [InlineData("character 2 level=3000000000", "the game cannot be told numbers as large as these")]
    [InlineData("character 2 gold=5", "character has no setting \"gold\"")]
    [InlineData("character 2 open-areas=1,99", "there is no wasteland 99")]
    [InlineData("  house b3 10101 cell=40288", "\"house\" is none of: building, disciple, team")]
    [InlineData("  building b3", "behind \"building\" stands first: name, template")]
    [InlineData("  building b3 10101 40288", "nobody knows what \"40288\" means here")]
    [InlineData("  building b3 hall cell=40288", "template cannot be \"hall\"")]
    [InlineData("  building b3 19999 cell=40288", "no building has the number 19999")]
    [InlineData("  building b1 10101 cell=40288", "there is another building \"b1\"")]
    [InlineData("  building b3 10101 cell=102001", "the map has no cell 102001")]
    [InlineData("  building b3 10101", "the map has no cell 0")]
    [InlineData("  building b3 11101 cell=40288 seed=9", "no seed has the number 9")]
    [InlineData("  building b3 10101 cell=40288 ready-in=-60", "ready-at cannot be \"-60\"")]
    [InlineData("    building b3 10101 cell=40288", "nothing belongs to a team")]
    [InlineData("  disciple c1 1002", "there is another disciple \"c1\"")]
    [InlineData("  disciple c2 7", "no disciple has the number 7")]
    [InlineData("  disciple c2 1002 activity=99", "there is no activity 99 in a scene 101")]
    [InlineData("  disciple c2 1002 activity=7", "there is no activity 7 in a scene 101")] // has a name and no tree
    [InlineData("  disciple c2 1002 level=3000000000", "level cannot be \"3000000000\"")]
    [InlineData("  disciple c2 1002 title=\uFFFD", "this is not UTF-8")]
    [InlineData("  disciple c2 1002 scene=7", "there is no activity 6 in a scene 7")]
    [InlineData("  disciple c2 1002 blow=-1", "blow cannot be \"-1\"")]
    [InlineData("  team 1 c1", "there is another team 1")]
    [InlineData("  team 2 c9", "no disciple above is called \"c9\"")]
    public void A_mistake_is_told_with_its_line(string line, string told)
    {
        string settings = $"{Account}\n{School}\n  building b1 10101 cell=40288\n  disciple c1 1001\n  team 1 c1\n{line}\n";
        var error = Assert.Throws<SettingsException>(() => new PracticeServer(new PracticeOptions { Settings = settings }));
        Assert.StartsWith($"practice.settings:6: {told}", error.Message);
        Assert.Single(error.Message.Split('\n'));
    }

    [Fact]
    public void Settings_without_an_account_are_a_mistake() =>
        Assert.Throws<SettingsException>(() => new PracticeServer(new PracticeOptions { Settings = School }));

    [Fact]
    public void Schools_of_frail_disciples_can_be_fought_too()
    {
        using var server = new PracticeServer(new PracticeOptions
        {
            HasOwnClock = true,
            Settings = $"{Account}\n{School}\n  disciple c1 1001 life=900 blow=60\ncharacter 2\n  disciple c1 1002\ncharacter 3\n  disciple c1 1003 life=5 blow=60\n",
        });
        using var gate = RawClient.EnterGate(server);
        while (gate.Receive().Id != 939)
        {
        }
        foreach (string school in new[] { "02", "03" })
        {
            gate.Send(970, school + " 00 00 00");
            var (id, body) = gate.Receive();
            Assert.Equal((971, "01"), (id, body[..2])); // won
        }
    }

    [Fact]
    public void A_new_building_never_takes_a_name_that_exists()
    {
        using var server = new PracticeServer(new PracticeOptions
        {
            HasOwnClock = true, Settings = "account player password=player character=1\ncharacter 1\n  building b2 10101 cell=40288\n  building b3 10301 cell=40576\n",
        });
        using var gate = RawClient.EnterGate(server);
        while (gate.Receive().Id != 939)
        {
        }
        gate.Send(942, "A2 AC 00 00 3C 28 00 00 00 00 00 00");
        Assert.StartsWith("02 00 62 34", gate.Receive().Body); // b4
    }
}
