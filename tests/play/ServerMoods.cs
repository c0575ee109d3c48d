using Practice;
using Tests.School;

namespace Tests.Play;

/// <summary>What a player has to put up with: a server that is slow, refuses, loses its answers, or goes in the middle of a message.</summary>
public sealed class ServerMoods(PracticeServer server, Random dice)
{
    const int SlowestAnswer = 5;

    /// <returns>How the server treats the player from now on, in words.</returns>
    public string Change()
    {
        Calm();
        switch (dice.Next(12))
        {
            case < 5:
                server.Delay = (uint)dice.Next(1, SlowestAnswer + 1);
                return $"answers take {server.Delay} s";
            case 5:
                server.Refusal = "现在不行";
                return "the server refuses everything";
            case 6:
                server.Mute(ServerRole.Gate);
                return "answers are lost, until the game connects again";
            default:
                return "the server is well";
        }
    }

    public void Calm() => (server.Delay, server.Refusal) = (0, null);

    public string Drop()
    {
        var role = dice.Next(4) == 0 ? ServerRole.Common : ServerRole.Gate;
        if (dice.Next(2) == 0)
            server.SendBytes(role, new byte[dice.Next(1, 12)]);
        server.Drop(role);
        return $"the connection to {role} is lost";
    }
}
