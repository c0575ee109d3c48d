namespace Client;

// Entries for scripts: buildings, the layout editor and visits.
public sealed partial class ObjectManager
{
    /// <summary>The player tries another layout of his school.</summary>
    public bool isBuildLayoutMode { get => Buildings.Instance.IsTemplateShown; set => Buildings.Instance.IsTemplateShown = value; }

    /// <summary>The visited school is shown in another layout than its owner's.</summary>
    public bool isOtherSchoolBuildLayoutMode { get => SchoolVisit.Instance.IsTemplateShown; set => SchoolVisit.Instance.IsTemplateShown = value; }

    /// <summary>Kept for the scripts.</summary>
    public int preOtherBuildLayoutType { get; set; }

    /// <summary>How many buildings may still begin to load before others have arrived.</summary>
    public int buildLoadCntPerFrame { get => BuildingLoader.Instance.Free; set => BuildingLoader.Instance.Free = value; }

    /// <summary>What buildLoadCntPerFrame begins with.</summary>
    public int maxBuildLoadCntPerFrame { get => BuildingLoader.Instance.MostFree; set => BuildingLoader.Instance.MostFree = value; }

    /// <summary>Puts buildLoadCntPerFrame back into its bounds.</summary>
    public void ResetBuildLoadCntPerFrame() => BuildingLoader.Instance.ResetFree();

    /// <summary>By the uids of the buildings.</summary>
    public Dictionary<string, SceneObject> GetBuildingGoDict() => Buildings.Instance.Objects;

    /// <summary>The people who stand at buildings, by their uids.</summary>
    public Dictionary<string, SceneObject> GetBuildingNpcGoDict() => BuildingNpcs.Instance.Objects;

    /// <summary>Nothing while the building is not loaded.</summary>
    public SceneObject? GetBuildingGo(string uid) => Buildings.Instance.Find(uid);

    /// <summary>Without locked areas and groups of walls.</summary>
    public List<BuildData> GetAllBuildData() => BuildDataMgr.Instance.GetBuildDataList();

    public BuildData? GetBuildDataByUid(string uid) => BuildDataMgr.Instance.TryGetData(uid, out var build) ? build : null;

    /// <summary>The hall of the school.</summary>
    public BuildData? GetMainBuildData() => BuildDataMgr.Instance.FindHall();

    /// <summary>The first building of the own school that is of this category and type in its table.</summary>
    /// <param name="categoryType">A number of BUILDING_CATEGORY.</param>
    /// <param name="buildType">A number of BUILDING_NAME_ID.</param>
    public BuildData? GetBuildDataByType(int categoryType, int buildType) => BuildDataMgr.Instance.FindInTable(categoryType, buildType);

    /// <summary>Those in the box too.</summary>
    /// <param name="categoryType">A number of BUILDING_CATEGORY.</param>
    /// <param name="buildType">A number of BUILDING_NAME_ID.</param>
    public List<BuildData> GetBuildDatasByType(int categoryType, int buildType) => BuildDataMgr.Instance.FindAll(categoryType, buildType);

    /// <summary>How many there are of a template, those in the box too.</summary>
    public int GetBuildingCountById(int tempId) => BuildDataMgr.Instance.GetBuildCountById(tempId);

    /// <param name="isStorage">Counts those in the box, not those on the map.</param>
    public int GetBuildingCountByType(int categoryType, int buildType, bool isStorage) =>
        BuildDataMgr.Instance.FindAll(categoryType, buildType).Count(build => build.isStorage == isStorage);

    /// <summary>How many buildings are being worked on.</summary>
    public int GetCurInBuildCount() => BuildDataMgr.Instance.CurInBuildCount;

    /// <summary>The school has this building no more.</summary>
    public void RemoveBuildingGoByUid(string uid) => Buildings.Instance.Remove(uid);

    /// <summary>Takes a building off the map; saving the layout makes it final, leaving brings it back.</summary>
    public void PreRemoveBuildingGoByUid(string uid) => Buildings.Instance.RemoveUntilSaved(uid);

    /// <summary>Like RemoveBuildingGoByUid, for a template and its cell.</summary>
    public void RemoveBuildingGoByPosInfo(int tempId, int gridIndex) => Buildings.Instance.RemoveAt(tempId, gridIndex);

    /// <summary>A new building gets the id that the server has given it.</summary>
    public void ReplaceBuildingGoUid(string fromUid, string toUid) => Buildings.Instance.Rename(fromUid, toUid);

    /// <summary>Takes all buildings out of the scene; records and views stay.</summary>
    public void OnCancelAllBuildUnit() => Buildings.Instance.TakeDownOwn();

    /// <summary>The new place counts as confirmed. The record is the caller's to change.</summary>
    public void UpdateBuildingPosAndRotation(string uid, int gridIndex, int rotation, int rowCount, int columCount, bool isResetColor) =>
        Buildings.Instance.Place(uid, gridIndex, rotation, rowCount, columCount, isResetColor);

    /// <summary>Sends the builders of all buildings of a template home and puts out their circles.</summary>
    public void OnCloseBuildIngEffect(int buildId) => BuildingEffects.OnCloseBuildIngEffect(buildId);

    /// <summary>The camera goes to a building and stays with it.</summary>
    public void SetFollowBuilding(string uid) => Buildings.Instance.Follow(uid);

    /// <summary>The camera goes to the first building of a kind.</summary>
    /// <param name="buildType">A number of BUILDING_NAME_ID.</param>
    public void SetFollowBuildingByType(int categroy, int buildType) => Buildings.Instance.Follow(categroy, buildType);

    /// <summary>The camera goes to an object and stays with it.</summary>
    public void MoveViewToTarget(SceneObject? go, Vector3 offset, bool isForceFollow)
    {
        if (go.IsAlive())
            CameraController.Instance?.SetFollowTarget(go.Transform, offset, isForceFollow, ConsiderAxis.Y);
    }

    /// <summary>Shows a new building for the player to place. Asking for the same one again changes nothing.</summary>
    public void AddTempBuildUnit(int buildId) => NewBuilding.Instance.AddTempBuildUnit(buildId);

    /// <summary>One building of a kind comes out of the box, and the player says where it goes.</summary>
    public void PlaceStorageBoxBuild(uint tempId) => StorageBox.PlaceStorageBoxBuild(tempId);

    /// <summary>Tells the server how the player has arranged his school.</summary>
    public void SaveSchoolLayoutEditor() => LayoutChanges.SaveSchoolLayoutEditor();

    /// <summary>Leaves the editor without saving: all goes back to its place.</summary>
    public void ExitSchoolLayoutEditor() => LayoutChanges.ExitSchoolLayoutEditor();

    /// <summary>Home from a visit to another school.</summary>
    public void OutPayavisit() => SchoolVisit.Instance.OutPayavisit();

    /// <summary>Takes everything out that belongs to the visited school.</summary>
    /// <param name="isRestoreMyData">Loads the own buildings again.</param>
    public void DeletePayavisitData(bool isRestoreMyData) => SchoolVisit.Instance.DeletePayavisitData(isRestoreMyData);

    /// <summary>Who stands in a line-up of the battle meeting.</summary>
    /// <param name="unitType">1 for the own team; otherwise the one that it challenges.</param>
    public List<string> GetDouXianChllMembers(int unitType) => BattleMeeting.GetDouXianChllMembers(unitType);
}
