-- The state and settings that host and scripts share.
local state = QVGlobalData.Instance
state.FollowPlayerUid, state.TrackTeamId, state.ChallengeEnemyTeamId, state.ChallengeEnemyCharOid = "u1", 1, 2, 4294967295
state.riskLeftCycleTime, state.riskBornWavePoint, state.riskBornWaveGridIndex, state.isStartCombat = 1.5, 3, 4, true
is(state.ChallengeEnemyCharOid, 4294967295)
state:ClearTrackInfo()
is(state.FollowPlayerUid, "")
is(state.TrackTeamId + state.ChallengeEnemyTeamId, -2)
is(state.riskLeftCycleTime + state.riskBornWavePoint + state.riskBornWaveGridIndex + state.ChallengeEnemyCharOid, 0)
is(state.isStartCombat, false)

state.charOid, state.charName, state.schoolLevel, state.schoolparty_endtime, state.appName = 1, "青云", 2, 3, "vrek"
state.isEnableLayoutEditor, state.editorBuildingUuid = true, "b1"
state.bCanPlaySound, state.isEnableLayoutTemplateEditor, state.isBuildLayoutMode = true, true, true
state:AddPreLoadModelCount(2)
state:RemovePreLoadModelCount(1)
is(state.preLoadModelCount - state.curPreLoadModelCount, 1)
state:ClearAllData()
is(state.charOid + state.schoolLevel + state.preLoadModelCount + state.curPreLoadModelCount, 0)
is(state.charName .. state.editorBuildingUuid, "")
is(state.isEnableLayoutEditor, false)
is(state.schoolparty_endtime, 3)
is(state.appName, "vrek")
is(state.bCanPlaySound and state.isEnableLayoutTemplateEditor and state.isBuildLayoutMode, true)
is(state.maxQieCuoCaotardCount, 10)

is(AppConst.AppName .. AppConst.AppPrefix .. AppConst.LuaTempDir .. AppConst.ExtName, "vrekvrek_LuaTemp/.ab")
is(AppConst.AssetDir, "StreamingAssets/AssetBundles")
is(AppConst.luaFileName .. AppConst.uiFileName, "Lua/UI/")
for _, folder in ipairs { AppConst.aiConfigFileName, AppConst.animationClipFileName, AppConst.animatorOverrideFileName,
    AppConst.actionConfigFileName, AppConst.effectConfigFileName, AppConst.gridConfigFileName, AppConst.astarPathConfigFileName,
    AppConst.effectFileName, AppConst.effectTextureFileName, AppConst.uiEffectFileName, AppConst.modelFileName,
    AppConst.soundFileName, AppConst.otherFileName, AppConst.commonTexFileName, AppConst.storyFileName } do
    is(folder:match("^BuildABs/.+/$"), folder)
end
is(AppConst.LanunchAnimFinish and not AppConst.IsFirstLanuch and not AppConst.UpdateMode, true)
is(AppConst.WebUrl:match("/OBT/Android/StreamingAssets/AssetBundles/$") ~= nil, true)
AppConst.SocketAddress, AppConst.SocketPort, AppConst.UserAccount, AppConst.UserLoginSession = "host", 80, "player", 7
is(AppConst.SocketAddress .. AppConst.SocketPort .. AppConst.UserAccount .. AppConst.UserLoginSession, "host80player7")
AppConst.ServerUrl, AppConst.Version = "list", "1.0.2"
is(AppConst.ServerUrl .. AppConst.Version .. AppConst.PlatformName, "list1.0.2Android/")
is(AppConst.DesignDPI.x, 1334)
is(AppConst.bDebugLog and AppConst.bReleaseMode and AppConst.LuaBundleMode and not AppConst.bQVGameTest, true)
is(AppConst.CurLocalization, 1)

local unit = UnitData.New()
is(unit.isOpen, true)
unit.uid, unit.name, unit.tempId, unit.level = "u1", "青云", 4294967295, 3
unit.unitType, unit.objectType, unit.isPreSpawnData = E_UnitType.Monster, E_ObjectType.Boss, true
is(unit.uid .. unit.name .. unit.tempId .. unit.level .. unit.unitType .. unit.objectType, "u1青云4294967295322")
is(unit.isPreSpawnData, true)
