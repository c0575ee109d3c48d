namespace Client;

// What several parts look up in the configuration tables, a class for each kind of row. Nothing for an unknown id.

/// <summary>A model: its name is that of its bundle and asset. Those that fight have a list of actions.</summary>
public sealed record ModelRow(string Name, string ActionAsset)
{
    public static ModelRow? Find(int id)
    {
        using var row = Tables.Row(id, "ClientModelTemplate");
        return row == null ? null : new ModelRow(row.Text("szModelName"), row.Text("szActionAsset"));
    }

    /// <summary>The same, and the log tells of a missing one.</summary>
    public static ModelRow? Require(int id)
    {
        var row = Find(id);
        if (row == null)
            LogUtil.LogError("模型表中找不到对应的数据，ID：" + id);
        return row;
    }
}

/// <summary>What all disciples of a template have in common.</summary>
public sealed record DiscipleRow(uint Id, string Name, int ModelId, E_RaceType Race)
{
    public static DiscipleRow? Find(uint id)
    {
        using var row = Tables.Row(id, "CoatardTemplate");
        return row == null ? null
            : new DiscipleRow((uint)row.Whole("nCoatardId"), row.Text("szName"), row.Whole("nModelId"), (E_RaceType)row.Whole("iRace"));
    }
}

/// <summary>Somebody who is no disciple. Talk runs from one text to before the other.</summary>
public sealed class BiologyRow
{
    public E_ObjectType Type { get; private init; }
    public string Name { get; private init; } = "";
    public string Title { get; private init; } = "";
    public int ModelId { get; private init; }
    public int Level { get; private init; }
    public long HitPoints { get; private init; }
    public float Scale { get; private init; }
    /// <summary>In degrees.</summary>
    public float Rotation { get; private init; }
    public int FirstTalk { get; private init; }
    public int TalkEnd { get; private init; }
    /// <summary>Seconds between two lines.</summary>
    public float TalkInterval { get; private init; }
    /// <summary>A picture beside the name.</summary>
    public string HeadIcon { get; private init; } = "";

    public static BiologyRow? Find(uint id)
    {
        using var row = Tables.Row(id, "BiologyTemplate");
        return row == null ? null : new BiologyRow
        {
            Type = (E_ObjectType)row.Whole("iType"), Name = row.Text("szName"), Title = row.Text("szTitle"),
            ModelId = row.Whole("iModel"), Level = row.Whole("iLevel"), HitPoints = row.Get<long?>("iHP") ?? 0,
            Scale = row.Number("iScale"), Rotation = row.Number("iRotation"), HeadIcon = row.Text("szHeadGui"),
            FirstTalk = row.Whole("iDialogStart"), TalkEnd = row.Whole("iDialogEnd"), TalkInterval = row.Number("iIntervalTime"),
        };
    }

    /// <summary>The same, and the log tells of a missing one.</summary>
    public static BiologyRow? Require(uint id)
    {
        var row = Find(id);
        if (row == null)
            LogUtil.LogError("生物表中找不到对应的数据，ID：" + id);
        return row;
    }
}

/// <summary>What a scene is, and how long an adventure in it lasts.</summary>
public sealed class SceneData
{
    public E_SceneType Type { get; private init; }
    public string ResourceName { get; private init; } = "";
    /// <summary>Its row in "SceneBiologyTemplate"; below 1 for none.</summary>
    public int MonsterSceneId { get; private init; }
    /// <summary>The cell at which disciples enter, and its height.</summary>
    public int BornCell { get; private init; }
    public float BornHeight { get; private init; }
    public int FirstTime { get; private init; }
    public int LaterTime { get; private init; }

    /// <summary>In seconds.</summary>
    public int AdventureTime(bool isFirst) => isFirst ? FirstTime : LaterTime;

    public static SceneData? Find(int id)
    {
        using var row = Tables.Row(id, "SceneTemplate");
        using var born = row?["szBornPosition"] as LuaTable;
        return row == null ? null : new SceneData
        {
            Type = (E_SceneType)row.Whole("nSceneType"), ResourceName = row.Text("szResourceName"),
            MonsterSceneId = row.Whole("iMonsterSceneId"), BornCell = born?.Whole("iGridIndex") ?? 0, BornHeight = born?.Number("y") ?? 0,
            FirstTime = row.Whole("iTime"), LaterTime = row.Whole("iUndergoTime"),
        };
    }
}

/// <summary>A missing field reads as 0 or an empty text.</summary>
static class Tables
{
    public static LuaTable? Row(int id, string table) => LuaHelper.GetDataTableManager()?.GetData(id, table);

    public static LuaTable? Row(uint id, string table) => LuaHelper.GetDataTableManager()?.GetData(id, table);

    public static int Whole(this LuaTable row, string field) => row.Get<int?>(field) ?? 0;

    public static float Number(this LuaTable row, string field) => row.Get<float?>(field) ?? 0;

    public static string Text(this LuaTable row, string field) => row.Get<string?>(field) ?? "";
}
