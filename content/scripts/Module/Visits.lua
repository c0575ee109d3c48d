-- Schools of others, and one that nobody owns. Somewhere there may be a present.
local Away = require 'UI.MainPanel.Away'
local Present = require 'UI.Tip.Present'
local Tip = require 'UI.Tip.Tip'

Visits = {}

local school = 101
local wild = { szBuildTab = {
  { tempId = 10101, gridIndex = 40288, rotationAngle = 0 }, { tempId = 11101, gridIndex = 45078, rotationAngle = 0 },
} }
local wanderers = { { coatardId = 1013, mountModelId = 0 } }
local host = 0

local function goBack()
  Util.BackMainScene(school)
  Outing.End()
end

function Visits.Go(character)
  if Outing.CanBegin() then Outing.Ask('Visit', { character = character }) end
end

function Visits.GoToNobody()
  if not Away.Begin('荒山小院', goBack) then return end
  host = 0
  Util.PayavisitRobotSchool(wild, wanderers, 1)
end

function Game.OnBuildOpenBoxOper() Network.Send('Take', { character = host, isField = false }) end

function Game.OnLingTianPilferOper(field)
  field.cansteal = false
  Network.Send('Take', { character = host, isField = true })
  return true
end

local function onVisited(body)
  if not Outing.Hear('Visit') or not Away.Begin(body.m_charBrief.name .. '的学校', goBack) then return end
  host = body.m_charBrief.char_oid
  Util.StartGotoPayavisit(body)
end

-- What it is, the player finds out himself, unless he has gone home already.
local function onTaken(body)
  if body.isField then return Tip.Show('收下的灵谷换了 ' .. body.silver .. ' 块灵石') end
  if Outing.IsHome() then return Tip.Show('礼物里是 ' .. body.silver .. ' 块灵石') end
  Present.Show('主人留给客人的礼物', { { icon = 'ItemIcon/silver', text = tostring(body.silver) } }, '还有一张谢帖：愿你今日好运')
end

-- Called once, when the network is there.
function Visits.Listen()
  Network.On('Visited', onVisited)
  Network.On('Taken', onTaken)
end
