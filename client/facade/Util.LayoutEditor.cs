namespace Client;

/// <summary>The layout editor as the scripts reach it.</summary>
static partial class Util
{
    static readonly Dictionary<BUILDING_NAME_ID, E_SceneIDType> IndoorScenes = new()
    {
        [BUILDING_NAME_ID.BN_LINGYUNDIAN] = E_SceneIDType.LingYunDian, [BUILDING_NAME_ID.BN_BAICAOLU] = E_SceneIDType.LianDanFang,
        [BUILDING_NAME_ID.BN_LIANQIFANG] = E_SceneIDType.LianQiFang, [BUILDING_NAME_ID.BN_LINGSHOUYUAN] = E_SceneIDType.LingShouYuan,
        [BUILDING_NAME_ID.BN_MAOLU] = E_SceneIDType.HuanYangDian, [BUILDING_NAME_ID.BN_BAIJITANG] = E_SceneIDType.BaiJiTang,
        [BUILDING_NAME_ID.BN_CANGJINGGE] = E_SceneIDType.CangJingGe, [BUILDING_NAME_ID.BN_ZHENBAOGE] = E_SceneIDType.ZhenBaoGe,
        [BUILDING_NAME_ID.BN_XUANJIAFANG] = E_SceneIDType.XuanJiaFang, [BUILDING_NAME_ID.BN_DECORATE] = E_SceneIDType.Main,
    };

    /// <summary>The player arranges his school.</summary>
    [LuaBound]
    public static bool IsLayoutEditorOpening() => SchoolLayoutEditorPanel.Instance.IsActive();

    /// <summary>Opens or closes the editor in which the player arranges his school.</summary>
    [LuaBound]
    public static void ShowSchoolLayoutEditor(bool isShow)
    {
        if (isShow)
            SchoolLayoutEditorPanel.Instance.Show();
        else
            SchoolLayoutEditorPanel.Instance.Hide(true);
    }

    /// <summary>Puts the building in the hand into the box.</summary>
    [LuaBound]
    public static void StorageCurBuildingToBox() => SchoolLayoutEditorPanel.Instance.StorageCurBuildingToBox(true);

    /// <summary>The player looks into the box of the layout editor: he lets go of the building in his hand.</summary>
    [LuaBound]
    public static void CheckBeforClickStorage() => SchoolLayoutEditorPanel.Instance.CheckBeforClickStorage();

    /// <summary>The scene inside a building; 0 with a warning for a kind that has none.</summary>
    [LuaBound]
    public static int GetBuildIndoorSceneID(BUILDING_NAME_ID nameId)
    {
        if (IndoorScenes.TryGetValue(nameId, out var scene))
            return (int)scene;
        LogWarning("GetBuildIndoorSceneID:Not found build indoor scene ID:" + nameId);
        return 0;
    }

    /// <summary>Whether the building stands that a room lies in. The hall has no say in it.</summary>
    [LuaBound]
    public static bool IsBuildingOpen(int sceneID) => IndoorScenes.Any(room => (int)room.Value == sceneID
        && room.Key is not (BUILDING_NAME_ID.BN_LINGYUNDIAN or BUILDING_NAME_ID.BN_DECORATE) && IsBuildingOpen(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, room.Key));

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
        var group = Buildings.Instance.Group.Transform;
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
