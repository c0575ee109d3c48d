namespace Tests.Protocol;

/// <summary>300 records of ten fields, one of them a list of two, as bags and as bytes.</summary>
public sealed class SampleRecords
{
    public const int Count = 300;

    static readonly RecordLayout Layout = new("SAMPLE",
        new RecordField("m_char_oid", WireType.UInt32),
        new RecordField("m_char_name", WireType.String),
        new RecordField("m_face_id", WireType.Int32),
        new RecordField("m_school_level", WireType.Int32),
        new RecordField("m_boundary_level", WireType.Int32),
        new RecordField("m_silver_output", WireType.UInt64),
        new RecordField("m_linggu_output", WireType.UInt64),
        new RecordField("m_last_time", WireType.UInt32),
        new RecordField("m_is_online", WireType.Int32),
        new RecordField("m_effects", WireType.RecordList, Records.BATTLE_CAST_EFFECT_INFO));

    readonly ByteBuffer bytes = new();
    readonly List<PacketParam> bags = [.. Enumerable.Range(0, Count).Select(MakeBag)];
    readonly List<PacketResult> results = new(Count);

    public SampleRecords() => Write();

    public void Write()
    {
        bytes.ResetPosition();
        foreach (var bag in bags)
            Layout.Write(bytes, bag);
    }

    public void Read()
    {
        bytes.ResetPosition();
        results.Clear();
        for (int i = 0; i < Count; i++)
            results.Add(Layout.Read(bytes));
    }

    static PacketParam MakeBag(int number) => new()
    {
        ["m_char_oid"] = (uint)number, ["m_char_name"] = "弟子" + number, ["m_face_id"] = 3, ["m_school_level"] = 12,
        ["m_boundary_level"] = 4, ["m_silver_output"] = 123_456UL, ["m_linggu_output"] = 7UL, ["m_last_time"] = 1_700_000_000u,
        ["m_is_online"] = 1, ["m_effectsLength"] = (ushort)2, ["m_effects_0"] = MakeEffect(2), ["m_effects_1"] = MakeEffect(4),
    };

    static PacketParam MakeEffect(sbyte target) => new() { ["target"] = target, ["castResult"] = (sbyte)1, ["castValue"] = -150 };
}
