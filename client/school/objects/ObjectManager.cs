namespace Client;

/// <summary>
/// Owns all objects of the school. Others put records into the stores; it makes models of them, a few at a time, and keeps
/// the maps in which everybody finds an object by its uid.
/// </summary>
[LuaBound]
public sealed partial class ObjectManager : Manager
{
    const string TempBuild = "tempBuildUnit";

    /// <summary>How the uids of buildings begin that exist only in a layout template being edited.</summary>
    internal const string PreCreated = "preCreateBuild_";

    readonly Dictionary<string, SceneObject> m_buildUnitGoDict = [], m_buildNpcGoDict = [];
    SceneObject? m_buildGoGroup, m_playerGoGroup;

    /// <summary>The player tries another layout of his school.</summary>
    public bool isBuildLayoutMode { get; set; }

    public bool isOtherSchoolBuildLayoutMode { get; set; }

    /// <summary>Kept for the scripts.</summary>
    public int preOtherBuildLayoutType { get; set; }

    /// <summary>The connection came back while another school was shown: the own one is to be put right when it returns.</summary>
    bool hasReconnectedAway;

    /// <summary>Holds all buildings and outlives the scenes.</summary>
    [LuaHidden]
    public SceneObject GetBuildingGoGroup() => Root(ref m_buildGoGroup, GameConst.BuildGoGroupTag);

    /// <summary>Holds the own disciples and outlives the scenes.</summary>
    public SceneObject GetPlayerGoGroup() => Root(ref m_playerGoGroup, GameConst.PlayerGoGroupTag);

    public Dictionary<string, SceneObject> GetBuildingGoDict() => m_buildUnitGoDict;

    public Dictionary<string, SceneObject> GetBuildingNpcGoDict() => m_buildNpcGoDict;

    protected override void OnFirstFrame() => AddEvent();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RemoveEvent();
        OnClearAllData();
    }

    void AddEvent()
    {
        MsgEvent.AddListener<BuildData>(Event_Name.AddBuildUnit, OnAddBuildUnit);
        MsgEvent.AddListener<BuildData>(Event_Name.UpdateBuildPosInfoUnit, OnUpdateBuildPosInfoUnit);
        MsgEvent.AddListener<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        MsgEvent.AddListener<string, BuildState>(Event_Name.CancelBuildUnit, OnCancelBuildUnit);
        MsgEvent.AddListener<string, BuildState, bool>(Event_Name.SureBuildUnit, OnSureBuildUnit);
        MsgEvent.AddListener<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        MsgEvent.AddListener<int, int>(Event_Name.OnManualBackMainScene, OnManualBackMainScene);
        MsgEvent.AddListener<int>(Event_Name.StartNewbieStory, OnStartNewbieStory);
        MsgEvent.AddListener<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
        MsgEvent.AddListener(Event_Name.ClearAllData, OnClearAllData);
        MsgEvent.AddListener(Event_Name.OnReConnectingSuccess, OnReConnectingSuccess);
        MsgEvent.AddListener<SceneObject>(Event_Name.OnClickModel, OnClickModel);
        MsgEvent.AddListener<PlayerData>(Event_Name.AddPlayerUnit, DiscipleNews.Add);
        MsgEvent.AddListener<string, int>(Event_Name.UpdatePlayerStrength, DiscipleNews.SetStrength);
        MsgEvent.AddListener<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
        MsgEvent.AddListener(Event_Name.OnBattleMeetingStart, OnBattleMeetingStart);
    }

    void RemoveEvent()
    {
        MsgEvent.RemoveListener<BuildData>(Event_Name.AddBuildUnit, OnAddBuildUnit);
        MsgEvent.RemoveListener<BuildData>(Event_Name.UpdateBuildPosInfoUnit, OnUpdateBuildPosInfoUnit);
        MsgEvent.RemoveListener<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        MsgEvent.RemoveListener<string, BuildState>(Event_Name.CancelBuildUnit, OnCancelBuildUnit);
        MsgEvent.RemoveListener<string, BuildState, bool>(Event_Name.SureBuildUnit, OnSureBuildUnit);
        MsgEvent.RemoveListener<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        MsgEvent.RemoveListener<int, int>(Event_Name.OnManualBackMainScene, OnManualBackMainScene);
        MsgEvent.RemoveListener<int>(Event_Name.StartNewbieStory, OnStartNewbieStory);
        MsgEvent.RemoveListener<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
        MsgEvent.RemoveListener(Event_Name.ClearAllData, OnClearAllData);
        MsgEvent.RemoveListener(Event_Name.OnReConnectingSuccess, OnReConnectingSuccess);
        MsgEvent.RemoveListener<SceneObject>(Event_Name.OnClickModel, OnClickModel);
        MsgEvent.RemoveListener<PlayerData>(Event_Name.AddPlayerUnit, DiscipleNews.Add);
        MsgEvent.RemoveListener<string, int>(Event_Name.UpdatePlayerStrength, DiscipleNews.SetStrength);
        MsgEvent.RemoveListener<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
        MsgEvent.RemoveListener(Event_Name.OnBattleMeetingStart, OnBattleMeetingStart);
    }

    /// <summary>A root that has gone is found by its tag or made again.</summary>
    static SceneObject Root(ref SceneObject? root, string tag)
    {
        if ((root = root.OrNull() ?? World.FindTag(tag)) != null)
            return root;
        root = new SceneObject(tag) { Tag = tag };
        root.KeepAcrossScenes();
        return root;
    }
}
