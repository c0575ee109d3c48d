-- Scripts of a fight between two schools that the server has decided: they let the disciples ride in, begin, and remember the end.
told = ''
local function tell(name) return function() told = told .. name .. ' ' end end

CombatManager.GetSetUpPosInfo = function()
  return {
    isAutoFollow = false, isSetUpPos = true, rowCnt = 3, spawnGridIndex = 46888, spwanPosY = 0.1, targetGridIndex = 42688, targetPosY = 0.1,
    moveSpeed = 6, targetRotX = 0, targetRotY = 180, targetRotZ = 0,
  }
end
CombatManager.ShowFightInfoBySchoolCombat = function(name, strength, disciples)
  told = told .. name .. ' ' .. strength .. ' ' .. disciples .. ' '
  Util.NotifyStartEnterCombat(0, false)
end
CombatManager.OnTranscriptRobotAllDead = tell 'won'
CombatManager.OnTranscriptPlayerAllDead = tell 'lost'
PayavisitFXAnimCtrl.SetTransitionValue = function(loaded, total)
  if loaded == total then Util.UIFXAnimPlayComplete(true) end
end

local scenes, places = require 'Tables.SceneTemplate', require 'Tables.SceneBiologyTemplate'
scenes[5003] = {}
for key, value in pairs(scenes[101]) do scenes[5003][key] = value end
scenes[5003].nSceneType, scenes[5003].iMonsterSceneId, scenes[5003].szBornPosition = 10, 503, { iGridIndex = 46888, y = 0.1 }
places[503] = { szPoint = { { iPosIndex = 38186, r = 0, y = 0.1 } }, szPointMonster = { {} } }

enter = { sceneType = 10, sceneId = 5003, rowSetpNum = 3, posX = 40, posY = 26, posZ = 20, rotX = 28, rotY = 236, rotZ = 0, fielView = 4 }

-- The hit points of both sides after each round, in order of their ids; each disciple begins with 900.
function Rounds(mine, theirs, keys)
  local list, rounds = {}, {}
  local function side(after, firstId, before)
    local infos = {}
    for i, hp in ipairs(after) do
      infos[i] = { [keys.id] = firstId + i, [keys.from] = before and before[i] or 900, [keys.to] = hp }
    end
    return infos
  end
  for i = 1, #mine do
    rounds[i] = { [keys.mine] = side(mine[i], 1000, mine[i - 1]), [keys.theirs] = side(theirs[i], 1000, theirs[i - 1]) }
  end
  return rounds
end

schoolKeys = { id = 'm_sb_coatard_id', from = 'm_sh_coatard_start_hp', to = 'm_sh_coatard_end_hp', mine = 'm_my_coatard_info', theirs = 'm_enemy_coatard_info' }
colourKeys = { id = 'm_coatard_id', from = 'm_coatard_start_hp', to = 'm_coatard_end_hp', mine = 'm_red_coatard_info', theirs = 'm_blue_coatard_info' }
summary = { name = '云隐', face_id = 3, level = 12, charfightval = 5000, fbcoatardfightvalue = 3000, char_oid = 77 }

function SchoolBattle(won, mine, theirs)
  local fighters = {}
  for i = 1, #theirs[1] do
    fighters[i] = {
      m_coatard_brief_id = 1000 + i, m_coatard_brief_secondname = '', m_coatard_brief_level = 10 + i, m_coatard_brief_silveroutput = 1,
      m_coatard_brief_lingguoutput = 2, m_coatard_brief_lingguconsume = 60, m_coatard_brief_attrqualityvalue = 5, mountModelId = 0, isRideCombat = false,
    }
  end
  Util.OnNotifySchoolbattleConfirmenemyResult({
    m_bWin = won, m_bHasAward = true, m_charBrief = summary, m_charCoatardsBrief = fighters, m_roundReport = Rounds(mine, theirs, schoolKeys),
  }, enter, #fighters, #mine)
end

function ColourBattle(won, red, blue)
  local function side(count)
    local fighters = {}
    for i = 1, count do fighters[i] = { m_coatard_id = 1000 + i, m_coatard_hp = 900, m_coatard_secondname = '', m_coatard_level = 5, m_coatard_attrqualityvalue = 1, mountModelId = 0, isRideCombat = false } end
    return fighters
  end
  Util.OnNotifyDiffSchoolbattleConfirmenemyResult({
    m_bWin = won, m_bHasAward = false, red_charoid = 7, blue_charoid = 8, m_charBrief = summary,
    charFightReport = { m_red_coatard = side(#red[1]), m_blue_coatard = side(#blue[1]), m_coatard_report = Rounds(red, blue, colourKeys) },
  }, enter, #red[1], #blue[1], #red)
end
