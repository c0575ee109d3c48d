namespace Client;

/// <summary>
/// Lets everybody with senses notice what can be noticed, once a frame. Only objects of the content carry either; both report
/// here when they start.
/// </summary>
public sealed class QVTriggerSystemMgr : Component
{
    static QVTriggerSystemMgr? m_instance;

    readonly List<QVSensor> m_currentSensorList = [];
    readonly List<QVTrigger> m_currentTriggerList = [];

    static QVTriggerSystemMgr() => App.OnReset(() => m_instance = null);

    /// <summary>It ends with its scene.</summary>
    public static QVTriggerSystemMgr GetInstance() =>
        m_instance.OrNull() ?? (m_instance = new SceneObject("QVTriggerSystem").Add<QVTriggerSystemMgr>());

    public void RegisterTrigger(QVTrigger trigger) => m_currentTriggerList.Add(trigger);

    public void UnRegisterTrigger(QVTrigger trigger) => m_currentTriggerList.Remove(trigger);

    public void RegisSensor(QVSensor sensor) => m_currentSensorList.Add(sensor);

    public void UnRegisterSensor(QVSensor sensor) => m_currentSensorList.Remove(sensor);

    protected override void OnFrame()
    {
        m_currentTriggerList.RemoveAll(static trigger => !trigger.IsAlive() || trigger.bToBeRemoved);
        m_currentSensorList.RemoveAll(static sensor => !sensor.IsAlive());
        // by number: whoever notices something may bring more of them into the scene
        for (int i = 0; i < m_currentTriggerList.Count; i++)
            m_currentTriggerList[i].InternalUpdate();
        for (int i = 0; i < m_currentSensorList.Count; i++)
        {
            for (int k = 0; k < m_currentTriggerList.Count; k++)
                m_currentTriggerList[k].Try(m_currentSensorList[i]);
        }
    }
}
