namespace Tests.Protocol;

/// <summary>Fixed bytes, since a wrong width passes any test that reads what it wrote.</summary>
public class ByteBufferTests
{
    public static TheoryData<string, Action<ByteBuffer>> Written => new()
    {
        { "FF", buffer => buffer.WriteByte(255) },
        { "FE", buffer => buffer.WriteU8(254) },
        { "80", buffer => buffer.WriteSByte(-128) },
        { "FF", buffer => buffer.WriteS8(-1) },
        { "FE FF", buffer => buffer.WriteShort(-2) },
        { "02 FF", buffer => buffer.WriteUInt16(0xFF02) },
        { "02 FF", buffer => buffer.WriteUShort(0xFF02) },
        { "6A FF FF FF", buffer => buffer.WriteInt(-150) },
        { "04 03 02 F1", buffer => buffer.WriteUInt(0xF1020304) },
        { "04 03 02 F1", buffer => buffer.WriteUInt32(0xF1020304) },
        { "FE FF FF FF FF FF FF FF", buffer => buffer.WriteLong(-2) },
        { "08 07 06 05 04 03 02 F1", buffer => buffer.WriteUInt64(0xF102030405060708) },
        { "00 00 C0 3F", buffer => buffer.WriteFloat(1.5f) },
        { "00 00 C0 3F", buffer => buffer.WriteF32(1.5f) },
        { "00 00 00 00 00 00 F8 3F", buffer => buffer.WriteDouble(1.5) },
        { "01 00", buffer => { buffer.WriteBool(true); buffer.WriteBool(false); } },
        { "00 00", buffer => buffer.WriteString(null) },
        { "06 00 E5 BC 9F E5 AD 90", buffer => buffer.WriteString("弟子") },
        { "02 61 62", buffer => buffer.WriteStringU8("ab") },
        { "04 00 61 62 00 00", buffer => buffer.WriteStringByLen("ab", 4) },
        { "02 00 61 62", buffer => buffer.WriteStringByLen("ab", 0) },
        { "06 00 61 62 63 64 65 66", buffer => buffer.WriteStringByLen("abcdef", 4) },
        { "00 00", buffer => buffer.WriteStringByLen(null, 4) },
        { "07 08", buffer => buffer.WriteBytes([7, 8]) },
        { "07 00", buffer => buffer.WriteBuffer([7, 0]) },
    };

    [Theory, MemberData(nameof(Written))]
    public void Each_value_has_its_bytes(string bytes, Action<ByteBuffer> write)
    {
        var buffer = new ByteBuffer();
        write(buffer);
        Assert.Equal(bytes, Hex.Text(buffer));
    }

    public static TheoryData<string, Func<ByteBuffer, object>, object> Read => new()
    {
        { "FF", buffer => buffer.ReadByte(), (byte)255 },
        { "FF", buffer => buffer.ReadU8(), (byte)255 },
        { "80", buffer => buffer.ReadSByte(), (sbyte)-128 },
        { "80", buffer => buffer.ReadS8(), (sbyte)-128 },
        { "FE FF", buffer => buffer.ReadShort(), (short)-2 },
        { "FE FF", buffer => buffer.ReadS16(), (short)-2 },
        { "02 FF", buffer => buffer.ReadUInt16(), (ushort)0xFF02 },
        { "6A FF FF FF", buffer => buffer.ReadInt(), -150 },
        { "6A FF FF FF", buffer => buffer.ReadS32(), -150 },
        { "04 03 02 F1", buffer => buffer.ReadUInt32(), 0xF1020304 },
        { "FE FF FF FF FF FF FF FF", buffer => buffer.ReadLong(), -2L },
        { "FE FF FF FF FF FF FF FF", buffer => buffer.ReadInt64(), -2L },
        { "FE FF FF FF FF FF FF FF", buffer => buffer.ReadS64(), -2L },
        { "08 07 06 05 04 03 02 F1", buffer => buffer.ReadUInt64(), 0xF102030405060708 },
        { "00 00 C0 3F", buffer => buffer.ReadFloat(), 1.5f },
        { "00 00 C0 3F", buffer => buffer.ReadF32(), 1.5f },
        { "00 00 00 00 00 00 F8 3F", buffer => buffer.ReadDouble(), 1.5 },
        { "01", buffer => buffer.ReadBool(), true },
        { "02", buffer => buffer.ReadBool(), false },
        { "FF", buffer => buffer.ReadBool(), false },
        { "06 00 E5 BC 9F E5 AD 90", buffer => buffer.ReadString(), "弟子" },
        { "00 00", buffer => buffer.ReadString(), "" },
        { "FF FF", buffer => buffer.ReadString(), "" },
        { "02 61 62", buffer => buffer.ReadStringU8(), "ab" },
        { "02 00 00 00 07 08", buffer => buffer.ReadBytes(), new byte[] { 7, 8 } },
        { "02 00 00 00 07 08", buffer => buffer.ReadBuffer(), new byte[] { 7, 8 } },
        // More is claimed than there is: what there is comes back, at no greater cost.
        { "FF 7F 61", buffer => buffer.ReadString(), "a" },
        { "FF 61", buffer => buffer.ReadStringU8(), "a" },
        { "FF FF FF 7F 07", buffer => buffer.ReadBytes(), new byte[] { 7 } },
    };

