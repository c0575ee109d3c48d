-- The player's school, from the first list of its buildings to the way out. While it stands and the connection is lost, it
-- waits, logs in again by itself, and takes over what has changed.
local Tip = require 'UI.Tip.Tip'
local MainPanel = require 'UI.MainPanel.MainPanel'
local ServedSchool = require 'Module.ServedSchool'
local Fields = require 'Module.Fields'

School = {}

local mainScene, house = 101, 1
local viewOffset = Vector3(0, 30, 77)    -- the school's camera looks along this from what it follows
local headRise = 5                       -- how high names hang over people and houses
local secondsBetween, mostTries = 3, 20
-- What the host itself takes pictures and signs from: over houses and heads, in talk, and for what is handed over.
local packages = { 'ItemIcon', 'ItemFace', 'Title3d', 'Tip' }

local received = {}                      -- buildings of the login that is under way
local isInside, isStanding, isReturning = false, false, false

local function rowOf(building) return DataTableManager.GetData(building.m_build_id, 'BuildingTemplate') end

local function onBuildings(body)
  for _, building in ipairs(body.list) do
    if rowOf(building) then received[#received + 1] = building end
  end
end

-- The school stands, for the first time or again.
function School.Show()
  isStanding = true
  Outing.End()
  Util.RemoveInitSceneUI()
  local eye = CameraController.Instance
  if eye then eye.followOffset, eye.distance = viewOffset, headRise end
  MainPanel.Open()
  Areas.Show()
  Events.Send('SchoolEntered')
end

-- A scene that cannot be loaded would leave the player at the login for good.
local function watchLoad()
  StartRoutine(function()
    repeat NextFrame() until isStanding or not isInside or not LuaHelper.GetSceneManager().isCutScene
    if isInside and not isStanding then School.Leave('学校无法打开') end
  end)
end

-- The scene has been loaded anew, and everybody in it has gone.
local function arrive()
  School.Show()
  Guests.Invite()
end

function School.ComeHome()
  isStanding = false
  watchLoad()
  LuaHelper.GetSceneManager():LoadScene(mainScene, arrive, true)
end

-- The host has come back by itself: there was no way to where the player wanted to go.
local function onScene(scene, previous)
  if not isStanding or scene ~= mainScene or previous == mainScene then return end
  Tip.Show('前路不通，队伍折返')
  arrive()
end

local function enter()
  isInside = true
  for _, package in ipairs(packages) do LuaHelper.GetPanelManager():AddPackage(package) end
  Util.InitGameConstDefine { true, false, true, true, true, true, true, true, 3, 4, true }
  Util.InitSetBattleConfig(false, false, false)
  Disciples.Enter()
  for _, building in ipairs(received) do Util.InitOnlineBuildDetail(building, rowOf(building), false) end
  LuaHelper.GetSceneManager().isEnterGame = true
  School.ComeHome()
end

-- The server may have lost or changed something meanwhile.
local function takeUpAgain()
  isReturning = false
  local known, isLost = {}, false
  for _, building in ipairs(received) do
    known[building.m_build_uuid] = true
    Util.UpdateBuildDetail(building, rowOf(building))
    isLost = ServedSchool.PutRight(building) or isLost
  end
  for _, building in ipairs(LuaHelper.GetObjectManager():GetAllBuildData():ToTable()) do
    if not known[building.uid] and not building.isPayavisit then LuaHelper.GetObjectManager():RemoveBuildingGoByUid(building.uid) end
  end
  Disciples.TakeUpAgain()
  Util.StartReConnecting(false)
  Tip.Release()
  Tip.Show(isLost and '已重新连接，断线时的改动没有保存' or '已重新连接')
end

local function onLoginComplete()
  ServedSchool.Clear()
  for _, building in ipairs(received) do ServedSchool.Keep(building) end
  if isReturning then takeUpAgain() elseif not isInside then enter() end
  received = {}
end

local function tryAgain(triesLeft)
  StartRoutine(function()
    WaitReal(secondsBetween)
    if not isReturning then return end
    if triesLeft == 0 then return School.Leave('与服务器的连接已断开') end
    received = {}
    School.triesLeft = triesLeft - 1
    Login.Start(Util.GetString('UserAccount'), Util.GetString('UserPassword'))
  end)
end

local function onLoginFailed(reason, isFinal)
  if not isInside then return end
  if isFinal then return School.Leave(reason) end
  if isReturning then return tryAgain(School.triesLeft) end
  isReturning = true
  Util.StartReConnecting(true)
  Tip.Show(reason .. '，正在重新连接…')
  Tip.Hold('正在重新连接…')
  tryAgain(mostTries)
end

-- Back to the login panel, which says why.
function School.Leave(reason)
  isInside, isReturning, received = false, false, {}
  Tip.Release()
  Login.Leave()
  SchoolLayoutEditorCtrl.Close()
  MainPanel.Close()
  LuaHelper.GetSceneManager().isEnterGame = false
  Util.ReturnBackLogin()
  Disciples.Forget()
  Events.Send('SchoolLeft', reason)
end

function School.IsInside() return isInside end

-- The view goes to a house that the player has just ordered: it may stand anywhere.
local function onBuilding(body)
  local building, objects = body.data, LuaHelper.GetObjectManager()
  local before = objects:GetBuildDataByUid(building.m_build_uuid)
  if before and before.storage > building.m_build_storage then Fields.ShowHarvest(before) end
  ServedSchool.Keep(building)
  -- what has ripened is ripe, whatever this machine's clock says
  if building.m_build_storage > 0 then ServerTime.AtLeast(building.m_build_producetime) end
  local record = Util.UpdateBuildDetail(building, rowOf(building))
  if not before and record and record.buildCategory == house then
    objects:MoveViewToTarget(objects:GetBuildingGo(record.uid), viewOffset, false)
  end
end

local function onMoved(body)
  ServedSchool.Keep(body.data)
  ServedSchool.PutRight(body.data)
end

local function onRemoved(body)
  ServedSchool.Forget(body.uid)
  LuaHelper.GetObjectManager():RemoveBuildingGoByUid(body.uid)
end

local function onArranged()
  for _, building in ipairs(received) do
    ServedSchool.Keep(building)
    Util.InitOnlineBuildDetail(building, rowOf(building), true)
  end
  received = {}
  Events.Send('Arranged')
end

-- Called once, when the network is there.
function School.Listen()
  Network.On('Buildings', onBuildings)
  Network.On('Arranged', onArranged)
  Network.On('Building', onBuilding)
  Network.On('BuildingMoved', onMoved)
  Network.On('BuildingRemoved', onRemoved)
  Events.Add('SceneEntered', onScene)
  Events.Add('Refused', ServedSchool.Undo)
  Events.Add('LoginComplete', onLoginComplete)
  Events.Add('LoginFailed', onLoginFailed)
end
