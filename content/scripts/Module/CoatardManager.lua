-- What the host asks and tells about single disciples: what they wear, own and need.
local Tip = require 'UI.Tip.Tip'

CoatardManager, ItemManager, TaskManager, DouXianManager = {}, {}, {}, {}

local needy, owner, master = 'c6', 'c7', 'c8'
local isHelped = false

-- Who wants to be taught something has a sign over his head, until the player has clicked it.
function CoatardManager.CheckCoatardNeedList(uid)
  if uid == needy and not isHelped then return { isHint = true, url = 'CommonPack/icon_notice', needType = 1 } end
end

function Game.OnClickCoatardNeedIcon(uid)
  isHelped = true
  Util.CompleteHandleCoatardNeed(uid)
  Tip.Show('你指点了一招剑法')
end

function Game.OnSpawnCoatardNeedHander() end

function Game.OnAllCoatardNeedHandlerEnd() end

-- Light tells how far somebody has come.
function CoatardManager.GetCoatardPartEffectInfo(_, uid)
  if uid == master then return { { isReloadEffect = true, fxName = 'fx_master', fxPoint = 'fx_foot' } } end
end

function CoatardManager.OnBattlearrayDetails() Events.Send('DisciplesChanged') end

function CoatardManager.OnRemoveBattlearrayDetail() Events.Send('DisciplesChanged') end

-- Whoever learns sits in the library meanwhile, each at a place of his own.
function CoatardManager.GetModelPathByTempId(id)
  return DataTableManager.GetData(DataTableManager.GetData(id, 'CoatardTemplate').nModelId, 'ClientModelTemplate').szModelName
end

function CoatardManager.GetActionResByTempId(id)
  return DataTableManager.GetData(DataTableManager.GetData(id, 'CoatardTemplate').nModelId, 'ClientModelTemplate').szActionAsset
end

function CoatardManager.GetLearnSkillPos(uid) return tonumber(uid:match('%d+')) or 1 end

function ItemManager.GetTrumpModelNameByUuid(uid) return uid == owner and 'fabao' or '' end

function TaskManager.GetTaskIsFinish() return true end

function DouXianManager.GetBattleMeetingTeamInfo() return { 'c1', 'c2', 'c3', 'c4', 'c5' } end

function Game.OnClickPlayerModel(disciple)
  if Disciples.IsOwn(disciple.uid) then require('UI.BuildingMain.DiscipleCtrl').Open(disciple.uid) else Tip.Show(disciple.name) end
end

Events.Add('SchoolLeft', function() isHelped = false end)
