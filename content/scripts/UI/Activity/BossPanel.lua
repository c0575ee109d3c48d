-- Over the fight against the boss: how it is, how the disciples are, and the way out. It looks like the one over a dungeon.
local ResultPanel = require 'UI.Battle.ResultPanel'

local BossPanel = {}

local rowHeight, columns = 76, 5
local view, boss
local isOver                                -- for the player: what the others go on doing would belie what he is told
local came = {}                             -- in the order in which they came; the fallen leave the scene, but not the list

local function readFighters()
  for _, fighter in ipairs(came) do fighter.life = 0 end
  for _, disciple in ipairs(World.AllTagged('CombatPlayer'):ToTable()) do
    local unit = disciple:Get('PlayerCombatCtrl')
    if unit and unit.uuid ~= '' then
      if not came[unit.uuid] then
        came[unit.uuid] = { name = unit.unitData.name }
        came[#came + 1] = came[unit.uuid]
      end
      came[unit.uuid].life, came[unit.uuid].most = math.max(unit.hp, 0), math.max(unit.maxHp, 1)
    end
  end
end

function BossPanel.Refresh()
  if IsNull(view) or isOver then return end
  view:Child('waves'):Child('txtWave').Text = string.format('魔君 气血 %d%%', math.ceil(boss.life / boss.most * 100))
  readFighters()
  local list = view:Child('fighters')
  list.Height = rowHeight * math.ceil(math.max(#came, 1) / columns)
  list.Y = view.Height - 10 - list.Height
  list:Show(#came, function(index, item)
    local fighter = came[index + 1]
    item.Title = fighter.name
    item:Child('life').Maximum, item:Child('life').Value = fighter.most, fighter.life
    item:ControllerOf('state').SelectedIndex = fighter.life > 0 and 0 or 1
  end)
end

local tick = Every(0.2, BossPanel.Refresh)

function BossPanel.Close()
  UpdateBeat:Remove(tick)
  ResultPanel.Close()
  if not IsNull(view) then view:Dispose() end
  view, came = nil, {}
end

function BossPanel.Open(shown)
  Outing.Open('Battle', 'Main', function(panel)
    BossPanel.Close()
    view, boss, isOver = panel, shown, false
    view:Child('btnLeave').OnClick:Add(Outing.Back)
    view:Child('banner'):Child('txtBanner').Text = '魔君降世'
    view:TransitionOf('show'):Play()
    UpdateBeat:Add(tick)
    BossPanel.Refresh()
  end)
end

function BossPanel.ShowEnd(fought, text)
  BossPanel.Refresh()
  isOver = true
  local left = string.format('魔君气血还剩 %d%%', math.ceil(fought.life / fought.most * 100))
  ResultPanel.Tell('鸣金收兵', '讨伐魔君', text, left)
end

return BossPanel
