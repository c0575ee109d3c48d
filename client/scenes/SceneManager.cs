namespace Client;

/// <summary>
/// Owns the current scene: which it is, which came before, and what the game is doing in it. Scenes come and go by their id
/// in the table "SceneTemplate".
/// </summary>
[LuaBound]
public sealed partial class SceneManager : Manager
{
    /// <summary>Its row in "SceneTemplate"; 0 before the first one.</summary>
    [LuaBound] public int sceneID;
    public E_SceneType sceneType;
    /// <summary>0 for none.</summary>
    [LuaBound] public int prevSceneID;
    /// <summary>The player is in the game proper and may touch things.</summary>
    [LuaBound] public bool isEnterGame;
    /// <summary>A change of scenes is under way, until its panel closes.</summary>
    [LuaBound] public bool isCutScene;
    /// <summary>Where the player is: on a visit, with the recruits at the gate, or in a story.</summary>
    [LuaBound] public bool isInOtherSchoolScene, isInRecruitStory, isInStory;

    readonly Listeners listeners = new();

    // How far a change of scenes has come. A full one empties the world first; going in and out of buildings does not.
    bool bLoadingScene, isFullLoad;
    /// <summary>The player has left a scene, and the next one does not stand yet.</summary>
    bool isSceneComing;
    /// <summary>Another one with each change, so that whatever comes too late is noticed.</summary>
    int switchNumber;

    LoadingBar Bar => field ??= new(this);

    /// <summary>A scene is on its way.</summary>
    [LuaBound] public bool IsLoadingScene => bLoadingScene;

    internal bool IsInOwnSchool => sceneType == E_SceneType.Main && !isInOtherSchoolScene;

    // Host components ask for these; the scripts send them to the server.
    /// <summary>Asks the server for a new building.</summary>
    /// <param name="buildId">Its row in "BuildingTemplate".</param>
    /// <param name="rotation">In degrees.</param>
    [LuaBound]
    public void ReqConstructBuilding(uint buildId, int gridIndex, int rotation) =>
        Util.CallMethod("Game.ReqConstructBuilding", buildId, gridIndex, rotation);

    /// <summary>Tells the server that a building stands on another cell.</summary>
    /// <param name="rotation">In degrees.</param>
    /// <param name="formPos">The cell on which it stood; toPos is the new one.</param>
    /// <param name="buildId">Its row in "BuildingTemplate".</param>
    [LuaBound]
    public void ReqUpdateBuildingMove(uint buildId, int formPos, int toPos, int rotation) =>
        Util.CallMethod("Game.ReqUpdateBuildingMove", buildId, formPos, toPos, rotation);

    /// <summary>Tells the server how a fight of the battle meeting has ended.</summary>
    [LuaBound]
    public void ReqDouXianChallenge(int rankId, bool isWin) => Util.CallMethod("Game.ReqDouXianChallenge", rankId, isWin);

    /// <summary>Tells the server that a fight between two schools is over.</summary>
    /// <param name="enemyOid">Whose school it was.</param>
    [LuaBound]
    public void ReqSchoolQieCuoEnd(uint enemyOid, SCHOOLBATTLE_END_TYPE endType) =>
        Util.CallMethod("Game.ReqSchoolQieCuoEnd", (int)endType, enemyOid);

    protected override void OnFirstFrame()
    {
        listeners.On<int>(Event_Name.ChangeScene, OnStartLoadScene);
        listeners.On<bool, string>(Event_Name.OnInitActiveScene, OnInitActiveScene);
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
        listeners.On(Event_Name.OnProperlCameraEnd, OnProperlCameraEnd);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
    }

    static void OnProperlCameraEnd() => Util.CallMethod("Game.OnProperlCameraEnd");

    /// <summary>A logout. Nothing that is still on its way may take the place of the login scene.</summary>
    void OnClearAllData()
    {
        AbandonLoad();
        AbandonStory();
        EndRecruPlayerStory();
        sceneID = prevSceneID = m_curStoryID = 0;
        isInStory = isEnterGame = isCutScene = isInOtherSchoolScene = isInRecruitStory = false;
    }

    void OnStartLoadScene(int id)
    {
        if (bLoadingScene || id == sceneID)
            return;
        bLoadingScene = true;
        LoadScene(id, null, true);
    }
}

/// <summary>What a scene is for: "nSceneType" in the table of scenes.</summary>
[LuaBound]
public enum E_SceneType : sbyte
{
    None = -1, Login = 0, Main = 1, Indoor = 2, Transcript = 3, Arena = 4, WorldBoss = 5, ExperTask = 6, Boss = 7,
    SchoolQieCuo = 10, WaveTranscript = 11, Other = 100,
}

/// <summary>Scenes that are known by their numbers: rooms, and where adventures lead.</summary>
public enum E_SceneIDType : short
{
    Login = 100, Main = 101, SchoolQieCuo = 110,
    LingYunDian = 201, LianDanFang = 202, LianQiFang = 203, LingShouYuan = 204, HuanYangDian = 205, BaiJiTang = 206, CangJingGe = 207,
    ZhenBaoGe = 209, XuanJiaFang = 210,
    T_WoYunCun = 301, T_BaiCaoFeng = 401, T_FuMoGu = 501, T_QingChongShan = 601, T_YinFengGu = 701, T_TianYaoHuPan = 801,
    T_CangMangShan = 901, T_XiYuBianJing = 1001, T_TianYuMoDi = 1101,
}

/// <summary>Whether a fight between schools was fought out, or somebody left it.</summary>
[LuaBound]
public enum SCHOOLBATTLE_END_TYPE { SBET_NORMAL = 1, SBET_ESCAPE = 2 }
