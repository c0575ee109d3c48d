namespace Client;

/// <summary>
/// A building of the school as the server describes it. A record from the pool keeps the uid, template, level and name of
/// its last use until they are set.
/// </summary>
[LuaBound]
public partial class BuildData : UnitData, ICloneable
{
    /// <summary>Cells of buildings in the storage box are this or lower.</summary>
    public const int StoredFrom = -9999;

    /// <summary>Types of records that the host makes itself.</summary>
    public const int LockedArea = -1, WallGroup = -100;

    static readonly LinkedList<BuildData> _objects = [];
    static readonly BuildData Blank = new();

    /// <summary>The cell that it stands on.</summary>
    public int gridIndex;
    /// <summary>Rows of cells that it stands on.</summary>
    public int rowCount;
    /// <summary>Columns of cells that it stands on.</summary>
    public int columCount;
    /// <summary>Whose building it is.</summary>
    public uint charOid;
    public Vector3 scale = Vector3.One;
    /// <summary>In degrees, by quarter turns.</summary>
    public int rotationAngle;
    public BuildState buildState;
    /// <summary>When the harvest is ripe, in server time.</summary>
    public uint produceTime;
    /// <summary>When the work on it ends, by the server's clock; 0 while nobody works on it.</summary>
    public uint completeTime;
    /// <summary>Server time at which the field was sown; 0 while it lies empty.</summary>
    public uint farmlastproducetime;
    /// <summary>What grows there; 0 for nothing.</summary>
    public uint farmseedid;
    /// <summary>How many seeds are in the ground.</summary>
    public int farmseedcnt;
    /// <summary>How much there is to harvest.</summary>
    public int storage;
    /// <summary>A visitor may take something from it.</summary>
    public bool cansteal;
    /// <summary>It belongs to a school that the player visits.</summary>
    public bool isPayavisit;
    /// <summary>On a visit, whose school it belongs to.</summary>
    public uint payavisitCharOid;
    /// <summary>It stays where it is.</summary>
    public bool isNotCanMove;
    public int modelId;
    /// <summary>1: function buildings, 2: decorations and wall pieces.</summary>
    public int buildCategory;
    /// <summary>What it is for: a number of BUILDING_NAME_ID.</summary>
    public int buildTypeId;
    /// <summary>It lies in the box and not on the map.</summary>
    public bool isStorage;
    /// <summary>Place in the player's own layout while a template is shown.</summary>
    public int cusGridIndex;
    /// <summary>Degrees, to go with that place.</summary>
    public int cusRotationAngle;
    /// <summary>It belongs to a layout that is on trial.</summary>
    public bool isTemplateLayout;

    [LuaHidden]
    public bool IsFunctionBuilding => buildCategory == (int)BUILDING_CATEGORY.BC_FUNCTION_BUILDING;

    [LuaHidden]
    public bool IsDecoration => buildCategory == (int)BUILDING_CATEGORY.BC_DECORATE_BUILDING;

    [LuaHidden]
    public bool IsFarm => buildTypeId == (int)BUILDING_NAME_ID.BN_FARM;

    static BuildData() => App.OnReset(ClearPool);

    public BuildData() => unitType = E_UnitType.Building;

    /// <summary>A record out of the pool, or a new one.</summary>
    public static BuildData CreateObject()
    {
        lock (_objects)
        {
            if (_objects.First is not { } first)
                return new BuildData();
            _objects.RemoveFirst();
            return first.Value;
        }
    }

    /// <summary>Gives a record back; one that lies in the pool already stays where it is.</summary>
    public static void ReclaimObject(BuildData item)
    {
        lock (_objects)
        {
            if (_objects.Contains(item))
                return;
            item.Reset();
            _objects.AddLast(item);
        }
    }

    /// <summary>Whether the record lies in the pool.</summary>
    public static bool HasObject(BuildData item)
    {
        lock (_objects)
            return _objects.Contains(item);
    }

    public static void ClearPool()
    {
        lock (_objects)
            _objects.Clear();
    }

    /// <summary>Empties all but uid, template, level and name.</summary>
    public void Reset() => TakeAll(Blank);

    public int GetStateValue() => (int)buildState;

    /// <summary>Cell, footprint, level, last harvest and own layout are the caller's to set.</summary>
    public virtual object Clone()
    {
        var copy = new BuildData { uid = uid, tempId = tempId, name = name };
        copy.TakeAll(this);
        copy.gridIndex = copy.cusGridIndex = copy.cusRotationAngle = copy.rowCount = copy.columCount = 0;
        copy.farmlastproducetime = 0;
        return copy;
    }

    public override string ToString() =>
        $"建筑ID:{tempId} 名称：{name} 等级：{level} Index:{gridIndex} 目标建造/升级时间：{completeTime} State:{buildState} 所属角色：{charOid}";
}

/// <summary>The two kinds of buildings.</summary>
[LuaBound]
public enum BUILDING_CATEGORY { BC_FUNCTION_BUILDING = 1, BC_DECORATE_BUILDING = 2 }

/// <summary>What a building is for: "nBuildTypeId" in the table of buildings, which has the names in Chinese.</summary>
[LuaBound]
public enum BUILDING_NAME_ID
{
    BN_UNKNOWN, BN_LINGYUNDIAN, BN_BAICAOLU, BN_LIANQIFANG, BN_LINGSHOUYUAN, BN_MAOLU, BN_BAIJITANG, BN_CANGJINGGE,
    BN_PAIMAIHANG, BN_ZHENBAOGE, BN_XUANJIAFANG, BN_FARM, BN_LINGSHIKUANG, BN_YUANQITAN, BN_TIANJIGE, BN_FUSHEN,
    BN_LINGCHONGYUAN,
    BN_DECORATE = 30, BN_MAX,
}
