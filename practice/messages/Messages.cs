namespace Practice;

/// <summary>Messages that several services send.</summary>
static class Messages
{
    public static void Send(this Visitor visitor, MessageId id, Action<ByteBuffer>? write = null) => visitor.Send((int)id, write);

    /// <summary>A count and the records.</summary>
    public static void WriteList(this ByteBuffer buffer, params IReadOnlyCollection<StoredRecord> records)
    {
        buffer.WriteUInt16((ushort)records.Count);
        foreach (var record in records)
            record.Write(buffer);
    }

    /// <summary>The main character's numbers, all of them or the ones that have changed.</summary>
    /// <param name="isAnswer">It answers the request to enter the game, and the client stops waiting.</param>
    public static void SendCharacter(this Visitor visitor, bool isAnswer = false, params CharacterField[] changed)
    {
        var character = visitor.Character!;
        var fields = changed.Length > 0 ? changed.Order().ToArray() : [.. Enumerable.Range(0, (int)CharacterField.Count).Cast<CharacterField>()];
        visitor.Send(MessageId.CharacterUpdate, body =>
        {
            body.WriteUInt64(0);
            body.WriteInt((int)CharacterField.Count);
            body.WriteShort(1); // one byte of mask
            body.WriteSByte((sbyte)fields.Aggregate(0, (mask, field) => mask | 1 << (int)field));
            body.WriteShort((short)fields.Length);
            foreach (var field in fields)
                body.WriteUInt32(character[field]);
            body.WriteSByte(0);
            body.WriteSByte((sbyte)(isAnswer ? 1 : 0));
            body.WriteSByte(0);
        });
    }
}
