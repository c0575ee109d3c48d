namespace Client;

public static class CEncode
{
    /// <summary>Inverts every bit of the first bytes, in place.</summary>
    public static byte[] Encode(byte[] bytes, int len)
    {
        for (int i = 0; i < len; i++)
            bytes[i] = (byte)~bytes[i];
        return bytes;
    }

    public static byte[] Decode(byte[] bytes, int len) => Encode(bytes, len);

    public static string GetMd5String(string text) => Util.md5(text);
}
