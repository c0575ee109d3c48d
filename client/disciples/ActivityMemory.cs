namespace Client;

/// <summary>What a disciple rests from, and what he is to do before he decides by himself again.</summary>
sealed class ActivityMemory
{
    /// <param name="coolTime">Seconds.</param>
    /// <param name="endExcuteTime">Server time at which it ended and the rest began.</param>
    readonly record struct AIExcuteCooldown(E_AIType aiType, int coolTime, int endExcuteTime);

    static readonly List<E_AIType> Resting = [];

    readonly List<AIExcuteCooldown> m_aiCooldownList = [];
    readonly Queue<E_AIType> m_sequeExcuteAIQue = [];

    public bool IsHasQueExcuteAI() => m_sequeExcuteAIQue.Count > 0;

    public void AddAICooldown(E_AIType aiType, int coolTime) => m_aiCooldownList.Add(new(aiType, coolTime, Util.GetServerTime()));

    /// <summary>May name one twice. The list is everybody's, and holds until the next one is asked.</summary>
    public List<E_AIType> GetCooldownAIList()
    {
        int now = Util.GetServerTime();
        Resting.Clear();
        for (int i = m_aiCooldownList.Count - 1; i >= 0; i--)
        {
            var rest = m_aiCooldownList[i];
            if (now - rest.endExcuteTime >= rest.coolTime)
                m_aiCooldownList.RemoveAt(i);
            else
                Resting.Add(rest.aiType);
        }
        return Resting;
    }

    public bool TryDeqSequeExcuteAI(out E_AIType aiType) => m_sequeExcuteAIQue.TryDequeue(out aiType) && aiType != E_AIType.None;

    /// <param name="first">Comes before the others, whose order is left to chance.</param>
    public void SetSequence(E_AIType? first, ReadOnlySpan<E_AIType> others)
    {
        m_sequeExcuteAIQue.Clear();
        if (first is { } leading)
            m_sequeExcuteAIQue.Enqueue(leading);
        var order = others.ToArray();
        for (int i = order.Length - 1; i > 0; i--)
        {
            int other = Chance.Range(0, i + 1);
            (order[i], order[other]) = (order[other], order[i]);
        }
        foreach (var aiType in order)
            m_sequeExcuteAIQue.Enqueue(aiType);
    }

    public void Clear()
    {
        m_aiCooldownList.Clear();
        m_sequeExcuteAIQue.Clear();
    }
}
