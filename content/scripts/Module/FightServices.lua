-- Short answers to what the host asks and tells about fights, until there are dungeons to go to.
CombatManager, SkillManager, ActivityManager = {}, {}, {}

-- The disciples stand where the scene wants them; nobody walks or rides in.
function CombatManager.GetSetUpPosInfo() return { isAutoFollow = false, isSetUpPos = false } end

function CombatManager.GetSpecSetUpBornPos() end

function CombatManager.IsPreSpawnData() return true end

function CombatManager.InitTranscriptWave() return 1 end

function CombatManager.UpdateTranscriptWaveInfo() end

function CombatManager.OnMoveCombatUnitEnd() Util.NotifyStartEnterCombat(0, false) end

function CombatManager.OnTranscriptWaveEnd() end

function CombatManager.OnTranscriptPlayerAllDead() end

function CombatManager.OnTranscriptRobotAllDead() end

function CombatManager.OnLoadCoatardInMemoryCom() end

function CoatardManager.GetModelInfoByTempId(id)
  return CoatardManager.GetModelPathByTempId(id), CoatardManager.GetActionResByTempId(id)
end

function SkillManager.GetRandomSkillIds() return { 11, 12 } end

function ActivityManager.ShowBossHurtTip() end

function CombatManager.ShowFightInfoBySchoolCombat() Util.NotifyStartEnterCombat(0, false) end

function CombatManager.GetWorldBossActivityBiologyInfo() end

function Game.OnStartPreLoadTranModel() end
