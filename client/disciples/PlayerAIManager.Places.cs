namespace Client;

// Where activities take place: the doors of buildings, their shopkeepers, and the places of those who are healing.
sealed partial class PlayerAIManager
{
    const float YardHeight = 1.54f, FieldHeight = 0.64f, HealHeight = 0.098f;
    const int m_healPointGridIndex = 45998, m_healPointColumn = 9, m_healPointRow = 4;

    readonly Dictionary<BUILDING_NAME_ID, Vector3> m_buildIndoorEnterPosDict = [];
    readonly Dictionary<E_AIType, Vector3> m_buildMainNPCPosDict = [];
    readonly Dictionary<SceneObject, int> m_healPointPlayesDict = [];
    readonly Queue<int> m_freeHealPointList = [];
    int m_curHealPointPlayerCount;

    public Vector3 GetIndoorEnterPos(E_AIType aiType) => GetIndoorEnterPos(Activity.Of(aiType).Place);

    /// <summary>The door of a building: where it has told it is, or else where its table puts it. Indoors only told ones count.</summary>
    public Vector3 GetIndoorEnterPos(BUILDING_NAME_ID nameId)
    {
        if (!m_buildIndoorEnterPosDict.TryGetValue(nameId, out var door) && !TryFindInTable(nameId, out door))
            return Vector3.Zero;
        return TryGetBuildingYPos(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, nameId, out float posY) ? door with { Y = posY } : door;
    }

    public bool TryGetBuildingYPos(BUILDING_CATEGORY category, BUILDING_NAME_ID nameId, out float posY)
    {
        var building = BuildDataMgr.Instance.FindInTable((int)category, (int)nameId) is { } build ? Buildings.Instance.Find(build.uid) : null;
        posY = building?.Transform.Position.Y ?? 0;
        return building != null;
    }

    /// <summary>The ground below a building has changed its height.</summary>
    public void ChangeIndoorEnterPosY(BuildData? buildData, float posY)
    {
        if (buildData is { IsDecoration: false } && m_buildIndoorEnterPosDict.TryGetValue((BUILDING_NAME_ID)buildData.buildTypeId, out var door))
            m_buildIndoorEnterPosDict[(BUILDING_NAME_ID)buildData.buildTypeId] = door with { Y = posY };
    }

    /// <summary>Where the shopkeeper of an activity stands, or will stand.</summary>
    public Vector3 GetBuildMainNPCPos(E_AIType aiType)
    {
        if (m_buildMainNPCPosDict.TryGetValue(aiType, out var known))
            return known;
        var activity = Activity.Of(aiType);
        if (FindShopkeeper(activity) is { } shopkeeper)
            return m_buildMainNPCPosDict[aiType] = shopkeeper.Position;
        foreach (var (uid, building) in Buildings.Instance.Objects)
        {
            if (building.IsAlive() && building.Transform.ChildCount > 0
                && BuildDataMgr.Instance.TryGetData(uid, out var record) && record!.buildTypeId == (int)activity.Place
                && Util.FindChild(building.Transform.Child(0), "npcPoint", true) is { } point)
                return point.Position;
        }
        return Vector3.Zero;
    }

    /// <summary>Where somebody stands who is being served: in front of the shopkeeper, beside others.</summary>
    public Vector3 GetCustomerPos(E_AIType aiType) => FindShopkeeper(Activity.Of(aiType)) is { } shopkeeper
        ? shopkeeper.Position + Vector3.Transform(new Vector3(Chance.Range(-2.2f, 2.2f), 0, Chance.Range(1.3f, 3.2f)), shopkeeper.Rotation)
        : GetBuildMainNPCPos(aiType);

    /// <summary>A place to be healed at. When all are taken, the last one is shared.</summary>
    public Vector3 GetHealCenterPoint(SceneObject go)
    {
        if (m_freeHealPointList.TryDequeue(out int free))
            m_curHealPointPlayerCount = free;
        else if (m_curHealPointPlayerCount < m_healPointColumn * m_healPointRow)
            m_curHealPointPlayerCount++;
        m_healPointPlayesDict.TryAdd(go, m_curHealPointPlayerCount);

        int place = m_curHealPointPlayerCount;
        var grid = GridManager.Instance;
        int row = grid.GetRowByIndex(m_healPointGridIndex) + 1 - place % m_healPointRow;
        int column = grid.GetColumnByIndex(m_healPointGridIndex) + (place + m_healPointRow - 1) / m_healPointRow - 1;
        return grid.GetWorldCenterPosByIndex(grid.GetGridIndex(row, column)) with { Y = HealHeight };
    }

    public void RemoveHealPointByGo(SceneObject go)
    {
        if (m_healPointPlayesDict.Remove(go, out int place))
            m_freeHealPointList.Enqueue(place);
    }

    void UpdateIndoorEnterPos(int nameId, Vector3 enterPos)
    {
        m_buildIndoorEnterPosDict[(BUILDING_NAME_ID)nameId] = enterPos;
        if (Activity.In((BUILDING_NAME_ID)nameId) is { } activity && FindShopkeeper(activity) is { } shopkeeper)
            m_buildMainNPCPosDict[activity.Type] = shopkeeper.Position;
    }

    Transform? FindShopkeeper(Activity activity)
    {
        foreach (var person in BuildingNpcs.Instance.Objects.Values)
        {
            if (person.IsAlive() && person.Get<NpcCombatCtrl>()?.unitData.tempId == activity.ShopNpc)
                return person.Transform;
        }
        return null;
    }

    bool TryFindInTable(BUILDING_NAME_ID nameId, out Vector3 door)
    {
        door = default;
        using var rows = SceneMgr.sceneID == GameConst.MainSceneID ? DataTableMgr.GetAllData("BuildingTemplate") : null;
        foreach (var (_, value) in rows?.Pairs().OrderBy(pair => Convert.ToInt64(pair.Key)).AsEnumerable() ?? [])
        {
            using var row = value as LuaTable;
            if (row == null || door != default || row.Get<int?>("nBuildCateGory") != 1 || row.Get<int?>("nBuildTypeId") != (int)nameId)
                continue;
            door = GridManager.Instance.GetWorldCenterPos(row.Get<int?>("nGridIndex") ?? 0, ModelPointAnchor.Center) with
            {
                Y = nameId is BUILDING_NAME_ID.BN_FARM or BUILDING_NAME_ID.BN_CANGJINGGE ? FieldHeight : YardHeight,
            };
        }
        return door != default;
    }

    void ForgetPlaces()
    {
        m_buildIndoorEnterPosDict.Clear();
        ForgetHealPoints();
    }

    void ForgetHealPoints()
    {
        m_curHealPointPlayerCount = 0;
        m_healPointPlayesDict.Clear();
        m_freeHealPointList.Clear();
    }
}
