namespace Practice;

/// <summary>
/// One family of messages and what stands behind it. Everything is called one after another, never from two threads at once.
/// </summary>
abstract class Service
{
    readonly Dictionary<(ServerRole, MessageId), Action<Visitor, ByteBuffer>> answers = [];

    /// <summary>Whether the message is one of this family; if so, it has been answered.</summary>
    public bool Answer(Visitor visitor, int id, ByteBuffer body)
    {
        if (!answers.TryGetValue((visitor.Role, (MessageId)id), out var answer))
            return false;
        answer(visitor, body);
        return true;
    }

    /// <summary>Somebody has come in through the gate and must be told what there is.</summary>
    public virtual void Welcome(Visitor visitor) { }

    /// <summary>A second has passed.</summary>
    public virtual void Step() { }

    protected void On(ServerRole role, MessageId id, Action<Visitor, ByteBuffer> answer) => answers.Add((role, id), answer);
}

/// <summary>A request that makes no sense and has changed nothing. The player reads the text.</summary>
sealed class RefusedException(string text) : Exception(text);
