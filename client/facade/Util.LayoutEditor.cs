namespace Client;

/// <summary>The layout editor as the scripts reach it.</summary>
static partial class Util
{
    static readonly Dictionary<BUILDING_NAME_ID, int> IndoorScenes = new()
    {
        [BUILDING_NAME_ID.BN_LINGYUNDIAN] = 201, [BUILDING_NAME_ID.BN_BAICAOLU] = 202, [BUILDING_NAME_ID.BN_LIANQIFANG] = 203,
        [BUILDING_NAME_ID.BN_LINGSHOUYUAN] = 204, [BUILDING_NAME_ID.BN_MAOLU] = 205, [BUILDING_NAME_ID.BN_BAIJITANG] = 206,
        [BUILDING_NAME_ID.BN_CANGJINGGE] = 207, [BUILDING_NAME_ID.BN_ZHENBAOGE] = 209, [BUILDING_NAME_ID.BN_XUANJIAFANG] = 210,
        [BUILDING_NAME_ID.BN_DECORATE] = GameConst.MainSceneID,
    };

    [LuaBound]
    public static bool IsLayoutEditorOpening() => SchoolLayoutEditorPanel.Instance.IsActive();

    [LuaBound]
    public static void ShowSchoolLayoutEditor(bool isShow)
    {
        if (isShow)
            SchoolLayoutEditorPanel.Instance.Show();
        else
            SchoolLayoutEditorPanel.Instance.Hide(true);
    }

    [LuaBound]
    public static void StorageCurBuildingToBox() => SchoolLayoutEditorPanel.Instance.StorageCurBuildingToBox(true);

    [LuaBound]
    public static void CheckBeforClickStorage() => SchoolLayoutEditorPanel.Instance.CheckBeforClickStorage();

    /// <summary>The scene inside a building; 0 with a warning for a kind that has none.</summary>
    public static int GetBuildIndoorSceneID(BUILDING_NAME_ID nameId)
    {
        if (IndoorScenes.TryGetValue(nameId, out int scene))
            return scene;
        LogWarning("GetBuildIndoorSceneID:Not found build indoor scene ID:" + nameId);
        return 0;
    }

    /// <summary>Whether the building stands that an indoor scene lies in. The hall has no say in it, nor has the auction house.</summary>
    [LuaBound]
    public static bool IsBuildingOpen(int sceneID) => sceneID is >= 202 and <= 210 and not 208
        && IsBuildingOpen(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, (BUILDING_NAME_ID)(sceneID - 200));

    public static bool IsBuildingOpen(BUILDING_CATEGORY buildingCategory, BUILDING_NAME_ID buildingNameId)
    {
        foreach (var build in BuildDataMgr.Instance.GetBuildDataDict().Values)
        {
            if (!build.isPayavisit && build.buildCategory == (int)buildingCategory && build.buildTypeId == (int)buildingNameId)
                return true;
        }
        return false;
    }

    /// <summary>Puts all models of the school's buildings but one on a layer, so that the layout editor can tell them apart.</summary>
    public static void ChangeAllBuildGoLayer(string layerName, Transform? ignored)
    {
        int layer = Layers.Number(layerName);
        var group = LuaHelper.GetObjectManager()!.GetBuildingGoGroup().Transform;
        for (int i = 0; i < group.ChildCount; i++)
        {
            var building = group.Child(i);
            if (building == ignored || building.ChildCount == 0)
                continue;
            var model = building.Child(0);
            model.Object.Layer = layer;
            var extra = building.Name.StartsWith("LockUnopenArea", StringComparison.Ordinal) ? GameUtil.FindChild(model, "open_area_collider", true)
                : building.Name.StartsWith("build_outdoor_article_034", StringComparison.Ordinal) && model.ChildCount > 0 ? model.Child(0)
                : null;
            if (extra != null)
                extra.Object.Layer = layer;
        }
    }
}
