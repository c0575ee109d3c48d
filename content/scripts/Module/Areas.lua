-- Wasteland round the school. Pieces are cleared in the order of their table.
local Tip = require 'UI.Tip.Tip'

Areas = {}

local lockedLand = 1
local open = {}          -- by id

local function rows() return DataTableManager.GetAllData('AreaTemplate') end

local function locked()
  local found = {}
  for id, row in ipairs(rows()) do
    if not open[id] then found[#found + 1] = row end
  end
  return found
end

-- Shows what is still locked. The school's objects must have been made anew.
function Areas.Show() Util.InitSceneAreaOpenInfo(locked()) end

function Areas.OpenIds()
  local ids = {}
  for id in pairs(open) do ids[#ids + 1] = id end
  return ids
end

-- Somebody has touched a piece.
function Game.ShowAreaOpenTip(id)
  local row, next = rows()[id], locked()[1]
  if row ~= next then return Tip.Show('先清理别处的荒地') end
  require('UI.BuildingMain.BuildingOper').Ask('荒 地', '花 ' .. row.iSilver .. ' 灵石清理这片荒地？', 'area_waste', '清 理', function()
    if MainCharData.silver < row.iSilver then return Tip.Show('灵石不足') end
    Util.UpdateSceneAreaOpenInfo(lockedLand, id, row.iPosIndex, true)
  end)
end

function Game.OnReqSceneAreaOpen(id) Network.Send('OpenArea', { area = id }) end

local function onOpened(body)
  open[body.area] = true
  if not School.IsInside() then return end
  Util.FinishSceneAreaOpen(lockedLand, body.area, body.cell, rows()[body.next])
  Tip.Show('又多了一片空地')
end

-- The attempt is over, and the piece can be touched again.
local function onRefused(name)
  if name == 'OpenArea' and locked()[1] then Util.CheckActiveSceneAreaOpenInfo(locked()[1]) end
end

Network.On('AreaOpened', onOpened)
Events.Add('Refused', onRefused)
Events.Add('SchoolLeft', function() open = {} end)

return Areas
