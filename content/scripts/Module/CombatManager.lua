-- What the host asks and tells about fights. What a run makes of it stands in Module/Dungeon.

CombatManager, SkillManager, ActivityManager = {}, {}, {}

local monster, worldBoss = 1, 4
local bossSkills = { 13 }

-- Before the gate the disciples come from the yard. Elsewhere they stand where the scene wants them.
local beforeGate = 10
local fromYard = {
  isAutoFollow = false, isSetUpPos = true, rowCnt = 3, spawnGridIndex = 46888, spwanPosY = 0.1, targetGridIndex = 42688, targetPosY = 0.1,
  moveSpeed = 6, targetRotX = 0, targetRotY = 180, targetRotZ = 0,
}

function CombatManager.GetSetUpPosInfo(kind)
  return kind == beforeGate and fromYard or { isAutoFollow = false, isSetUpPos = false }
end

function CombatManager.GetSpecSetUpBornPos() end

function CombatManager.IsPreSpawnData() return true end

-- Told the number of waves; the answer is the one that comes first.
function CombatManager.InitTranscriptWave(count)
  Dungeon.ShowWave(1, count)
  return 1
end

function CombatManager.UpdateTranscriptWaveInfo(wave, count) Dungeon.ShowWave(wave, count) end

-- All stand at their places.
function CombatManager.OnMoveCombatUnitEnd() Dungeon.Fight() end

function CombatManager.OnTranscriptWaveEnd() Dungeon.End(true) end

function CombatManager.OnTranscriptPlayerAllDead() Events.Send('FightEnded', false) end

function CombatManager.OnTranscriptRobotAllDead() Events.Send('FightEnded', true) end

function CombatManager.OnLoadCoatardInMemoryCom() Dungeon.CountLoaded() end

function Game.OnStartPreLoadTranModel() end

-- The boss stands where his scene wants him.
function CombatManager.GetWorldBossActivityBiologyInfo() end

-- Model and actions of a disciple in a fight.
function CoatardManager.GetModelInfoByTempId(id)
  return CoatardManager.GetModelPathByTempId(id), CoatardManager.GetActionResByTempId(id)
end

-- One blow for each, and one art for those who have learnt any, at the places of their clips; 0 leaves a place empty. So they do
-- not all strike in one beat.
function SkillManager.GetRandomSkillIds(kind)
  if kind == worldBoss then return bossSkills end
  local blow = math.random(2) == 1 and { 11, 0 } or { 0, 14 }
  local art = kind == monster and { 0, 0 } or math.random(2) == 1 and { 12, 0 } or { 0, 15 }
  return { blow[1], blow[2], art[1], art[2] }
end

-- Large amounts are told in units of ten thousand.
function GameUtils.GetDamageNumFormat(amount)
  amount = tonumber(amount)
  return amount < 10000 and string.format('%d', amount) or string.format('%.1f万', amount / 10000)
end
