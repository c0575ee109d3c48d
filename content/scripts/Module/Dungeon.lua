-- A team in a dungeon: the way in, one fight after the other, and the way home. The host lets them fight; here stands what
-- begins and ends it.
local Tip = require 'UI.Tip.Tip'
local FightPanel = require 'UI.Battle.FightPanel'
local ResultPanel = require 'UI.Battle.ResultPanel'

Dungeon = {}

local school, level = 101, 1
local breath, cheer = 2, 1.8        -- seconds before a fight, until all have appeared, and after the last one
local run

local function objects() return LuaHelper.GetObjectManager() end

-- Calls later, unless the run has ended by then: on his way home the player is still out.
local function after(seconds, call)
  local mine = run
  Outing.After(seconds, function()
    if run == mine then call() end
  end)
end

-- The team goes home while the host still knows it: the change of scenes forgets it.
local function release()
  if not run then return end
  local team, isWon = run.team, run.isWon
  run = nil
  FightPanel.Close()
  ResultPanel.Close()
  Util.DisableABAutoUnload(false)
  if isWon then objects():ExcuteExperRiskSuccess(team, school, level, nil) else objects():ExcuteExperRiskFailure(team, level, true) end
end

local function tellServer(team, isWon) Network.Send('EndRun', { team = team, won = isWon }) end

local function breakOff()
  if run and not run.isOver and School.IsInside() then tellServer(run.team, false) end
  release()
end

-- The end of this run may have been known already.
local function giveUp()
  Util.ClearSchoolBattleData()
  release()
end

-- The server is told first: it may know the team no more. Tells whether the team is on its way.
function Dungeon.Start(scene, uids)
  if not Outing.CanBegin() then return false end
  Outing.GiveUp()
  objects():NotifyInnerTeamExperRisk(scene, true, uids[1], uids[2] or '', uids[3] or '', uids[4] or '', uids[5] or '')
  local team = Util.GetTeamIdByCoatardUid(uids[1])
  if team < 1 then
    Tip.Show('他们现在不能同行')
    return false
  end
  run = { team = team, scene = scene, members = uids, wave = 1, waves = 1, given = {}, back = Outing.End, close = breakOff }
  Outing.Ask('BeginRun', { team = team, scene = scene }, '正在出发…', giveUp)
  return true
end

-- What they look like comes before the scene does, so that nobody appears late.
local function load()
  local rows = {}
  for _, uid in ipairs(run.members) do
    local disciple = Disciples.Find(uid)      -- unless he has left the school since
    rows[#rows + 1] = disciple and {
      szModelName = CoatardManager.GetModelPathByTempId(disciple.tempId), szActionAsset = CoatardManager.GetActionResByTempId(disciple.tempId),
    }
  end
  run.missing = #rows
  Util.LoadAllCoatardModelInMemory(rows)
end

-- A run that nobody waits for any more ends on the server too, unless the next one takes its place there.
local function onBegun(body)
  local isAwaited = Outing.Hear('BeginRun')
  if isAwaited and Outing.Begin(run) then return load() end
  if isAwaited then giveUp() end
  if not run then tellServer(body.team, false) end
end

local function onArrived()
  run.since, run.back = Clock.Now, FightPanel.Leave
  FightPanel.Open(run)
  Dungeon.Fight()
end

function Dungeon.CountLoaded()
  if not run or not run.missing then return end
  run.missing = run.missing - 1
  if run.missing > 0 then return end
  run.missing = nil
  QVGlobalData.Instance.TrackTeamId = run.team
  LuaHelper.GetSceneManager():LoadScene(run.scene, onArrived, true)
end

function Dungeon.ShowWave(wave, waves)
  if not run then return end
  run.wave, run.waves = wave, waves
  FightPanel.Refresh()
end

-- Monsters come without life, some of them after the fight has begun. Each gets it once.
function Dungeon.GiveLife()
  for _, monster in ipairs(World.AllTagged('Enemy'):ToTable()) do
    local unit = monster:Get('MonsterCombatCtrl')
    if unit and unit.uuid ~= '' and not run.given[unit.uuid] then
      run.given[unit.uuid] = true
      local life = DataTableManager.GetData(unit.unitData.tempId, 'BiologyTemplate').iHP
      unit:ResetHP(life, life)
    end
  end
end

function Dungeon.Fight()
  if not run or run.isOver then return end
  FightPanel.Announce()
  after(breath, function()
    if run.isOver then return end
    run.isFighting = true
    Dungeon.GiveLife()
    Util.NotifyStartEnterCombat(0, false)
  end)
end

-- The host may tell it twice, even that both sides have fallen: the first time counts. What it tells before the team has
-- arrived is the late end of an earlier fight.
function Dungeon.End(isWon)
  if not run or run.isOver or not run.since then return end
  run.isOver, run.isWon, run.seconds = true, isWon, Clock.Now - run.since
  LuaHelper.GetSpawnerManager():SetCombatEndUnitState(isWon, false, '', '')
  tellServer(run.team, isWon)
  after(cheer, function()
    run.back = Dungeon.GoHome
    FightPanel.Close()
    ResultPanel.Open(run)
  end)
end

local function onEnded(body)
  if not run or not run.isOver or run.team ~= body.team then return end
  run.gains = body
  if #body.items > 0 then Disciples.BringHome(run.members) end
  ResultPanel.Refresh()
end

function Dungeon.GoHome()
  release()
  School.ComeHome()
end

local function onRefused(request)
  if request ~= 'EndRun' or not run or not run.isOver then return end
  run.gains = { silver = 0, items = {} }
  ResultPanel.Refresh()
end

-- What was told when the connection was gone is told again.
local function onConnected()
  if run and run.isOver and not run.gains then tellServer(run.team, run.isWon) end
end

-- Called once, when the network is there.
function Dungeon.Listen()
  Network.On('RunBegun', onBegun)
  Network.On('RunEnded', onEnded)
  Events.Add('Refused', onRefused)
  Events.Add('FightEnded', Dungeon.End)
  Events.Add('LoginComplete', onConnected)
end
