-- Schools of others, and one that nobody owns. Somewhere there may be a present.
local Away = require 'UI.Showcase.Away'
local Tip = require 'UI.Tip.Tip'

local school, present = 101, 200
local wild = { szBuildTab = {
  { tempId = 10101, gridIndex = 40288, rotationAngle = 0 }, { tempId = 11101, gridIndex = 45078, rotationAngle = 0 },
} }
local wanderers = { { coatardId = 1003, mountModelId = 0 } }
local isOpened

local function goBack()
  Util.BackMainScene(school)
  Guests.Place()
  Events.Send('StoryShown', false)
end

local function arrive(name)
  isOpened = false
  Showcase.Close()
  Events.Send('StoryShown', true)
  Away.Show(name, goBack)
end

Network.On('Visited', function(body)
  if not School.IsInside() then return end
  Util.StartGotoPayavisit(body)
  arrive(body.m_charBrief.name .. '的学校')
end)

function GameUtils.ShowQueText(id) Tip.Show(GameUtils.GetTextTemplateContent(id)) end

-- Told once for each present; false keeps its button.
function Game.OnBuildOpenBoxOper()
  if not isOpened then Tip.Show('里面是 ' .. present .. ' 块灵石，还有一张谢帖') end
  isOpened = true
end

Showcase.Add('拜访云栖', '听说福神座前有一份礼物', function() Network.Send('Visit', { character = 10002 }) end)
Showcase.Add('拜访听涛', '照着图样布置的学校', function() Network.Send('Visit', { character = 10003 }) end)
Showcase.Add('荒山小院', '没有主人，田里的灵谷谁都可以收', function()
  Util.PayavisitRobotSchool(wild, wanderers, 1)
  arrive('荒山小院')
end)
