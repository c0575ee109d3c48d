namespace Client;

// A banquet in the school: three tables, at the head of each the host. They stand as long as it lasts, and come back with the school.
public sealed partial class ActivityMgr
{
    const int MAX_IMM_BANQUEST_COUNT = 3;
    const string Table = "ImmortalityBanquest";

    static readonly Vector3[] TablePlaces = [new(-81.69f, 2.79f, 127.18f), new(-95.88f, 2.7f, 125.78f), new(-88.69f, 2.72f, 135.81f)];

    readonly SceneObject?[] m_immBanquestModels = new SceneObject?[MAX_IMM_BANQUEST_COUNT];

    /// <summary>The models of the guests, table by table; 0 for one whom the scripts choose.</summary>
    readonly List<int>[] guests = [[], [], []];

    bool isStartImmBanquest, m_bLoadImmBanquest;

    /// <summary>Tables that cannot be had are not asked for again. Those whose load a change of scenes has ended are.</summary>
    bool hasNoTables;

    public uint immBanquestOwnerCharOid { get; private set; }

    /// <summary>In the server's time.</summary>
    public uint immBanquestEndTime { get; private set; }

    int guestCount;

    /// <summary>In the player's own school.</summary>
    public void StartImmBanquest(int memberCnt, Queue<int>? memberModelIds) =>
        StartImmBanquest(QVGlobalData.Instance.charOid, QVGlobalData.Instance.schoolparty_endtime, memberCnt, memberModelIds);

    /// <param name="memberCnt">Guests; the host comes on top.</param>
    /// <param name="memberModelIds">Emptied. Guests without one look as the scripts choose.</param>
    public void StartImmBanquest(uint charOid, uint endTime, int memberCnt, Queue<int>? memberModelIds)
    {
        if (isStartImmBanquest)
            return;
        (isStartImmBanquest, hasNoTables) = (true, false);
        (immBanquestOwnerCharOid, immBanquestEndTime, guestCount) = (charOid, endTime, memberCnt);
        for (int table = MAX_IMM_BANQUEST_COUNT - 1; table >= 0; table--)
        {
            guests[table].Clear();
            // the last table takes the first one left over, the middle one the second
            int share = memberCnt / MAX_IMM_BANQUEST_COUNT + (memberCnt % MAX_IMM_BANQUEST_COUNT + table >= MAX_IMM_BANQUEST_COUNT ? 1 : 0);
            while (guests[table].Count < share)
                guests[table].Add(memberModelIds?.TryDequeue(out int modelId) == true ? modelId : 0);
            SitDown(table);
        }
    }

    /// <summary>Somebody comes while it lasts.</summary>
    /// <param name="tempId">His model.</param>
    public void AddNewBanquestMember(uint charOid, int tempId)
    {
        if (!isStartImmBanquest)
            return;
        if (charOid != immBanquestOwnerCharOid)
            guestCount++;
        int table = guestCount % 2 == 0 ? 1 : guestCount % 4 == 1 ? 0 : 2;
        guests[table].Add(tempId);
        TableAt(table)?.AddNewMember(true, tempId);
    }

    public void EndImmBanquest()
    {
        StopBanquet();
        for (int table = 0; table < MAX_IMM_BANQUEST_COUNT; table++)
        {
            m_immBanquestModels[table].OrNull()?.DestroyNow();
            m_immBanquestModels[table] = null;
        }
    }

    /// <summary>Ends it too, but keeps the tables for the next one.</summary>
    public void ClearImmBanquestMember(bool isHide)
    {
        StopBanquet();
        for (int table = 0; table < MAX_IMM_BANQUEST_COUNT; table++)
        {
            TableAt(table)?.Clear();
            m_immBanquestModels[table].OrNull()?.SetActive(!isHide);
        }
    }

    void StopBanquet()
    {
        (isStartImmBanquest, immBanquestOwnerCharOid, guestCount) = (false, 0, 0);
        foreach (var seated in guests)
            seated.Clear();
    }

    ImmBanquestCtrl? TableAt(int table) => m_immBanquestModels[table].OrNull()?.Get<ImmBanquestCtrl>();

    void SitDown(int table)
    {
        if (TableAt(table) is not { } seats)
            return;
        seats.Object.SetActive(true);
        seats.InitBanquestMember(guests[table].Count, new Queue<int>(guests[table]));
    }

    /// <summary>One table at a time, and only where the school is.</summary>
    void SetUpTables()
    {
        if (!isStartImmBanquest || m_bLoadImmBanquest || hasNoTables || !IsInSchool())
            return;
        int missing = Array.FindLastIndex(m_immBanquestModels, static table => !table.IsAlive());
        if (missing >= 0)
            LoadTable(missing);
    }

    // apart from the above, which runs in every frame: what a load remembers is allocated where its method begins
    void LoadTable(int missing)
    {
        m_bLoadImmBanquest = true;
        ModelLoad.Start(Table, isWanted: () => isStartImmBanquest && IsInSchool() && !m_immBanquestModels[missing].IsAlive(),
            missing: () => hasNoTables = !LuaHelper.GetSceneManager()!.isCutScene, ended: () => m_bLoadImmBanquest = false, arrived: table =>
            {
                m_immBanquestModels[missing] = table;
                table.Transform.Position = TablePlaces[missing];
                table.GetOrAdd<ImmBanquestCtrl>();
                SitDown(missing);
            });
    }

    static bool IsInSchool() => LuaHelper.GetSceneManager() is { isEnterGame: true, sceneType: E_SceneType.Main };
}
