-- Scripts of a fight: they start each wave when the disciples have come to it, and remember how it ends.
local function tell(name) return function(...) told = told .. name .. ' ' end end

told, life = '', 300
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
    if not unit.aiController.IsDead then unit:ResetHP(life, life) end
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

-- The boss of all schools stands in a scene like the dungeon.
local scenes, people, places = require 'Tables.SceneTemplate', require 'Tables.BiologyTemplate', require 'Tables.SceneBiologyTemplate'
scenes[5002] = {}
for key, value in pairs(scenes[401]) do scenes[5002][key] = value end
scenes[5002].nSceneType, scenes[5002].iMonsterSceneId = 5, 502
places[502] = { szPoint = { { iPosIndex = 1540, r = 0, y = 0 } }, szPointMonster = { { { id = 3003, count = 1, iScale = 2 } } } }
people[3003] = { iType = 4, szName = 'Boss', szTitle = '', iModel = 3003, iLevel = 20, iHP = 900, iScale = 1 }
