namespace Tests.Protocol;

/// <summary>Bytes as text: "0A FF".</summary>
static class Hex
{
    public static byte[] Bytes(string text) => Convert.FromHexString(text.Replace(" ", ""));

    public static string Text(ReadOnlySpan<byte> bytes) => BitConverter.ToString(bytes.ToArray()).Replace('-', ' ');

    public static string Text(ByteBuffer buffer) => Text(buffer.stream.ToArray());
}
