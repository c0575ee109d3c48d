using System.Reflection;

namespace Tests.Protocol;

public class RecordTests
{
    [Fact]
    public void Every_record_comes_back_as_it_was_written()
    {
        foreach (var layout in Records.All())
        {
            foreach (int listLength in (int[])[0, 1, 3])
            {
                var bag = new SampleValues(listLength).Make(layout);
                var buffer = new ByteBuffer();
                Write(layout, buffer, bag);
                string written = Hex.Text(buffer);

                buffer.ResetPosition();
                var result = Read(layout, buffer);
                Assert.Equal(buffer.Length, buffer.Position);
                Assert.Equal(Describe(WithoutLengths(bag, layout)), Describe(result));

                AddLengths(result, layout, listLength);
                var again = new ByteBuffer();
                Write(layout, again, result);
                Assert.Equal(written, Hex.Text(again));
            }
        }
    }

    [Fact]
    public void Records_without_texts_and_lists_have_their_sizes()
    {
        var layouts = Records.All().ToDictionary(layout => layout.Name);
        foreach (string line in File.ReadLines(Path.Combine(Repository.Root, "tests/protocol/sizes.txt")).Skip(1))
        {
            string[] words = line.Split(' ');
            var buffer = new ByteBuffer();
            Write(layouts[words[0]], buffer, new SampleValues(0, empty: true).Make(layouts[words[0]]));
            Assert.Equal(line, $"{words[0]} {buffer.Length}");
        }
    }

    [Fact]
    public void A_cast_with_two_effects_is_21_bytes()
    {
        const string bytes = "01 02 03 F4 01 00 00 02 00 02 00 6A FF FF FF 04 01 14 00 00 00";
        var cast = ShareTypes.ReadBATTLE_CAST_INFO(new ByteBuffer(Hex.Bytes(bytes)));
        Assert.Equal("caster=1:SByte target=2:SByte castSpell=3:SByte castTime=500:UInt32 "
            + "effectInfoList_0={target=2:SByte castResult=0:SByte castValue=-150:Int32} "
            + "effectInfoList_1={target=4:SByte castResult=1:SByte castValue=20:Int32}", Describe(cast));

        cast["effectInfoListLength"] = (ushort)2;
        var buffer = new ByteBuffer();
        ShareTypes.WriteBATTLE_CAST_INFO(buffer, cast);
        Assert.Equal(bytes, Hex.Text(buffer));
    }

    [Fact]
    public void Shortcuts_with_a_list_of_numbers_are_26_bytes()
    {
        const string bytes = "BC 02 00 00 01 00 00 01 C9 00 00 00 03 00 01 00 00 00 00 00 00 00 01 00 00 00";
        var shortcuts = ShareTypes.ReadCHAR_SHORTCUTS(new ByteBuffer(Hex.Bytes(bytes)));
        Assert.Equal("char_oid=700:UInt32 spells_0={slot_no=0:SByte sc_type=1:SByte spell_slot=201:Int32} slot_flagList=[1 0 1]", Describe(shortcuts));

        (shortcuts["spellsLength"], shortcuts["slot_flagLength"]) = ((ushort)1, (ushort)3);
        var buffer = new ByteBuffer();
        ShareTypes.WriteCHAR_SHORTCUTS(buffer, shortcuts);
        Assert.Equal(bytes, Hex.Text(buffer));

        var empty = ShareTypes.ReadCHAR_SHORTCUTS(new ByteBuffer(Hex.Bytes("BC 02 00 00 00 00 00 00")));
        Assert.Equal("char_oid=700:UInt32 slot_flagList=[]", Describe(empty));
    }

    [Fact]
    public void A_region_with_two_kinds_of_text_is_25_bytes()
    {
        const string bytes = "0C 00 03 00 53 31 32 02 00 67 31 20 03 02 00 63 31 21 03 01 00 2C 01 00 00";
        var region = ShareTypes.ReadREGION_INFO(new ByteBuffer(Hex.Bytes(bytes)));
        Assert.Equal("region_id=12:UInt16 region_name=S12:String gate_realm=g1:String gate_port=800:UInt16 comm_realm=c1:String "
            + "comm_port=801:UInt16 cur_load=1:SByte is_pvp=0:SByte open_time=300:UInt32", Describe(region));

        var buffer = new ByteBuffer();
        ShareTypes.WriteREGION_INFO(buffer, region);
        Assert.Equal(bytes, Hex.Text(buffer));
    }

