-- Over a fight: the wave, how those who fight are, and the way out.
local Tip = require 'UI.Tip.Tip'
local FightView = require 'UI.Battle.FightView'

local FightPanel = {}

local numbers = { '一', '二', '三', '四', '五', '六', '七', '八', '九' }
local plateWidth, gap = 150, 10
local view, run
local isSure = false

function FightPanel.Close()
  UpdateBeat:Remove(FightPanel.Tick)
  FightView.Stop()
  if not IsNull(view) then view:Dispose() end
  view, run, isSure = nil, nil, false
end

-- Whoever has fallen may be gone from the scene.
local function units()
  local found = {}
  for _, disciple in ipairs(World.AllTagged('CombatPlayer'):ToTable()) do
    local unit = disciple:Get('PlayerCombatCtrl')
    if unit then found[unit.uuid] = unit end
  end
  return found
end

function FightPanel.Refresh()
  if IsNull(view) then return end
  view:Child('waves'):Child('txtWave').Text = '第 ' .. run.wave .. ' / ' .. run.waves .. ' 波'
  local fighting, members = units(), {}
  for _, uid in ipairs(run.members) do members[#members + 1] = Disciples.Find(uid) end      -- somebody may leave the school
  view:Child('fighters'):Show(#members, function(index, item)
    local disciple = members[index + 1]
    local unit = fighting[disciple.uid]
    local life, most = unit and unit.hp or 0, unit and unit.maxHp or 1
    item.Title = disciple.name
    item:Child('life').Maximum = most > 0 and most or 1
    item:Child('life').Value = life
    item:ControllerOf('state').SelectedIndex = life > 0 and 0 or 1
  end)
end

-- The next fight is about to begin.
function FightPanel.Announce()
  if IsNull(view) then return end
  FightPanel.Refresh()
  FightView.Start()
  local isLast = run.wave == run.waves and run.waves > 1
  view:Child('banner'):Child('txtBanner').Text = isLast and '强敌现身' or '第' .. (numbers[run.wave] or run.wave) .. '波'
  view:TransitionOf('show'):Play()
end

FightPanel.Tick = Every(0.2, function()
  if run.isFighting and not run.isOver then Dungeon.GiveLife() end
  FightPanel.Refresh()
end)

function FightPanel.Leave()
  if IsNull(view) then return end
  if isSure then return Dungeon.End(false) end
  isSure = true
  view:Child('btnLeave').Title = '确定撤退'
  Tip.Show('撤退就算落败，再点一次就走')
end

function FightPanel.Open(shown)
  Outing.Open('Battle', 'Main', function(panel)
    FightPanel.Close()
    view, run = panel, shown
    view:Child('btnLeave').OnClick:Add(Outing.Back)
    view:Child('fighters').X = (view.Width - #run.members * (plateWidth + gap) + gap) / 2
    UpdateBeat:Add(FightPanel.Tick)
    FightPanel.Announce()
  end)
end

return FightPanel
