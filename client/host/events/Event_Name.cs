/*
 * Gives the event names as constants, so that whoever raises an event and whoever hears it meet at
 * the same key in MsgEvent, and a misspelt member stops the compiler instead of going unheard.
 * MsgEvent looks the text up in a dictionary by its exact characters and keeps the handlers there
 * as one combined delegate. The constants say nothing of argument types. The first handler added
 * under a name sets them, and until the last one is removed a handler or broadcast with other
 * types throws.
 */
namespace Client;

/// <summary>The names of the events on <see cref="MsgEvent"/>.</summary>
public static class Event_Name
{
    /// <summary>
    /// With nameof the value is the identifier itself, here "AddBuildUnit", so two members cannot
    /// share a key. Renaming a member changes its text too: code that uses the constant follows
    /// when it is compiled again, but the same name written out as a string does not.
    /// </summary>
    public const string AddBuildUnit = nameof(AddBuildUnit);
    public const string UpdateBuildPosInfoUnit = nameof(UpdateBuildPosInfoUnit);
    public const string SureBuildUnit = nameof(SureBuildUnit);
    public const string CancelBuildUnit = nameof(CancelBuildUnit);
    public const string BuildInterTrigger = nameof(BuildInterTrigger);
    public const string BuildFinished = nameof(BuildFinished);
    public const string SelectBuild = nameof(SelectBuild);
    public const string OnLongPressBuild = nameof(OnLongPressBuild);
    public const string OnMoveSelectBuild = nameof(OnMoveSelectBuild);
    public const string OnTouchEnd = nameof(OnTouchEnd);
    public const string OnExitSchoolLayoutMenu = nameof(OnExitSchoolLayoutMenu);
    public const string OnChangeHeadBounchTipState = nameof(OnChangeHeadBounchTipState);
    public const string LoadSceneEnd = nameof(LoadSceneEnd);
    /// <summary>
    /// DataTableManager hears this with one int, the scene id. While that handler is added,
    /// Broadcast(name, 5) finds a Callback_del&lt;int&gt;, but 5L or no argument at all throws a
    /// BroadcastException. The handler ends its listening after the first call. Once no handler is
    /// left, MsgEvent drops the name and a broadcast does nothing.
    /// </summary>
    public const string StartPreLoadModel = nameof(StartPreLoadModel);
    public const string ClearPrevSceneData = nameof(ClearPrevSceneData);
    public const string StartLoadAddScene = nameof(StartLoadAddScene);
    public const string OnInitActiveScene = nameof(OnInitActiveScene);
    public const string OnInitAstarDataComplete = nameof(OnInitAstarDataComplete);
    public const string StartNewbieStory = nameof(StartNewbieStory);
    public const string EndNewbieStory = nameof(EndNewbieStory);
    public const string OnProperlCameraEnd = nameof(OnProperlCameraEnd);
    public const string OnStartReConnecting = nameof(OnStartReConnecting);
    public const string OnReConnectingSuccess = nameof(OnReConnectingSuccess);
    public const string OnUpdateIndoorEnterPos = nameof(OnUpdateIndoorEnterPos);
    public const string OnClickModel = nameof(OnClickModel);
    public const string OnGameLogRefresh = nameof(OnGameLogRefresh);
    public const string OnRoundReduceHPFinish = nameof(OnRoundReduceHPFinish);
    public const string OnNotifyDelayReduceHP = nameof(OnNotifyDelayReduceHP);
    public const string AddPlayerUnit = nameof(AddPlayerUnit);
    public const string UpdatePlayerStrength = nameof(UpdatePlayerStrength);
    public const string OnCheckCanTeamStartOff = nameof(OnCheckCanTeamStartOff);
    public const string OnPlayerTeamStartOff = nameof(OnPlayerTeamStartOff);
    public const string OnCreatePlayerTeamSuccess = nameof(OnCreatePlayerTeamSuccess);
    /// <summary>
    /// Carries no arguments: GameLogMgr hears it with a plain Callback_del and throws away the log
    /// text that it has not yet written. Handlers run inside Broadcast, so that is done when the
    /// call returns.
    /// </summary>
    public const string ClearAllData = nameof(ClearAllData);
    public const string OnRecvPingPong = nameof(OnRecvPingPong);
    public const string OnSpawnTrigger = nameof(OnSpawnTrigger);
    public const string OnManualBackMainScene = nameof(OnManualBackMainScene);
    public const string OnReceiveObjectDamage = nameof(OnReceiveObjectDamage);
    public const string OnReceiveBuffDamage = nameof(OnReceiveBuffDamage);
    public const string OnCharDead = nameof(OnCharDead);
    public const string OnTranscriptMonsterDead = nameof(OnTranscriptMonsterDead);
    public const string OnTranscriptPlayerDead = nameof(OnTranscriptPlayerDead);
    public const string OnTranscriptWaveEnd = nameof(OnTranscriptWaveEnd);
    public const string OnTranscriptPlayerAllDead = nameof(OnTranscriptPlayerAllDead);
    public const string OnTranscriptMonsterAllDead = nameof(OnTranscriptMonsterAllDead);
    public const string OnStartEnterCombat = nameof(OnStartEnterCombat);
    public const string OnRobotDead = nameof(OnRobotDead);
    public const string OnTranscriptRobotAllDead = nameof(OnTranscriptRobotAllDead);
    public const string OnMovePlayersCombatUnitEnd = nameof(OnMovePlayersCombatUnitEnd);
    public const string OnPauseCombat = nameof(OnPauseCombat);
    public const string OnPlaySoundEffectAtPoint = nameof(OnPlaySoundEffectAtPoint);
    public const string OnSeckillingEnemy = nameof(OnSeckillingEnemy);
    public const string OnShiHuaBuffEffect = nameof(OnShiHuaBuffEffect);
    public const string OnActivityStart = nameof(OnActivityStart);
    public const string OnActivityEnd = nameof(OnActivityEnd);

