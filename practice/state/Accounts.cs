using System.Security.Cryptography;
using System.Text;

namespace Practice;

/// <summary>Who can log in, and which sessions there are.</summary>
sealed class Accounts
{
    readonly Dictionary<string, (string Digest, uint Character)> accounts = [];
    readonly Dictionary<int, string> sessions = [];

    /// <summary>The characters that somebody plays.</summary>
    public IEnumerable<uint> Played => accounts.Values.Select(account => account.Character);

    /// <summary>A new session, or nothing when account or password are wrong.</summary>
    /// <param name="digest">The MD5 of the password, as the game sends it.</param>
    public int? LogIn(string account, string digest)
    {
        if (!accounts.TryGetValue(account, out var known) || known.Digest != digest)
            return null;
        int session = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        sessions[session] = account;
        return session;
    }

    /// <summary>The number of the character that plays in a session, if there is such a session.</summary>
    public uint? Find(string account, int session) =>
        sessions.GetValueOrDefault(session) == account ? accounts[account].Character : null;

    /// <summary>Reads a line of the settings.</summary>
    public void Add(SourceNode line, SourceValues values, Func<uint, bool> isCharacter)
    {
        if (line.Plain is not [var name] || line.Take("password") is not { } password || line.Take("character") is not { } character)
            values.Report(line.Line, "an account is written: account NAME password=PASSWORD character=NUMBER");
        else if (!isCharacter((uint)values.Whole(character)))
            values.Report(line.Line, $"there is no character {character.Value}");
        else if (!accounts.TryAdd(name.Value, (Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(password.Value))), (uint)values.Whole(character))))
            values.Report(line.Line, $"there is another account \"{name.Value}\"");
        else
            values.ReportRest(line);
    }
}
