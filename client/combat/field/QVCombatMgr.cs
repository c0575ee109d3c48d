namespace Client;

/// <summary>
/// The fight in the current scene: who stands where, which effects it shows, and the blows that are on their way. The
/// next scene's fight begins with a new one.
/// </summary>
public sealed partial class QVCombatMgr : Component
{
    static QVCombatMgr? m_instance;

    ushort m_playerCount;

    static QVCombatMgr() => App.OnReset(() => m_instance = null);

    public static QVCombatMgr Instance => m_instance.OrNull() ?? Make();

    /// <summary>Asks without making one.</summary>
    public static bool IsNull => !m_instance.IsAlive();

    /// <summary>Blows that are still on their way never land.</summary>
    public static new void Destroy() => m_instance.OrNull()?.Object.DestroyNow();

    /// <summary>So many disciples set out for their places.</summary>
    public void SetMoveingPlayerCombatUnit(ushort count) => m_playerCount = count;

    /// <summary>One of them has arrived.</summary>
    public void EndMoveingPlayerCombatUnit()
    {
        if (m_playerCount == 0)
            return;
        if (--m_playerCount == 0)
            MsgEvent.Broadcast(Event_Name.OnMovePlayersCombatUnitEnd);
    }

    public void PlayCommonAudio(string soundName) => MsgEvent.Broadcast(Event_Name.OnPlaySoundEffectAtPoint, soundName, false);

    protected override void OnDestroyed()
    {
        if (m_instance == this)
            m_instance = null;
        EndLineUps();
    }

    static QVCombatMgr Make()
    {
        var holder = new SceneObject(nameof(QVCombatMgr));
        holder.KeepAcrossScenes();
        return m_instance = holder.Add<QVCombatMgr>();
    }
}
