namespace Client;

/// <summary>
/// What has changed of the main character. The server sends a mask, one bit a field, and the new values; the rest comes
/// from the stream that the scripts write of the character they know.
/// </summary>
sealed class CharacterUpdate
{
    readonly List<sbyte> m_updateMaskVec = [];
    readonly List<uint> m_valuesVec = [];
    int fieldCount;

    /// <summary>The whole character, to be read from the start.</summary>
    public ByteBuffer Merged { get; } = new();

    /// <summary>The fields that have a new value.</summary>
    public List<int> Changed { get; } = [];

    /// <summary>The request to enter the game has been answered with this.</summary>
    public bool DropsEnterRequest { get; private set; }

    public void Read(ByteBuffer body)
    {
        m_updateMaskVec.Clear();
        m_valuesVec.Clear();
        body.ReadUInt64();
        fieldCount = body.ReadInt();
        for (int count = body.ReadShort(); count > 0; count--)
            m_updateMaskVec.Add(body.ReadSByte());
        for (int count = body.ReadShort(); count > 0; count--)
            m_valuesVec.Add(body.ReadUInt32());
        body.ReadSByte();
        DropsEnterRequest = body.ReadSByte() == 1;
        body.ReadSByte();
    }

    /// <param name="fieldsWithNumber">Fields with an int16 before their value, which never changes.</param>
    public void Merge(ByteBuffer old, List<int> fieldsWithNumber)
    {
        Merged.Reset();
        Changed.Clear();
        int next = 0;
        for (int field = 0; field < fieldCount; field++)
        {
            if (fieldsWithNumber.Contains(field))
                Merged.WriteShort(old.ReadShort());
            uint value = old.ReadUInt32();
            if (HasChanged(field))
            {
                if (next < m_valuesVec.Count)
                {
                    value = m_valuesVec[next];
                    Changed.Add(field);
                }
                else
                {
                    LogUtil.LogError($"Try to get value from Values Vector by index :{next}.   But length is :{m_valuesVec.Count}");
                }
                next++;
            }
            Merged.WriteUInt32(value);
        }
        Merged.ResetPosition();
    }

    bool HasChanged(int field) => (m_updateMaskVec[field / 8] >> field % 8 & 1) != 0;
}
