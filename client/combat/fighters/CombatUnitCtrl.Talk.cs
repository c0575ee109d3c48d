namespace Client;

// What units say, at random or because somebody wants it. It is shown in the school only.
public partial class CombatUnitCtrl
{
    const float TalkDuration = 3;

    int m_startDialogId, m_endDialogId;

    /// <summary>Says one of the texts from one number to before the other, again and again.</summary>
    /// <param name="startId">The number of a text in the tables, as is endId.</param>
    /// <param name="intervalTime">In seconds.</param>
    public void StartDialog(int startId, int endId, float intervalTime)
    {
        (m_startDialogId, m_endDialogId) = (startId, endId);
        if (startId > 0 && endId > 0 && intervalTime > 0)
            CallEvery(nameof(UpdateDialogContent), intervalTime, intervalTime);
    }

    /// <summary>Says a text, or the one with this number.</summary>
    public void UpdateSpecDialog(int textId, float duration) => UpdateSpecDialog(TextOf(textId), duration);

    /// <param name="duration">In seconds; -1 for the usual time.</param>
    public void UpdateSpecDialog(string content, float duration) =>
        HeadUnitInfoMgr.Instance.UpdateSpecDialogInfo(uuid, content, duration, true, false);

    /// <summary>Closes the bubble; the next text comes in its time.</summary>
    public void StopDialog() => HeadUnitInfoMgr.Instance.StopDialogInfo(uuid);

    [ByName]
    void UpdateDialogContent()
    {
        if (HeadUnitInfoMgr.Instance.IsCanTalk() && HeadUnitInfoMgr.Instance.ContainsKey(uuid))
            UpdateSpecDialog(TextOf(Chance.Range(m_startDialogId, m_endDialogId)), TalkDuration);
    }

    static string TextOf(int textId) => LuaHelper.GetDataTableManager()!.GetValueByTextTemplate(textId);
}