    [Theory, MemberData(nameof(Read))]
    public void Each_value_is_read_from_its_bytes_alone(string bytes, Func<ByteBuffer, object> read, object value)
    {
        var buffer = new ByteBuffer(Hex.Bytes(bytes + " EE"));
        buffer.stream.SetLength(buffer.Length - 1);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(value, read(buffer));
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 100_000);
        Assert.Equal(buffer.Length, buffer.Position);
    }

    [Fact]
    public void Reading_past_the_end_fails_and_leaves_the_position_there()
    {
        var buffer = new ByteBuffer([1, 2, 3]);
        Assert.Throws<EndOfStreamException>(() => buffer.ReadUInt32());
        Assert.Equal(3, buffer.Position);
        buffer.Position = 9;
        Assert.Throws<EndOfStreamException>(() => buffer.ReadByte());
        Assert.Throws<ArgumentOutOfRangeException>(() => new ByteBuffer([255, 255, 255, 255]).ReadBytes());
    }

    [Fact]
    public void A_buffer_over_an_array_can_be_written_but_does_not_grow()
    {
        var buffer = new ByteBuffer([1, 2, 3, 4]) { Position = 2 };
        buffer.WriteShort(-1);
        Assert.Equal("01 02 FF FF", Hex.Text(buffer));
        Assert.Throws<NotSupportedException>(() => buffer.WriteByte(5));
        new ByteBuffer(null).WriteByte(5);
    }

    [Theory]
    [InlineData(905, "", "10 00 89 03 00 00 00 00 00 00 00 00 00 00 00 00")]
    [InlineData(31, "01 02 03 04 05", "15 00 1F 00 00 00 00 00 00 00 00 00 00 00 00 00 01 02 03 04 05")]
    [InlineData(-1, "", "10 00 FF FF 00 00 00 00 00 00 00 00 00 00 00 00")]
    public void A_message_is_framed_whole(int id, string body, string frame)
    {
        var buffer = new ByteBuffer { packetID = id };
        buffer.WriteBytes(Hex.Bytes(body));
        buffer.Position = body.Length / 6;
        Assert.Equal(frame, Hex.Text(buffer.ToBytes()));
        Assert.Equal(frame, Hex.Text(buffer.ToBytes()));
        Assert.Equal(body.Length / 6, buffer.Position);
    }

    [Fact]
    public void Reset_empties_the_buffer_and_keeps_the_number()
    {
        var buffer = new ByteBuffer { packetID = 31, mEvent = 4 };
        buffer.WriteInt(1);
        buffer.Reset();
        Assert.Equal((0L, 0L, -1, 31), (buffer.Length, buffer.Position, buffer.mEvent, buffer.packetID));
        buffer.Close();
        Assert.Throws<ObjectDisposedException>(() => buffer.WriteByte(1));
    }

    [Fact]
    public void What_no_reader_could_take_is_refused_before_a_byte_is_written()
    {
        var buffer = new ByteBuffer();
        string tooLong = new('a', 32_768);
        Assert.Throws<ArgumentException>(() => buffer.WriteString(tooLong));
        Assert.Throws<ArgumentException>(() => buffer.WriteStringByLen("a", 32_768));
        Assert.Throws<ArgumentException>(() => buffer.WriteStringU8(tooLong[..256]));
        Assert.Equal(0, buffer.Length);

        buffer.WriteString(tooLong[1..]);
        buffer.WriteBytes(new byte[65_519 - buffer.Length]);
        Assert.Equal(65_535, buffer.ToBytes().Length);
        buffer.WriteByte(0);
        Assert.Throws<ArgumentException>(buffer.ToBytes);
    }
}
