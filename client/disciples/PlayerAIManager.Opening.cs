namespace Client;

// Which activities are still closed, and what opens them.
sealed partial class PlayerAIManager
{
    const int OpeningRow = 601;

    enum E_AIOpenCondiType : sbyte { None = 0, SchoolLevel = 1, CompleteTask = 2, Manual = 10 }

    readonly record struct AIOpenCondiStruct(E_AIType aiType, E_AIOpenCondiType openCondiType, int openParam);

    readonly Dictionary<E_AIType, AIOpenCondiStruct> m_notOpenAIStructsDict = [];
    bool m_isInitConfig;

    /// <summary>What has opened once stays open until the logout.</summary>
    [LuaBound]
    public bool IsOpenAI(E_AIType aiType)
    {
        if (!m_notOpenAIStructsDict.TryGetValue(aiType, out var closed))
            return true;
        bool isOpen = closed.openCondiType switch
        {
            E_AIOpenCondiType.SchoolLevel => QVGlobalData.Instance.schoolLevel >= closed.openParam,
            E_AIOpenCondiType.CompleteTask => Util.CallMethod("TaskManager.GetTaskIsFinish", closed.openParam) is [true, ..],
            _ => false,
        };
        if (isOpen)
            m_notOpenAIStructsDict.Remove(aiType);
        return isOpen;
    }

    /// <summary>Nobody looks for a team until <see cref="OpenJoiningTeamAI"/>.</summary>
    public void UnopenJoiningTeamAI() =>
        m_notOpenAIStructsDict.TryAdd(E_AIType.JoinTeam, new(E_AIType.JoinTeam, E_AIOpenCondiType.Manual, 0));

    public void OpenJoiningTeamAI() => m_notOpenAIStructsDict.Remove(E_AIType.JoinTeam);

    void ForgetOpening()
    {
        m_notOpenAIStructsDict.Clear();
        m_isInitConfig = false;
    }

    void InitConfig()
    {
        if (m_isInitConfig)
            return;
        m_isInitConfig = true;
        Trees.Global.Set("MainSceneID", GameConst.MainSceneID);
        foreach (int[] entry in DataTableMgr.GetParameterEntries(OpeningRow, 0, 1, 2))
        {
            var type = (E_AIType)entry[0];
            m_notOpenAIStructsDict.TryAdd(type, new(type, (E_AIOpenCondiType)entry[1], entry[2]));
        }
    }
}
