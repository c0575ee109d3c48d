namespace Tests.Protocol;

public class FrameCutterTests
{
    /// <summary>Three messages, an empty one among them, in parts of every size.</summary>
    [Fact]
    public void Messages_come_out_whole_however_the_stream_is_cut()
    {
        byte[] stream = [.. Message(31, "01 02 03 04 05"), .. Message(905, ""), .. Message(940, string.Concat(Enumerable.Repeat("AB ", 9000)))];
        foreach (int part in (int[])[1, 2, 15, 16, 17, 21, 8192, stream.Length])
        {
            var cutter = new FrameCutter();
            var messages = new List<string>();
            foreach (byte[] bytes in stream.Chunk(part))
            {
                cutter.Add(bytes);
                while (cutter.Next(out int id, out var body))
                    messages.Add($"{id}: {body.Length} {(body.Length > 0 ? body[^1] : 0)}");
            }
            Assert.Equal(["31: 5 5", "905: 0 0", "940: 9000 171"], messages);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(15)]
    public void A_length_below_the_header_is_no_frame(byte length)
    {
        var cutter = new FrameCutter();
        cutter.Add([length, .. new byte[15]]);
        Assert.Throws<InvalidDataException>(() => cutter.Next(out _, out _));
        cutter.Clear();
        Assert.False(cutter.Next(out _, out _));
    }

    static byte[] Message(int id, string body)
    {
        var buffer = new ByteBuffer { packetID = id };
        buffer.WriteBytes(Hex.Bytes(body));
        return buffer.ToBytes();
    }
}
