-- What a disciple does when the server sends him: uid, activity, end of his healing, scene, then what comes of it.
DataTableManager = { GetData = function(id, name) return name == "SceneTemplate" and id == 301 and { nSceneType = 6 } or nil end }
Game, PlayerAIManager, CoatardManager = {}, {}, {}
local told = {}
local function tell(...) told[#told + 1] = table.concat({ ... }, " ") end
function Game.OnReqCoatardAIInfo(uid, activity, scene) tell(uid, activity, scene) end
function Game.OnReqDeleteTeamId(id) tell("end", id) end
function Game.OnAllCoatardNeedHandlerEnd() tell("all helped") end
function PlayerAIManager.GetRiskGotoSceneID() return 301 end
function Game.OnReqCreateBattleTeam(team) tell("team", team[1], team[3] .. team[4] .. team[5]) end

local function record(uid, activity, healed, scene)
  return { m_coatard_uuid = uid, m_coatard_id = 1001, m_coatard_name = "林小满", m_coatard_ai_type = activity,
    m_coatard_heal_completetime = healed, m_coatard_mapid = scene, m_coatard_strength = 20, m_coatard_exp = 2 ^ 40,
    m_coatard_normalbattle_todaystate = true, m_coatard_final_knockrate = 0.5, m_coatard_addper_skill5_id = 7 }
end
is(Util.InitOnlineCoatardDetail(nil, {}, 0, false), nil)
Util.OnNotifyAllBattlearrayDetails { { m_battlearray_id = 301, m_battlearray_type = 1, m_battlearray_pos1 = "away", m_battlearray_pos2 = "back" },
  { m_battlearray_id = 103, m_battlearray_type = 2, m_battlearray_pos1 = "captain", m_battlearray_pos2 = "late" } }
for _, case in ipairs {
  { "away", 8, 0, 301, 8, 301 },
  { "back", 6, 0, 101, 6, 101, "end 301 back 6 101" },
  { "captain", 6, 0, 101, 6, 101, "captain 6 101" },
  { "late", 8, 0, 301, 6, 101, "late 6 101" },
  { "alone", 8, 0, 301, 6, 101, "alone 6 101" },
  { "gathers", 14, 0, 101, 6, 101, "gathers 6 101" },
  { "ill", 13, 99, 205, 13, 101 },
  { "well", 13, 0, 205, 6, 101, "well 6 101" },
  { "customer", 10, 0, 101, 6, 101 },
  { "smith", 5, 0, 101, 5, 101 },
} do
  told = {}
  local disciple = Util.InitOnlineCoatardDetail(record(case[1], case[2], case[3], case[4]), { iRace = 3 }, 5001, true)
  is(disciple.aiType .. " " .. disciple.curSceneId, case[5] .. " " .. case[6])
  is(table.concat(told, " "), case[7] or "")
  is(disciple.isInitOnline and disciple.isRideCombat and disciple.normalBattleTodayState, true)
  is(disciple.raceType + disciple.mountModelId + disciple.coatardAddperSkill5Id, 5011)
  is(disciple.exp, 2 ^ 40)
  is(disciple.CoatardFinalKnockrate, 0.5)
end
local objects = LuaHelper.GetObjectManager()
is(objects:GetPlayerCount(), 10)

-- A change keeps the record, and what he does on an adventure.
local news = record("smith", 1, 0, 101)
news.m_coatard_name, news.m_coatard_strength = "苏禾", 21
local smith = Util.UpdateCoatardDetail(news, { iRace = 1 }, 0, false)
is(smith.name .. smith.aiType .. smith.strength .. smith.raceType, "苏禾1211")
is(Util.UpdateCoatardDetail(record("away", 6, 0, 101), {}, 0, false).aiType, 8)
is(Util.UpdateCoatardDetail(record("new", 6, 0, 101), {}, 0, false).isInitOnline, true)
is(objects:GetPlayerCount(), 11)
Util.OnNotifyCoatardCurStrength("smith", 33)
is(smith.strength, 33)
Util.CheckPlayerTrumpByUuid("smith")
is(objects:GetHealingPlayerList()[0], "ill")

-- Commands reach those who live here.
local unit = Test.GiveLife("smith")
is(Util.GetCoatardCurAI("nobody") + Util.GetPlayerCurAIType("nobody"), 0)
unit.curExcuteAI, unit.searchPathFaliureCnt = 3, 2
is(Util.GetCoatardCurAI("smith"), 3)
smith.isExistTeam, unit.teamId = true, 111
is(Util.GetPlayerCurAIType("smith"), 8)
smith.isExistTeam, unit.teamId = false, -1
Util.ResetAllWayWardPlayerAI(false)
is(unit.searchPathFaliureCnt, 0)
Util.StartPlayerSpecAI("smith", 4, false, false, true)
is(smith.aiType, 4)
is(told[#told], "smith 4 0")
Util.StopPlayerAI("smith")
Util.ResetStartPlayerAI("smith")
Util.StartExcuteNextPlayerAI("smith")
Util.ForceIdleCoatardToSaleItem("smith")
is(smith.aiType, 12)
unit.curExcuteAI = 13
smith.aiType = 13
Util.ForceIdleCoatardToSaleItem("smith")
is(smith.aiType, 13)

smith.isHasHandleNeed = true
Util.CompleteHandleCoatardNeed("smith")
is(smith.isHasHandleNeed, false)
is(told[#told], "all helped")

local minds = LuaHelper.GetPlayerAIManager()
Util.UnopenJoinTeamAI()
is(minds:IsOpenAI(14), false)
Util.OpenJoinTeamAI()
is(minds:IsOpenAI(14), true)

-- All who live here leave, five to a team; whoever leads it decides how long.
Test.GiveLife("well")
Util.FroceFreePlayersToExperRisk(0)
is(smith.aiType .. " " .. unit.CurSceneID, "8 301")
unit.curExcuteAI = 8
is(Util.GetTeamIdByCoatardUid("well"), unit.teamId)
is(Util.IsTrackTeamId(unit.teamId), false)
QVGlobalData.Instance.TrackTeamId = unit.teamId
is(Util.IsTrackTeamId(unit.teamId), true)
Util.ResetExperRiskLeftTime(50)
is(unit.riskLeftCycleTime, 50)
is(Util.GetCoatardExperienceBackTime(unit.teamId), 0)
is(Util.GetTeamRiskIsFirstTran(unit.teamId) or Util.IsFirstFightTran(), false)

Util.RemoveOtherPlayerByType(6, true)
Util.ResetForceFollowInfo()
Util.NotifyLearnSkillResult(true, "smith")

-- Who leaves for good is in no team any more, and a team without a leader breaks up.
local team = unit.teamId
told = {}
Util.DiscardCoatard("smith")
is(objects:GetPlayerCount(), 10)
is(told[#told], "end " .. team)
is(Util.GetCoatardCurAI("smith"), 0)
Util.DiscardCoatard("smith")
