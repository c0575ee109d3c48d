namespace Practice;

/// <summary>
/// The buildings of one character. What cannot be done is refused and changes nothing. Whether a place is free is the
/// client's matter: it saves a row that has moved by one cell piece by piece.
/// </summary>
sealed class School
{
    const string Buildings = "BuildingTemplate", Items = "ItemTemplate";
    const uint Decoration = 2, Farm = 11;
    const int Harvest = 5, StoredFrom = -9999;

    public static readonly LineForm Form = LineForm.Of("building", () => new StoredRecord(Records.BUILDING_INSTANCE), plain: 2, needed: 2, known: "",
        ("name", "m_build_uuid"), ("template", "m_build_id"), ("cell", "m_build_pos"), ("rotation", "m_build_rotation"), ("ready-at", "m_build_completetime"),
        ("seed", "m_build_farmseedid"), ("planted-at", "m_build_farmlastproducetime"), ("ripe-at", "m_build_producetime"), ("storage", "m_build_storage"));

    readonly List<StoredRecord> buildings = [];
    int lastNumber;

    public IReadOnlyList<StoredRecord> All => buildings;

    /// <summary>Gives the reason when it cannot stand there.</summary>
    public string? Add(StoredRecord building)
    {
        uint id = building.Get<uint>("m_build_id"), seed = building.Get<uint>("m_build_farmseedid");
        string uid = building.Get<string>("m_build_uuid");
        int cell = building.Get<int>("m_build_pos");
        if (!Tables.Has(Buildings, id))
            return $"no building has the number {id}";
        if (seed != 0 && !Tables.Has(Items, seed))
            return $"no seed has the number {seed}";
        if (!IsPlace(cell))
            return $"the map has no cell {cell}; the storage box begins at {StoredFrom} and goes down";
        if (buildings.Exists(one => one.Get<string>("m_build_uuid") == uid))
            return $"there is another building \"{uid}\"";
        buildings.Add(building);
        lastNumber++;
        return null;
    }

    public StoredRecord Construct(uint id, int cell, int rotation, uint now)
    {
        if (!Tables.Has(Buildings, id) || !Tables.Has(Buildings, id + 1) || Tables.Get(Buildings, id, "iBuildLevel") != 0)
            throw new RefusedException("没有这种建筑");
        if (!Ground.Has(cell))
            throw new RefusedException("这里不能建造");
        var building = new StoredRecord(Records.BUILDING_INSTANCE)
        {
            ["m_build_uuid"] = NewName(),
            ["m_build_id"] = id,
            ["m_build_pos"] = cell,
            ["m_build_rotation"] = rotation,
            ["m_build_completetime"] = now + Tables.Get(Buildings, id, "nUpgradeTime"),
        };
        buildings.Add(building);
        return building;
    }

    public StoredRecord Move(int from, uint id, int to, int rotation)
    {
        var building = At(from, id);
        if (!IsPlace(to))
            throw new RefusedException("这里不能建造");
        Put(building, to, rotation);
        return building;
    }

    /// <summary>
    /// Arranges everything anew. Decorations that are not named take the places of added ones, which are made where there are
    /// too few; the rest goes into the storage box.
    /// </summary>
    public void Arrange(PacketResult[] moved, PacketResult[] added)
    {
        var named = moved.Select(wish => At(wish.Get<int>("m_move_fromposition"), wish.Get<uint>("m_move_buildid"))).ToArray();
        if (!Array.TrueForAll(added, wish => IsDecoration(wish.Get<uint>("m_create_buildid"))))
            throw new RefusedException("没有这种装饰");
        if (!moved.All(wish => IsPlace(wish.Get<int>("m_move_toposition"))) || !added.All(wish => IsPlace(wish.Get<int>("m_create_position"))))
            throw new RefusedException("这里不能建造");
        var idle = buildings.Except(named).Where(building => IsDecoration(building.Get<uint>("m_build_id"))).ToList();
        for (int i = 0; i < moved.Length; i++)
            Put(named[i], moved[i].Get<int>("m_move_toposition"), moved[i].Get<int>("m_move_rotation"));
        foreach (var wish in added)
        {
            var (id, cell) = (wish.Get<uint>("m_create_buildid"), wish.Get<int>("m_create_position"));
            var building = idle.Where(one => one.Get<uint>("m_build_id") == id).MinBy(one => Math.Abs(one.Get<int>("m_build_pos") - cell));
            if (building == null)
                buildings.Add(building = new StoredRecord(Records.BUILDING_INSTANCE) { ["m_build_uuid"] = NewName(), ["m_build_id"] = id });
            idle.Remove(building);
            Put(building, cell, wish.Get<int>("m_create_rotation"));
        }
        foreach (var building in idle.Where(building => building.Get<int>("m_build_pos") > StoredFrom))
            building["m_build_pos"] = Math.Min(StoredFrom, buildings.Min(one => one.Get<int>("m_build_pos"))) - 1;
    }

