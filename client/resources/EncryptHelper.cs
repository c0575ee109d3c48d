using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// The one form in which the game hides its texts: DES, written as Base64. It keeps content
/// from a glance; it proves nothing about where it comes from.
/// </summary>
public static class EncryptHelper
{
    const int KeyLength = 8;

    public static string DesEncrypt(string text, string key) => DesEncrypt(Encoding.UTF8.GetBytes(text), key);

    /// <summary>The empty text when the key does not serve.</summary>
    public static string DesEncrypt(byte[] bytes, string key)
    {
        try
        {
            using var cipher = MakeCipher(key);
            return Convert.ToBase64String(cipher.EncryptCbc(bytes, cipher.IV));
        }
        catch (Exception error) when (IsExpected(error))
        {
            return "";
        }
    }

    public static string DesDecrypt(string base64, string key) => DesDecrypt(Convert.FromBase64String(base64), key);

    /// <summary>The empty text when the key or the bytes do not serve.</summary>
    public static string DesDecrypt(byte[] bytes, string key)
    {
        try
        {
            return Decrypt(bytes, key);
        }
        catch (Exception error) when (IsExpected(error))
        {
            return "";
        }
    }

    /// <summary>The bytes of a text; nothing, with a warning, when the key or the text does not serve.</summary>
    public static byte[]? DesDecryptToBytes(string base64, string key)
    {
        try
        {
            return Encoding.UTF8.GetBytes(Decrypt(Convert.FromBase64String(base64), key));
        }
        catch (Exception error) when (IsExpected(error))
        {
            LogUtil.LogWarning("解压加密字节失败::" + error.Message);
            return null;
        }
    }

    /// <param name="key">A public key in the runtime's XML form.</param>
    public static string EncryptByRSA(string text, string key) =>
        WithRsa(key, cipher => Convert.ToBase64String(cipher.Encrypt(Encoding.UTF8.GetBytes(text), RSAEncryptionPadding.Pkcs1)));

    public static string DecrptByRSA(string base64, string key) =>
        WithRsa(key, cipher => Encoding.UTF8.GetString(cipher.Decrypt(Convert.FromBase64String(base64), RSAEncryptionPadding.Pkcs1)));

    static string WithRsa(string key, Func<RSA, string> work)
    {
        try
        {
            using var cipher = RSA.Create();
            cipher.FromXmlString(key);
            return work(cipher);
        }
        catch (Exception error) when (IsExpected(error))
        {
            return "";
        }
    }

    static string Decrypt(byte[] bytes, string key)
    {
        using var cipher = MakeCipher(key);
        return Encoding.UTF8.GetString(cipher.DecryptCbc(bytes, cipher.IV));
    }

    static DES MakeCipher(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        var cipher = DES.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key[..KeyLength]);
        cipher.IV = Encoding.UTF8.GetBytes(BuildSettings.EncryptionVector);
        return cipher;
    }

    static bool IsExpected(Exception error) => error is CryptographicException or ArgumentException or FormatException;
}
