-- The disciples, between the server, which keeps their records, and the host, in which they live.
local Petals = require 'UI.Tip.Petals'

Disciples = {}

local sale, resting, forgeMaster, forging = 12, 13, 109, 5
local house, forge = 1, 3          -- as buildings are numbered
local secondsBetween = 3
local stay = {}                    -- another one after each logout
local teams, received = {}, {}     -- of the login that is under way
local own = {}                     -- whom the server knows
local loot = {}                    -- who has brought something home and not sold it yet

local function objects() return LuaHelper.GetObjectManager() end

-- Calls a function of the host with a record of the server, and with what the record lacks.
local function hand(call, disciple)
  local row = DataTableManager.GetData(disciple.m_coatard_id, 'CoatardTemplate')
  if not row then return Util.LogError('Nobody can be the disciple ' .. disciple.m_coatard_id) end
  own[disciple.m_coatard_uuid] = true
  disciple.m_coatard_spellpoint_completetime = 0
  disciple.m_coatard_animal_id = 0
  disciple.m_coatard_revengebattle_recovertimes = 0
  call(disciple, row, 0, false)
end

function Disciples.Forget()
  stay = {}
  teams, received, own, loot = {}, {}, {}, {}
end

-- Teams first, or those who are away lose theirs.
function Disciples.Enter()
  Util.OnNotifyAllBattlearrayDetails(teams)
  for _, disciple in ipairs(received) do hand(Util.InitOnlineCoatardDetail, disciple) end
  teams, received = {}, {}
end

-- The connection is back, and the server may have lost or changed something meanwhile.
function Disciples.TakeUpAgain()
  local before = own
  own = {}
  Util.OnNotifyAllBattlearrayDetails(teams)
  for _, disciple in ipairs(received) do hand(Util.UpdateCoatardDetail, disciple) end
  for uid in pairs(before) do
    if not own[uid] then Util.DiscardCoatard(uid) end
  end
  teams, received = {}, {}
end

-- Guests and ghosts are the host's alone.
function Disciples.IsOwn(uid) return own[uid] == true end

function Disciples.HasLoot(uid) return loot[uid] == true end

-- Somebody who can set out with others.
function Disciples.IsFree(uid) return Util.GetTeamIdByCoatardUid(uid) < 1 and Util.GetPlayerCurAIType(uid) ~= resting end

-- Tells whether more than so many could set out now.
function Disciples.AreMoreFree(count)
  for uid in pairs(own) do
    if Disciples.IsFree(uid) then count = count - 1 end
    if count < 0 then return true end
  end
  return false
end

function Disciples.BringHome(uids)
  for _, uid in ipairs(uids) do loot[uid] = true end
end

-- The records of all, by name of their template.
function Disciples.All()
  local found = {}
  for _, disciple in ipairs(objects():GetPlayerDataList():ToTable()) do
    if own[disciple.uid] then found[#found + 1] = disciple end
  end
  table.sort(found, function(a, b) return a.tempId < b.tempId or a.tempId == b.tempId and a.uid < b.uid end)
  return found
end

-- The record of one, if there is one.
function Disciples.Find(uid)
  for _, disciple in ipairs(Disciples.All()) do
    if disciple.uid == uid then return disciple end
  end
end

-- What somebody pays at the forge is the school's.
local function showPayment()
  local building = objects():GetBuildDataByType(house, forge)
  if building then Petals.ComeFrom(objects():GetBuildingGo(building.uid)) end
end

local function onTraded(body)
  if body.activity == sale then
    loot[body.uid] = nil
    objects():ExcuteSaleItemSuccess(body.uid)
  elseif body.ok then
    if body.activity == forging then showPayment() end
    local seller = body.activity == forging and forgeMaster or -1
    objects():ExcuteAIResultSuccess(body.uid, body.activity, true, seller, body.item, body.price)
  else
    objects():ExcuteAIResultFailure(body.uid, body.activity)
  end
end

local function onTeamSettled(body)
  if not body.ok then return objects():ExcuteExperRiskFailure(body.id, body.level, true) end
  if #body.items > 0 then
    for _, uid in ipairs(objects():GetOutTeamMembers(body.id):ToTable()) do loot[uid] = true end
  end
  objects():ExcuteExperRiskSuccess(body.id, body.scene, body.level, body.items)
end

local function askAgain(request, wish)
  local mine = stay
  StartRoutine(function()
    WaitReal(secondsBetween)
    if stay == mine then Network.Send(request, wish) end
  end)
end

-- What disciples ask the server for and wait for. It may not want to at first.
local refused = {
  DeleteTeam = askAgain,      -- until then the members are home, but can go nowhere else
  SettleTeam = askAgain,      -- until then they are away
}

-- A team that the server does not know stays at home.
function refused.CreateTeam(_, wish) Util.OnNotifyDeleteBattlearrayResult(wish.data.m_battlearray_id) end

function refused.Trade(_, wish) objects():ExcuteAIResultFailure(wish.uid, wish.activity) end

-- Only the server would say when somebody is well again. So he gets up at once.
function refused.Begin(_, wish)
  local disciple = wish.activity == resting and Disciples.Find(wish.uid)
  if not disciple then return end
  disciple.healCompleteTime = 0
  objects():GetHealingPlayerList()
end

local function onDismissed(body)
  own[body.uid] = nil
  Util.DiscardCoatard(body.uid)
  Events.Send('DisciplesChanged')
end

-- Called once, when the network is there.
function Disciples.Listen()
  Network.On('Teams', function(body) teams, received = body.list, {} end)
  Network.On('Disciples', function(body)
    for _, disciple in ipairs(body.list) do received[#received + 1] = disciple end
  end)
  Network.On('Loot', function(body)
    loot = {}
    Disciples.BringHome(body.uids)
  end)
  Network.On('Team', function(body) Util.OnNotifyOneBattlearrayDetail(body.data) end)
  Network.On('TeamCreated', function(body) objects():NotifyCreateTeamResult(body.ok, body.id) end)
  Network.On('TeamDeleted', function(body) Util.OnNotifyDeleteBattlearrayResult(body.id) end)
  Events.Add('Refused', function(request, wish)
    if refused[request] then refused[request](request, wish) end
  end)
  Network.On('Disciple', function(body) hand(Util.UpdateCoatardDetail, body.data) end)
  Network.On('Strength', function(body) Util.OnNotifyCoatardCurStrength(body.uid, body.strength) end)
  Network.On('Traded', onTraded)
  Network.On('TeamSettled', onTeamSettled)
  Network.On('Dismiss', onDismissed)
end
