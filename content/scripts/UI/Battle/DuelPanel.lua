-- Over a fight between schools: who fights, how the own side is, the way to its end, and the result.
local ResultPanel = require 'UI.Battle.ResultPanel'

local DuelPanel = {}

local view

local function fighters()
  local found = {}
  for _, disciple in ipairs(World.AllTagged('CombatPlayer'):ToTable()) do
    local unit = disciple:Get('PlayerCombatCtrl')
    if unit then found[#found + 1] = unit end
  end
  table.sort(found, function(a, b) return a.uuid < b.uuid end)
  return found
end

local function refresh()
  if IsNull(view) then return end
  local units = fighters()
  view:Child('fighters'):Show(#units, function(index, item)
    local unit = units[index + 1]
    item.Title = unit.unitData.name
    item:Child('life').Maximum = math.max(unit.maxHp, 1)
    item:Child('life').Value = math.max(unit.hp, 0)
    item:ControllerOf('state').SelectedIndex = unit.hp > 0 and 0 or 1
  end)
end

local tick = Every(0.2, refresh)

function DuelPanel.Close()
  UpdateBeat:Remove(tick)
  ResultPanel.Close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

function DuelPanel.Open(title, skip)
  Panels.Open('Battle', 'Main', function(panel)
    DuelPanel.Close()
    if not Duels.IsOut() then return panel:Dispose() end
    view = panel
    view:Child('waves'):Child('txtWave').Text = title
    view:Child('btnLeave').Visible, view:Child('banner').Visible = false, false
    view:Child('btnSkip').OnClick:Add(skip)
    UpdateBeat:Add(tick)
    refresh()
  end)
end

-- All stand at their places; from now on there is something to skip.
function DuelPanel.Announce(text)
  if IsNull(view) then return end
  view:Child('btnSkip').Visible, view:Child('banner').Visible = true, true
  view:Child('banner'):Child('txtBanner').Text = text
  view:TransitionOf('show'):Play()
end

function DuelPanel.ShowEnd(title, place, text, back)
  if not IsNull(view) then view:Child('btnSkip').Visible = false end
  ResultPanel.Tell(Duels.IsOut, title, place, text, '点到为止，不伤和气', back)
end

return DuelPanel
