-- Over a fight between schools: who fights, how the own side is, the way out or to its end, and the result.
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

function DuelPanel.Open(title)
  Outing.Open('Battle', 'Main', function(panel)
    DuelPanel.Close()
    view = panel
    view:Child('waves'):Child('txtWave').Text = title
    view:Child('banner').Visible = false
    view:Child('btnLeave').Title = '离 开'
    for _, name in ipairs { 'btnLeave', 'btnSkip' } do view:Child(name).OnClick:Add(Outing.Back) end
    UpdateBeat:Add(tick)
    refresh()
  end)
end

function DuelPanel.Announce(text)
  if IsNull(view) then return end
  view:Child('btnLeave').Visible, view:Child('btnSkip').Visible, view:Child('banner').Visible = false, true, true
  view:Child('banner'):Child('txtBanner').Text = text
  view:TransitionOf('show'):Play()
end

function DuelPanel.ShowEnd(title, place, text)
  if not IsNull(view) then view:Child('btnSkip').Visible = false end
  ResultPanel.Tell(title, place, text, '点到为止，不伤和气')
end

return DuelPanel
