-- Scripts of a fight: they start each wave when the disciples have come to it, and remember how it ends.
local function tell(name) return function(...) told = told .. name .. ' ' end end

told = ''
CombatManager = {
  InitTranscriptWave = function() return 1 end,
  GetSetUpPosInfo = function() return { isAutoFollow = false, isSetUpPos = false } end,
  GetSpecSetUpBornPos = function() end,
  OnMoveCombatUnitEnd = function() Fight() end,
  UpdateTranscriptWaveInfo = tell 'next',
  OnTranscriptWaveEnd = tell 'won',
  OnTranscriptPlayerAllDead = tell 'lost',
}
function CoatardManager.GetModelInfoByTempId(id)
  local row = DataTableManager.GetData(DataTableManager.GetData(id, 'CoatardTemplate').nModelId, 'ClientModelTemplate')
  return row.szModelName, row.szActionAsset
end
function CoatardManager.GetCoatardPartEffectInfo() end
SkillManager = { GetRandomSkillIds = function() return { 11, 12, 13 } end }
ActivityManager = { ShowBossHurtTip = tell 'boss' }

-- Gives the monsters their hit points and begins.
function Fight()
  for _, monster in ipairs(World.AllTagged('Enemy'):ToTable()) do
    local unit = monster:Get 'MonsterCombatCtrl'
    if not unit.aiController.IsDead then unit:ResetHP(300, 300) end
  end
  Util.NotifyStartEnterCombat(0, false)
end

-- Changes a field of a model for one fight.
function Spoil(id, field)
  local row = DataTableManager.GetData(id, 'ClientModelTemplate')
  local before = row[field]
  row[field] = 'missing'
  return function() row[field] = before end
end