    // Heard, but nothing in the game broadcasts them yet.
    public const string SureChangeBuildPos = nameof(SureChangeBuildPos);
    /// <summary>
    /// A handler under a name that nobody raises still fixes its argument types, so a broadcast
    /// written later must match them exactly. Listeners.On takes handlers of up to three arguments.
    /// </summary>
    public const string CancelChangeBuildPos = nameof(CancelChangeBuildPos);
    public const string OnBattleMeetingStart = nameof(OnBattleMeetingStart);
    public const string ChangeScene = nameof(ChangeScene);
    public const string OnDispatchInnerTeamExperRisk = nameof(OnDispatchInnerTeamExperRisk);
    public const string OnEnterCombatTrigger = nameof(OnEnterCombatTrigger);
    public const string OnTranscriptAllKillMonster = nameof(OnTranscriptAllKillMonster);

    // Neither broadcast nor heard yet.
    public const string UpdateBuildUnit = nameof(UpdateBuildUnit);
    /// <summary>
    /// Raising a name without handlers is no error: Find returns null and the call is skipped. A
    /// broadcast can therefore be written before the first handler exists.
    /// </summary>
    public const string RemoveBuildUnit = nameof(RemoveBuildUnit);
    public const string AddBuildUnitList = nameof(AddBuildUnitList);
    public const string RemoveBuildUnitList = nameof(RemoveBuildUnitList);
    public const string UpdateBuildPosY = nameof(UpdateBuildPosY);
    public const string AddRobotUnit = nameof(AddRobotUnit);
    public const string RemoveRobotUnit = nameof(RemoveRobotUnit);
    public const string UpdateRobotUnit = nameof(UpdateRobotUnit);
    public const string OnStartEnterSchoolQieCuo = nameof(OnStartEnterSchoolQieCuo);
    public const string StartLoadScene = nameof(StartLoadScene);
    public const string StartLoadModel = nameof(StartLoadModel);
    public const string UpdatePlayerUnit = nameof(UpdatePlayerUnit);
    public const string UpdatePlayerHP = nameof(UpdatePlayerHP);
    public const string RemovePlayerUnit = nameof(RemovePlayerUnit);
    public const string AddPlayerUnitList = nameof(AddPlayerUnitList);
    public const string RemovePlayerUnitList = nameof(RemovePlayerUnitList);
    public const string OnExperRiskSuccess = nameof(OnExperRiskSuccess);
    public const string OnExperRiskFailure = nameof(OnExperRiskFailure);
    public const string OnStartTranscriptCombat = nameof(OnStartTranscriptCombat);
    public const string OnStartMoveWavePoint = nameof(OnStartMoveWavePoint);
    public const string OnMonsterStartEnterCombat = nameof(OnMonsterStartEnterCombat);
    public const string OnSpawnSkillPrefab = nameof(OnSpawnSkillPrefab);
}
