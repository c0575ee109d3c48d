-- Schools of others, and one that nobody owns. Somewhere there may be a present.
local Away = require 'UI.Showcase.Away'
local Tip = require 'UI.Tip.Tip'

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

local function visit(character)
  if Outing.CanBegin() then Outing.Ask('Visit', { character = character }) end
end

Network.On('Visited', function(body)
  if not Outing.Hear('Visit') or not Away.Begin(body.m_charBrief.name .. '的学校', goBack) then return end
  host = body.m_charBrief.char_oid
  Util.StartGotoPayavisit(body)
end)

function Game.OnBuildOpenBoxOper() Network.Send('Take', { character = host, isField = false }) end

function Game.OnLingTianPilferOper(field)
  field.cansteal = false
  Network.Send('Take', { character = host, isField = true })
  return true
end

Network.On('Taken', function(body)
  Tip.Show(body.isField and '收下的灵谷换了 ' .. body.silver .. ' 块灵石' or '里面是 ' .. body.silver .. ' 块灵石，还有一张谢帖')
end)

Showcase.Add('拜访云栖', '听说福神座前有一份礼物', function() visit(10002) end)
Showcase.Add('拜访听涛', '照着图样布置的学校', function() visit(10003) end)
Showcase.Add('荒山小院', '没有主人，田里的灵谷谁都可以收', function()
  if not Away.Begin('荒山小院', goBack) then return end
  host = 0
  Util.PayavisitRobotSchool(wild, wanderers, 1)
end)
