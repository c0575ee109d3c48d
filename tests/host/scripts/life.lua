-- One disciple, led by hand. He has a model and no trees, so what he begins stays at its beginning.
DataTableManager = { GetData = function(id, name) return name == "SceneTemplate" and id == 301 and { nSceneType = 6, iUndergoTime = 600 } or nil end }
Game, PlayerAIManager, CoatardManager, ItemManager = {}, {}, {}, {}
local told = {}
local function take()
  local words = table.concat(told, ",")
  told = {}
  return words
end
function Game.OnReqCoatardAIInfo(uid, activity, scene) told[#told + 1] = uid .. " " .. activity .. " " .. scene end
function Game.OnReqDeleteTeamId(id) told[#told + 1] = "end " .. id end
function Game.OnReqCreateBattleTeam(team) told[#told + 1] = "team " .. team[0] end

local minds, objects = LuaHelper.GetPlayerAIManager(), LuaHelper.GetObjectManager()
minds:ReqUpdatePlayState("c1", 3, 101)
minds:ReqUpdatePlayState("c1", 3, 101)
minds:ReqUpdatePlayState("c1", 14, 101)
is(take(), "c1 3 101,c1 6 101")
minds:ReqDeleteTeam(333, false)
is(take(), "end 333")
is(minds.m_isLoadingAI, false)
local switched = {}
local function switch(activity) switched[#switched + 1] = activity end
minds:EnqueueReqExcuteAI("c1", 3, switch)
minds:EnqueueReqExcuteAI("c2", 4, switch)
minds:RemoveReqExcuteAI("c1")
Test.Frames(2)
is(table.concat(switched, ","), "4")
minds:EnqueueReqExcuteAI("c1", 5, switch)
minds:RemoveAllReqExcuteAI()
Test.Frames(2)
is(#switched, 1)

local unit = Test.GiveLife("c1")
local record, place = unit.PlayerUnitData, unit.CacheTransform
local model = SceneObject("Model", place)
model:Add("Animator")
is(unit.modelTran, model.Transform)
is(unit.animCom, model:Get("Animator"))
unit:OnHideModelInfo()
is(model.Transform.LocalPosition.x, -10000)
unit:ShowModel(true)
is(model.Transform.LocalPosition.x, 0)
unit.isFollow, unit.IsInitModel, unit.prevExcuteAI, unit.rideTargetPos = true, true, 6, Vector3(1, 2, 3)
is(unit.isFollow and unit.IsInitModel and not unit.isRiding, true)
is(unit.prevExcuteAI + unit.rideTargetPos.z, 9)

-- Without trees every start is refused, and says so.
Test.TakeLog()
for _, start in ipairs { "StartCheckExcuteAI", "StartExcuteAI" } do
  unit[start](unit, 3)
  is(Test.TakeLog():find("AI相关组件未初始化完成", 1, true) ~= nil, true)
end
unit:PreLoadAI(3, false)
is(unit.curExcuteAI .. record.aiType, "33")
unit:StartSetLoopAI(4, false)
unit:ResetStartExcuteAI()
unit:CheckAI(false)
unit:CheckExcuteNextAI()
is(unit.curExcuteAI, 4)

-- Answers count only for what he is at.
unit:ExcuteAIResultSuccess(5, true, -1, 0, 0)
unit:ExcuteAIResultFailure(5)
unit:ExcuteSaleItemSuccess()
unit:ExcuteDaZuoSuccess()
is(unit.curExcuteAI, 4)
record.healCompleteTime = 9
unit:ExcuteHealingSuccess()
is(record.healCompleteTime, 0)
unit:ExcuteForceBuyAI(5, function() end)
is(record.aiType, 5)
unit:OnForceBuyAIEnd(5)

for i = 1, 3 do unit:OnFindAITargetPathError(true) end
is(unit.searchPathFaliureCnt, 3)
unit:ResetWayWardState(false)
is(unit.searchPathFaliureCnt, 0)
unit:ChangeGoToScene(101)
unit:OnArrivedTeamNear()
unit:OnArrivedTransferPoint()
unit:OnCheckTargetScene()
unit:OnCheckModel()
unit:OnBehaviourDisable()
unit:OnHideHeadInfo(false)
unit:InitSpawnPos()
unit:OnExcuteAIEnd(101)
unit:OnArrivedAIEndTarget(101)

-- Away with a team, and home again.
take()
unit:InnerTeamDirExperRisk(150, 301, false)
is(unit.teamId .. " " .. unit.curExcuteAI .. " " .. take(), "150 8 c1 8 301")
is(unit:GetRiskDurationTime() + unit:GetRiskRemainTime(), 0)
is(objects:GetPlayerTrackSceneID("c1"), 301)
unit:OnExperRiskFailure(151, true)
is(unit.teamId, 150)
unit:OnExperRiskFailure(150, true)
is(unit.teamId, -1)
unit:OnExperRiskSuccess(150, 1, Vector3(0, 0, 0))
unit:ReqCreateRealityTeamData()
unit:OnStartRide(Vector3(0, 0, 9))
unit:ResetStartRide()
unit:DestroyRide()
unit:OnRideMoveEnd(false)
is(unit.isRiding, false)

-- Others tell him what to do, before and after he has trees.
unit:ForceExcuteAI(6, 101, false)
is(record.aiType .. " " .. unit.CurSceneID, "6 101")
unit:ForceExcuteAI(4, 8, 101)
is(record.aiType, 4)
unit:ClearTeamInvoke()
unit:StopExcuteAI(4)
unit:CheckLoadSceneEndStart(true)
unit:InitAITree(place.Object:Add("TreeOwner"))
Test.TakeLog()
unit:ForceExcuteAI(3, 101, false)
is(Test.TakeLog():find("AI相关组件未初始化完成", 1, true), nil)
unit:ClearAllData()