    [Fact]
    public void A_missing_text_is_written_empty_and_any_other_gap_is_an_error()
    {
        var region = new SampleValues(0).Make(Records.REGION_INFO);
        region["region_name"] = null;
        var buffer = new ByteBuffer();
        ShareTypes.WriteREGION_INFO(buffer, region);
        Assert.Equal("00 00", Hex.Text(buffer)[6..11]);

        buffer.Reset();
        (region["gate_realm"], region["gate_port"]) = ("g1", 800);
        Assert.Throws<InvalidCastException>(() => ShareTypes.WriteREGION_INFO(buffer, region));
        Assert.Equal("02 00 67 31", Hex.Text(buffer)[12..]);

        var cast = new SampleValues(2).Make(Records.BATTLE_CAST_INFO);
        cast["effectInfoListLength"] = (ushort)3;
        Assert.Throws<KeyNotFoundException>(() => ShareTypes.WriteBATTLE_CAST_INFO(new ByteBuffer(), cast));
        var shortcuts = new SampleValues(2).Make(Records.CHAR_SHORTCUTS);
        shortcuts["slot_flagLength"] = (ushort)3;
        Assert.Throws<ArgumentException>(() => ShareTypes.WriteCHAR_SHORTCUTS(new ByteBuffer(), shortcuts));
    }

    /// <summary>Every record, cut short and with counts that lie: it fails at once and never costs what the counts promise.</summary>
    [Fact]
    public void A_message_that_ends_too_early_fails_cheaply()
    {
        foreach (var layout in Records.All())
        {
            var buffer = new ByteBuffer();
            layout.Write(buffer, new SampleValues(1, empty: true).Make(layout));
            byte[] bytes = buffer.stream.ToArray();
            bytes.AsSpan().Fill(0xFF);
            long before = GC.GetAllocatedBytesForCurrentThread();
            Assert.Throws<EndOfStreamException>(() => layout.Read(new ByteBuffer(bytes[..^1])));
            Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 100_000, layout.Name);
        }
    }

    [Fact]
    public void Reading_300_records_allocates_little()
    {
        var records = new SampleRecords();
        records.Read();
        long before = GC.GetAllocatedBytesForCurrentThread();
        records.Read();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 450 * 1024);
    }

    /// <summary>By the operation's name, as all callers do.</summary>
    static void Write(RecordLayout layout, ByteBuffer buffer, PacketParam bag) =>
        Operation("Write" + layout.Name).CreateDelegate<Action<ByteBuffer, PacketParam>>()(buffer, bag);

    static PacketResult Read(RecordLayout layout, ByteBuffer buffer) =>
        Operation("Read" + layout.Name).CreateDelegate<Func<ByteBuffer, PacketResult>>()(buffer);

    static MethodInfo Operation(string name) => typeof(ShareTypes).GetMethod(name)!;

    static string Describe(PacketParam values) => string.Join(' ', values.ToArray().Select(pair => $"{pair.Key}={Describe(pair.Value)}"));

    static string Describe(object? value) => value switch
    {
        PacketParam nested => $"{{{Describe(nested)}}}",
        List<uint> numbers => $"[{string.Join(' ', numbers)}]",
        _ => $"{value}:{value?.GetType().Name}",
    };

    static PacketParam WithoutLengths(PacketParam values, RecordLayout layout)
    {
        var lengths = layout.Fields.Where(field => field.Type is WireType.RecordList or WireType.NumberList).Select(field => field.LengthKey);
        var result = new PacketParam();
        foreach (var (key, value) in values.ToArray().ExceptBy(lengths, pair => pair.Key))
            result[key] = value is PacketParam nested ? WithoutLengths(nested, NestedLayout(layout, key)) : value;
        return result;
    }

    static void AddLengths(PacketParam values, RecordLayout layout, int length)
    {
        foreach (var (key, value) in values.ToArray())
        {
            if (value is PacketParam nested)
                AddLengths(nested, NestedLayout(layout, key), length);
        }
        foreach (var field in layout.Fields.Where(field => field.Type is WireType.RecordList or WireType.NumberList))
            values[field.LengthKey] = (ushort)length;
    }

    static RecordLayout NestedLayout(RecordLayout layout, string key) =>
        layout.Fields.First(field => field.Record != null && (key == field.Key || key.StartsWith(field.Key + "_"))).Record!;
}
