-- What the host asks and tells about fights. What a run makes of it stands in Module/Dungeon.

CombatManager, SkillManager, ActivityManager = {}, {}, {}

local worldBoss = 4
local skills, bossSkills = { 11, 12 }, { 13 }

-- The disciples stand where the scene wants them; nobody walks or rides in.
function CombatManager.GetSetUpPosInfo() return { isAutoFollow = false, isSetUpPos = false } end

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

function CombatManager.OnTranscriptPlayerAllDead() Dungeon.End(false) end

function CombatManager.OnTranscriptRobotAllDead() Dungeon.End(true) end

function CombatManager.OnLoadCoatardInMemoryCom() Dungeon.CountLoaded() end

function Game.OnStartPreLoadTranModel() end

function CombatManager.ShowFightInfoBySchoolCombat() Util.NotifyStartEnterCombat(0, false) end

-- The boss stands where his scene wants him.
function CombatManager.GetWorldBossActivityBiologyInfo() end

-- Model and actions of a disciple in a fight.
function CoatardManager.GetModelInfoByTempId(id)
  return CoatardManager.GetModelPathByTempId(id), CoatardManager.GetActionResByTempId(id)
end

function SkillManager.GetRandomSkillIds(kind) return kind == worldBoss and bossSkills or skills end

-- Large amounts are told in units of ten thousand.
function GameUtils.GetDamageNumFormat(amount)
  amount = tonumber(amount)
  return amount < 10000 and string.format('%d', amount) or string.format('%.1f万', amount / 10000)
end
