-- What the host asks and tells about the activities of disciples.
PlayerAIManager = {}

local buying, adventure, selling, visiting = 5, 8, 12, 16
local sword, stone = 3002, 3001
local riskScene, leastStrength = 301, 11
local atHome = 5                               -- as many as a dungeon takes
local lost = 40101                             -- the first of three texts
local afterAdventure = { 3, 4 }                -- dance, then practise

local names = {
  [1] = '打坐', [2] = '看风景', [3] = '跳舞', [4] = '练剑', [5] = '去炼器坊买剑', [6] = '散步', [7] = '读书', [8] = '下山历练',
  [12] = '去百机堂卖东西', [13] = '疗伤', [14] = '等人结伴历练',
}

-- Numbers from 40 to 60 are free for new activities: [40] = { tree = 'ai_Kite', talk = 202 }, with a row of "ServerParameter" that
-- says what one talks about meanwhile. One that is missing here is danced.
local own = {}
local dance = { tree = 'ai_Dancing', talk = 203 }

function PlayerAIManager.NameOf(activity) return names[activity] or '歇息' end

local function text(id) return DataTableManager.GetData(id, 'ClientTextTemplate').szMsgContent end

local function trade(uid, activity, item)
  Network.Send('Trade', { uid = uid, activity = activity, item = item, price = DataTableManager.GetData(item, 'ItemTemplate').iPrice })
end

-- Somebody stands at the counter. Guests pay the host themselves, so that is only talked about.
function PlayerAIManager.ExcuteAI(uid, activity, item)
  if activity == visiting then
    Util.NotifyGameLogRefresh('访客买走了' .. DataTableManager.GetData(item, 'ItemTemplate').szName)
  elseif activity == buying then
    trade(uid, activity, sword)
  elseif activity == selling then
    trade(uid, activity, stone)
  end
end

function PlayerAIManager.ReqExperRisk(team, scene) Network.Send('SettleTeam', { id = team, scene = scene }) end

function PlayerAIManager.IsCanGoToRiskByUuid() return riskScene, leastStrength end

function PlayerAIManager.GetRiskGotoSceneID() return riskScene end

function PlayerAIManager.GoToTargetScene(activity, name, _, scene)
  if activity == adventure and scene > 0 then Util.NotifyGameLogRefresh(name .. '带队下山历练') end
end

function PlayerAIManager.GetSequeExcuteAI() return afterAdventure end

function PlayerAIManager.IsHasRiskItem(uid) return Disciples.HasLoot(uid) end

function PlayerAIManager.GetWayWardRandomDialog() return text(lost + math.random(0, 2)) end

function PlayerAIManager.GetAIResName(activity) return (own[activity] or dance).tree end

function PlayerAIManager.GetAIDialogId(activity) return (own[activity] or dance).talk end

function PlayerAIManager.IsAITargetScene() return true end

function PlayerAIManager.GetTargetInitSpawnPos() return 0, 0.02, 12 end

function PlayerAIManager.OnExcuteAIEnd(uid) Util.StartExcuteNextPlayerAI(uid) end

function PlayerAIManager.OnArrivedAIEndTarget(uid) Util.StartExcuteNextPlayerAI(uid) end

function Game.OnReqCoatardAIInfo(uid, activity, scene)
  if Disciples.IsOwn(uid) then Network.Send('Begin', { uid = uid, activity = activity, scene = scene }) end
end

-- The team as a list: its number, kind and name, then who stands at its five places.
function Game.OnReqCreateBattleTeam(team)
  local values = team:ToTable()
  local data = { m_battlearray_id = values[1], m_battlearray_type = values[2], m_battlearray_state = 0, m_battlearray_name = values[3] }
  for i = 1, 5 do data['m_battlearray_pos' .. i] = values[3 + i] end
  Network.Send('CreateTeam', { data = data })
end

function Game.OnReqDeleteTeamId(id) Network.Send('DeleteTeam', { id = id }) end

-- While no more than these are free, they stay for the player's own ways, and nobody looks for a team.
UpdateBeat:Add(Every(1, function()
  if not School.IsInside() then return end
  if Disciples.AreMoreFree(atHome) then Util.OpenJoinTeamAI() else Util.UnopenJoinTeamAI() end
end))
