namespace Client;

/// <summary>The fight that is going on: who still stands on each side.</summary>
public sealed partial class TranscriptMgr : Component
{
    static TranscriptMgr? _instance;

    internal ushort m_playerCount, m_robotCount;

    static TranscriptMgr() => App.OnReset(() => _instance = null);

    public static TranscriptMgr Instance
    {
        get
        {
            if (_instance.OrNull() is { } known)
                return known;
            var holder = new SceneObject("TranscriptManager");
            holder.KeepAcrossScenes();
            return _instance = holder.Add<TranscriptMgr>();
        }
    }

    public ushort GetPlayerLiveCount() => m_playerCount;

    public ushort GetRobotLiveCount() => m_robotCount;
}
