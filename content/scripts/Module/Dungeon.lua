-- A team in a dungeon: the way in, one fight after the other, and the way home. The host lets them fight; here stands what
-- begins and ends it. There is one run at a time, and whatever waits belongs to the run in which it began.
local Tip = require 'UI.Tip.Tip'
local FightPanel = require 'UI.Battle.FightPanel'
local ResultPanel = require 'UI.Battle.ResultPanel'

Dungeon = {}

local school, level = 101, 1
local breath, cheer = 2, 1.8        -- seconds before a fight, until all have appeared, and after the last one
local run

local function objects() return LuaHelper.GetObjectManager() end

local function after(seconds, call)
  local mine = run
  StartRoutine(function()
    Wait(seconds)
    if run == mine then call() end
  end)
end

local function askToBegin() Network.Send('BeginRun', { team = run.team, scene = run.scene }) end

function Dungeon.IsOut() return run ~= nil end

-- The server is told first: it may know the team no more.
function Dungeon.Start(scene, uids)
  if run then return end
  objects():NotifyInnerTeamExperRisk(scene, true, uids[1], uids[2] or '', uids[3] or '', uids[4] or '', uids[5] or '')
  local team = Util.GetTeamIdByCoatardUid(uids[1])
  if team < 1 then return Tip.Show('他们现在不能同行') end
  run = { team = team, scene = scene, members = uids, wave = 1, waves = 1, given = {} }
  Tip.Wait('正在出发…')
  askToBegin()
end

-- What they look like comes before the scene does, so that nobody appears late.
local function onBegun(body)
  if not run or run.isBegun or run.team ~= body.team then return end
  run.isBegun = true
  local rows = {}
  for i, uid in ipairs(run.members) do
    local id = Disciples.Find(uid).tempId
    rows[i] = { szModelName = CoatardManager.GetModelPathByTempId(id), szActionAsset = CoatardManager.GetActionResByTempId(id) }
  end
  run.missing = #rows
  Util.LoadAllCoatardModelInMemory(rows)
end

local function onArrived()
  run.since = Clock.Now
  FightPanel.Open(run)
  Dungeon.Fight()
end

function Dungeon.CountLoaded()
  if not run or not run.missing then return end
  run.missing = run.missing - 1
  if run.missing > 0 then return end
  run.missing = nil
  Tip.EndWait()
  School.GoOut()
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

local function tellServer() Network.Send('EndRun', { team = run.team, won = run.isWon }) end

-- The host may tell it twice, even that both sides have fallen: the first time counts. What it tells before the team has
-- arrived is the late end of an earlier fight.
function Dungeon.End(isWon)
  if not run or run.isOver or not run.since then return end
  run.isOver, run.isWon, run.seconds = true, isWon, Clock.Now - run.since
  LuaHelper.GetSpawnerManager():SetCombatEndUnitState(isWon, false, '', '')
  tellServer()
  after(cheer, function()
    FightPanel.Close()
    ResultPanel.Open(run, Dungeon.GoHome)
  end)
end

local function onEnded(body)
  if not run or run.team ~= body.team then return end
  run.gains = body
  if #body.items > 0 then Disciples.BringHome(run.members) end
  ResultPanel.Refresh()
end

-- The team goes home while the host still knows it: the change of scenes forgets it.
local function release()
  local team, isWon = run.team, run.isWon
  run = nil
  FightPanel.Close()
  ResultPanel.Close()
  Util.DisableABAutoUnload(false)
  if isWon then objects():ExcuteExperRiskSuccess(team, school, level, nil) else objects():ExcuteExperRiskFailure(team, level, true) end
end

function Dungeon.GoHome()
  if not run then return end
  release()
  School.ComeHome()
end

-- A dungeon that cannot be loaded: the host has gone back to the school by itself.
local function onScene(scene)
  if not run or scene ~= school then return end
  release()
  Tip.Show('前路不通，队伍折返')
  School.Show()
end

local function onRefused(request)
  if not run then return end
  if request == 'EndRun' then
    run.gains = { silver = 0, items = {} }
    return ResultPanel.Refresh()
  end
  if request ~= 'BeginRun' then return end
  Util.ClearSchoolBattleData()    -- the end of this run may have been known already
  Tip.EndWait()
  release()
end

-- What was told when the connection was gone is told again.
local function onConnected()
  if not run then return end
  if not run.isBegun then askToBegin() elseif run.isOver and not run.gains then tellServer() end
end

local function forget()
  run = nil
  FightPanel.Close()
  ResultPanel.Close()
end

-- Called once, when the network is there.
function Dungeon.Listen()
  Network.On('RunBegun', onBegun)
  Network.On('RunEnded', onEnded)
  Events.Add('SceneEntered', onScene)
  Events.Add('Refused', onRefused)
  Events.Add('LoginComplete', onConnected)
  Events.Add('SchoolLeft', forget)
end
