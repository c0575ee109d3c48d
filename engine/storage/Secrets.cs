using System.Security.Cryptography;

namespace Engine;

/// <summary>
/// Protects saved secrets with a key of this machine's user, which lies in a file of its own that nobody else may read:
/// a copy of the settings alone gives nothing away.
/// </summary>
static class Secrets
{
    const int KeyLength = 32, Nonce = 12, Start = 28;

    static string KeyPath => $"{Folders.Persistent}/settings.key";

    public static string Protect(ReadOnlySpan<byte> plain)
    {
        byte[] packed = new byte[Start + plain.Length];
        var all = packed.AsSpan();
        RandomNumberGenerator.Fill(all[..Nonce]);
        using var cipher = new AesGcm(Key(), Start - Nonce);
        cipher.Encrypt(all[..Nonce], plain, all[Start..], all[Nonce..Start]);
        return Convert.ToBase64String(packed);
    }

    /// <summary>Nothing when the text was changed or protected with another key.</summary>
    public static byte[]? Reveal(string text)
    {
        try
        {
            var all = Convert.FromBase64String(text).AsSpan();
            if (all.Length < Start)
                return null;
            byte[] plain = new byte[all.Length - Start];
            using var cipher = new AesGcm(Key(), Start - Nonce);
            cipher.Decrypt(all[..Nonce], all[Start..], all[Nonce..Start], plain);
            return plain;
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            EngineLog.Warning("A protected setting cannot be read and counts as missing");
            return null;
        }
    }

    static byte[] Key()
    {
        if (File.Exists(KeyPath) && File.ReadAllBytes(KeyPath) is { Length: KeyLength } kept)
            return kept;
        byte[] key = RandomNumberGenerator.GetBytes(KeyLength);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(KeyPath, options);
        file.Write(key);
        return key;
    }
}