    public StoredRecord Upgrade(string uid, uint now)
    {
        var building = Find(uid);
        uint id = building.Get<uint>("m_build_id");
        if (building.Get<uint>("m_build_completetime") != 0 || !Tables.Has(Buildings, id + 1))
            throw new RefusedException("这座建筑现在不能升级");
        building["m_build_completetime"] = now + Tables.Get(Buildings, id, "nUpgradeTime");
        return building;
    }

    /// <summary>Gives the removed building's name.</summary>
    public string Remove(int cell, uint id)
    {
        var building = At(cell, id);
        if (!IsDecoration(id))
            throw new RefusedException("只能拆除装饰");
        buildings.Remove(building);
        return building.Get<string>("m_build_uuid");
    }

    public StoredRecord Plant(string uid, uint seed, uint now)
    {
        var field = FindField(uid);
        if (field.Get<uint>("m_build_farmseedid") != 0 || !Tables.Has(Items, seed))
            throw new RefusedException("这里现在不能种植");
        field["m_build_farmseedid"] = seed;
        field["m_build_farmlastproducetime"] = now;
        field["m_build_producetime"] = now + Tables.Get(Items, seed, "iReuseC");
        return field;
    }

    /// <param name="harvest">How much it brings.</param>
    public StoredRecord Reap(string uid, out uint harvest)
    {
        var field = FindField(uid);
        harvest = (uint)field.Get<int>("m_build_storage");
        if (harvest == 0)
            throw new RefusedException("还没有成熟");
        foreach (string key in (string[])["m_build_farmseedid", "m_build_farmlastproducetime", "m_build_producetime", "m_build_storage"])
            field[key] = 0;
        return field;
    }

    /// <summary>Finishes what is done by now, and gives the buildings that have changed.</summary>
    public List<StoredRecord> Step(uint now)
    {
        var changed = new List<StoredRecord>();
        foreach (var building in buildings)
        {
            if (building.Get<uint>("m_build_completetime") is > 0 and var end && end <= now)
            {
                building["m_build_completetime"] = 0;
                uint next = building.Get<uint>("m_build_id") + 1;
                if (Tables.Has(Buildings, next)) // the table may have changed since the work began
                    building["m_build_id"] = next;
                changed.Add(building);
            }
            else if (building.Get<uint>("m_build_farmseedid") != 0 && building.Get<int>("m_build_storage") == 0
                && building.Get<uint>("m_build_producetime") <= now)
            {
                building["m_build_storage"] = Harvest;
                changed.Add(building);
            }
        }
        return changed;
    }

    static bool IsDecoration(uint id) => Tables.Has(Buildings, id) && Tables.Get(Buildings, id, "nBuildCateGory") == Decoration;

    static bool IsPlace(int cell) => cell <= StoredFrom || Ground.Has(cell);

    string NewName()
    {
        do
            lastNumber++;
        while (buildings.Exists(building => building.Get<string>("m_build_uuid") == "b" + lastNumber));
        return "b" + lastNumber;
    }

    static void Put(StoredRecord building, int cell, int rotation) =>
        (building["m_build_pos"], building["m_build_rotation"]) = (cell, rotation);

    StoredRecord At(int cell, uint id) =>
        buildings.Find(building => building.Get<int>("m_build_pos") == cell && building.Get<uint>("m_build_id") == id)
        ?? throw new RefusedException("那里没有这座建筑");

    StoredRecord Find(string uid) =>
        buildings.Find(building => building.Get<string>("m_build_uuid") == uid) ?? throw new RefusedException("没有这座建筑");

    StoredRecord FindField(string uid)
    {
        var field = Find(uid);
        return Tables.Get(Buildings, field.Get<uint>("m_build_id"), "nBuildTypeId") == Farm ? field : throw new RefusedException("这不是灵田");
    }
}
