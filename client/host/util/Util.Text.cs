using System.Security.Cryptography;
using System.Text;

namespace Client;

static partial class Util
{
    /// <summary>32 lower-case hexadecimal digits.</summary>
    [LuaBound]
    public static string md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Does what md5 does.</summary>
    [LuaBound]
    public static string HashToMD5Hex(string text) => md5(text);

    /// <summary>From a text to base64.</summary>
    [LuaBound]
    public static string Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    /// <summary>From base64 to a text.</summary>
    [LuaBound]
    public static string Decode(string base64) => Encoding.UTF8.GetString(Convert.FromBase64String(base64));

    /// <summary>Gives base64.</summary>
    [LuaBound]
    public static string EncryptToString(string text, string key) => EncryptHelper.DesEncrypt(text, key);

    /// <summary>Undoes EncryptToString with the same key.</summary>
    [LuaBound]
    public static string DecryptToString(string base64, string key) => EncryptHelper.DesDecrypt(base64, key);

    /// <summary>Puts a text right that was read in the Chinese code page by mistake.</summary>
    [LuaBound]
    public static string ConvertToUtf8(string text) => Encoding.UTF8.GetString(Encoding.GetEncoding("GBK").GetBytes(text));

    /// <summary>Whether the text begins with a Chinese character of that code page.</summary>
    [LuaBound]
    public static bool IsBig5Code(string text) =>
        Encoding.GetEncoding("Big5").GetBytes(text) is [>= 0x81 and <= 0xFE, (>= 0x40 and <= 0x7E) or (>= 0xA1 and <= 0xFE), ..];

    /// <summary>Whether the text begins with a Chinese character of that code page.</summary>
    [LuaBound]
    public static bool IsGBKCode(string text) =>
        Encoding.GetEncoding("GBK").GetBytes(text) is [>= 0x81 and <= 0xFE, >= 0x40 and <= 0xFE, ..];

    /// <summary>The length by which the scripts limit names: a Chinese character counts 3, a question mark 2.</summary>
    [LuaBound]
    public static int GetUTF8StrLength(string? text) =>
        string.IsNullOrEmpty(text) ? 0 : Encoding.UTF8.GetByteCount(text) + text.Count(letter => letter == '?');

    /// <summary>How many bytes the text takes.</summary>
    [LuaBound]
    public static int CalcStringCount(string text) => Encoding.UTF8.GetByteCount(text);

    /// <summary>The part behind the last "_".</summary>
    [LuaBound]
    public static string Uid(string uid) => uid[(uid.LastIndexOf('_') + 1)..];
}
