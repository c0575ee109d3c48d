namespace Client;

/// <summary>The first question starts a pause of random length; the answer is yes once it is over, and the next question starts another.</summary>
[InContent(Name = "QVAITree.QVCheckPauseDuration")]
public sealed class QVCheckPauseDuration : ConditionTask<TreeOwner>
{
    const float None = -1;

    public Param<float> minPauseDuration = new(), maxPauseDuration = new();
    float m_pauseTime, m_destinationRechTime = None;

    protected override bool OnCheck()
    {
        if (maxPauseDuration.Value <= 0)
            return false;
        if (m_destinationRechTime == None)
            (m_destinationRechTime, m_pauseTime) = (Clock.Now, Chance.Range(minPauseDuration.Value, maxPauseDuration.Value));
        if (Clock.Now < m_destinationRechTime + m_pauseTime)
            return false;
        m_destinationRechTime = None;
        return true;
    }
}
