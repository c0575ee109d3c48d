-- Fights with other schools. The server has decided them when they begin; the host shows them round by round: the own ones before
-- the gate, those of others where the schools meet. The school makes room meanwhile.
local Tip = require 'UI.Tip.Tip'
local SchoolsCtrl = require 'UI.Battle.SchoolsCtrl'
local DuelPanel = require 'UI.Battle.DuelPanel'

Duels = {}

local school = 101
local gate = { sceneType = 10, sceneId = 5003, rowSetpNum = 3, posX = 92, posY = 60, posZ = 72, rotX = 28, rotY = 236, rotZ = 0, fielView = 100 }
local meeting = { sceneType = 100, sceneId = 5001, rowSetpNum = 3, posX = 119, posY = 28, posZ = -64, rotX = 30, rotY = 75, rotZ = 0, fielView = 22 }
local viewOffset = Vector3(92, 100, 62)    -- from the disciple whom the camera follows; the height says how near it goes
local headRise = -4    -- so near, names and bars hang lower than at home
local breath, cheer = 1.5, 1.8
local names = {}       -- of other schools, by their characters
local duel

local function ask(name, body)
  if Outing.CanBegin() then Outing.Ask(name, body) end
end

function Duels.Challenge(id) ask('Challenge', { character = id }) end

function Duels.Watch(id) ask('Watch', { character = id }) end

function Duels.Foresee(scene) ask('Foresee', { scene = scene }) end

-- The host forgets whose school this is when it makes room.
local function rememberOwner()
  local state = QVGlobalData.Instance
  state.charOid, state.charName, state.schoolLevel = MainCharData.id, MainCharData.name, MainCharData.schoolLevel
end

-- From now on there is something to skip.
local function announce(text)
  duel.back = Util.ForceEndSchoolBattleRound
  DuelPanel.Announce(text)
end

-- Calls after a breath, unless the player has skipped the fight by then.
local function soon(start)
  Outing.After(breath, function()
    if not duel.isOver then start() end
  end)
end

-- At the meeting nobody rides up, and the host takes the other side for monsters unless it is told.
local function meet()
  announce(duel.title)
  soon(function()
    for tag, class in pairs { CombatPlayer = 'QVPlayerAIController', Robot = 'QVRobotAIController' } do
      for _, fighter in ipairs(World.AllTagged(tag):ToTable()) do fighter:Get(class).isPVP = true end
    end
    Util.NotifyStartEnterCombat(breath, true)
  end)
end

local function goHome()
  Util.BackMainScene(school)
  School.Show()
end

local function forget()
  duel = nil
  DuelPanel.Close()
end

local function begin(shown, show)
  shown.back, shown.close = goHome, forget
  if not Outing.Begin(shown) then return end
  duel = shown
  Util.ClearSchoolBattleData()
  show()
  rememberOwner()
  CameraController.Instance.followOffset, CameraController.Instance.distance = viewOffset, headRise
  DuelPanel.Open(duel.title)
end

local function onDuel(body)
  if not Outing.Hear('Challenge') then return end
  for _, fighter in ipairs(body.fighters) do fighter.mountModelId, fighter.isRideCombat = 0, false end
  begin({ title = '我派 对 ' .. body.school.name, enemy = body.school.name, won = body.won }, function()
    Util.OnNotifySchoolbattleConfirmenemyResult({
      m_bWin = body.won, m_bHasAward = body.award, m_charBrief = body.school, m_charCoatardsBrief = body.fighters, m_roundReport = body.rounds,
    }, gate, #body.fighters, #body.rounds)
  end)
end

local function complete(fighters)
  for _, fighter in ipairs(fighters) do
    fighter.m_coatard_secondname, fighter.m_coatard_level, fighter.m_coatard_attrqualityvalue = '', 0, 0
    fighter.mountModelId, fighter.isRideCombat = 0, false
  end
end

local function onWatched(body)
  if not Outing.Hear('Watch') then return end
  local red, blue = body.report.m_red_coatard, body.report.m_blue_coatard
  complete(red)
  complete(blue)
  local first, second = names[body.red] or '红方', body.school.name
  begin({ title = first .. ' 对 ' .. second, enemy = second, won = body.won, winner = body.won and first or second, isMeeting = true }, function()
    Util.OnNotifyDiffSchoolbattleConfirmenemyResult({
      red_charoid = body.red, blue_charoid = body.blue, m_bWin = body.won, m_bHasAward = body.award, m_charBrief = body.school,
      charFightReport = body.report,
    }, meeting, #red, #blue, #body.report.m_coatard_report)
  end)
end

-- Somebody of this kind who can go along and has not been taken yet.
local function findFree(kind, taken)
  for _, disciple in ipairs(Disciples.All()) do
    if disciple.tempId == kind and not taken[disciple.uid] and Disciples.IsFree(disciple.uid) then return disciple.uid end
  end
end

-- A dungeon whose end is known: the same disciples go there, or nobody.
local function onForeseen(body)
  if not Outing.Hear('Foresee') then return end
  local uids, taken = {}, {}
  for i, info in ipairs(body.rounds[1].m_my_coatard_info) do
    local uid = findFree(info.m_sb_coatard_id, taken)
    if not uid then return Tip.Show('他们现在不能同行') end
    uids[i], taken[uid] = uid, true
  end
  Util.ClearSchoolBattleData()
  Util.OnNotifyTranscirptBattleConfirmenemyResult({ m_roundReport = body.rounds }, #body.rounds)
  rememberOwner()
  if not Dungeon.Start(body.scene, uids) then Util.ClearSchoolBattleData() end    -- or it would decide the next run
end

-- The host counts the models of the fight. When all are there the disciples come.
local function onProgress(loaded, total)
  if duel and not duel.isReady and loaded == total then
    duel.isReady = true
    if duel.isMeeting then meet() else Util.UIFXAnimPlayComplete(true) end
  end
end

-- All stand at their places.
function CombatManager.ShowFightInfoBySchoolCombat(name, strength)
  if not duel then return end
  announce('迎战 ' .. name)
  soon(function() Util.NotifyStartEnterCombat(0, false) end)
end

-- Whoever ends the fight, the server's word counts.
local function finish()
  if not duel or duel.isOver then return end
  duel.isOver = true
  LuaHelper.GetSpawnerManager():SetCombatEndUnitState(duel.won, true, '', '')
  Outing.After(cheer, function()
    duel.back = goHome
    local title = duel.winner and duel.winner .. '得胜' or duel.won and '技高一筹' or '略逊一筹'
    DuelPanel.ShowEnd(title, duel.title, duel.won and duel.enemy .. '甘拜下风' or duel.enemy .. '棋高一着')
  end)
end

-- Called once, when the network is there.
function Duels.Listen()
  Network.On('Schools', function(body)
    for _, other in ipairs(body.list) do names[other.char_oid] = other.name end
    SchoolsCtrl.Show(body.list)
  end)
  Network.On('Duel', onDuel)
  Network.On('Watched', onWatched)
  Network.On('Foreseen', onForeseen)
  Events.Add('VisitProgress', onProgress)
  Events.Add('FightEnded', finish)
end
