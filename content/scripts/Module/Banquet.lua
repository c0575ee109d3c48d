-- A banquet in the player's school. The server says who comes; the host seats them.
local Tip = require 'UI.Tip.Tip'
local ActivityPanel = require 'UI.Activity.ActivityPanel'

Banquet = {}

local viewOffset = Vector3(2, 50, 68)
local isRunning, ends, guests = false, 0, 0

local function describe()
  if not isRunning then return { icon = 'Activity/banquet', title = '设宴', hint = '邀各派同门共饮' } end
  local left = math.max(ends - ServerTime.GetTime(), 0)
  return { icon = 'Activity/banquet', title = '仙宴', hint = string.format('宾客 %d 人 · %d:%02d', guests, math.floor(left / 60), left % 60) }
end

local function look()
  local tables = World.AllTagged('Unit'):ToTable()
  if tables[1] then LuaHelper.GetObjectManager():MoveViewToTarget(tables[1], viewOffset, false) end
  return tables[1] ~= nil
end

-- While it lasts, a click goes there.
local function click()
  if isRunning then return look() end
  Outing.Ask('GiveBanquet', { starts = true })
end

-- The tables come a little later.
local function lookSoon()
  StartRoutine(function()
    repeat NextFrame() until not isRunning or not Outing.IsHome() or look()
  end)
end

-- The tables of a visited school are its own. The host sets up ours when the player comes home.
local function isElsewhere() return LuaHelper.GetSceneManager().isInOtherSchoolScene end

local function onGuest(body)
  guests = guests + 1
  if not isElsewhere() then Util.NotifyNewBanquestMember(body.character, body.model) end
  ActivityPanel.Refresh()
end

-- A login tells it again: whoever sits there stays, and who has come meanwhile sits down too.
local function onBanquet(body)
  if body.running == isRunning then
    for i = guests + 1, isRunning and #body.guests or 0 do onGuest { character = 0, model = body.guests[i] } end
    return
  end
  isRunning, ends, guests = body.running, body.ends, #body.guests
  if not isElsewhere() then Util.StartOrEndImmBanquest(isRunning, guests, body.guests) end
  if isRunning and Outing.Hear('GiveBanquet') then lookSoon() end
  Tip.Show(isRunning and '仙宴开席，宾客陆续入座' or '宴席已散')
  ActivityPanel.Refresh()
end

function Game.OnClickImmBanquest(isVisiting) Tip.Show(isVisiting and '主人正在设宴，你也来饮一杯' or '仙宴正酣，宾客尽欢') end

-- Guests whom nobody knows by name, and the host.
function CoatardManager.GetModelIdByTempId() return math.random(2001, 2002) end

function ActivityManager.GetPartyJoinTotalCnt() return guests end

-- Called once, when the network is there.
function Banquet.Listen()
  ActivityPanel.Add(describe, click)
  Network.On('Banquet', onBanquet)
  Network.On('Guest', onGuest)
  Events.Add('SchoolLeft', function() isRunning, guests = false, 0 end)
end
