-- What stands over the school: who the player is, the time, and what there is to do.
require 'UI.BuildingMain.BuildingMainCtrl'
require 'UI.BuildingMain.SchoolLayoutEditorCtrl'
require 'UI.BuildingMain.TeamCtrl'
local ChooseCtrl = require 'UI.Battle.ChooseCtrl'
local SchoolsCtrl = require 'UI.Battle.SchoolsCtrl'
local Guide = require 'UI.MainPanel.Guide'
local Showcase = require 'UI.Showcase.Showcase'
local ShopPanel = require 'UI.MainPanel.ShopPanel'
local Petals = require 'UI.Tip.Petals'
local Tip = require 'UI.Tip.Tip'

local MainPanel = {}

local view
local counted = {
  silver = { icon = 'silver', text = 'txtSilver', gain = 'gainSilver' },
  linggu = { icon = 'linggu', text = 'txtLinggu', gain = 'gainLinggu' },
}
local delay = ''
local askedToLeave, secondsToLeave = -100, 3

-- How long the server takes to answer, in thousandths of a second.
local function showDelay(measured)
  delay = measured < 1000 and measured .. ' ms' or math.floor(measured / 1000) .. ' 秒'
  if not IsNull(view) then view:Child('btnInfo'):Child('txtDelay').Text = delay end
end

-- What has come or gone since the player has last seen a number rises below it, and what has come flies there.
local function refresh()
  if IsNull(view) or not view.Visible then return end
  view:Child('txtName').Text = MainCharData.name
  for name, place in pairs(counted) do
    local now = MainCharData[name]
    local gain = now - (place.seen or now)
    place.seen = now
    view:Child(place.text).Text = tostring(now)
    if gain ~= 0 then
      view:Child(place.gain).Text = (gain > 0 and '+' or '') .. gain
      view:TransitionOf(place.gain):Play()
    end
    if gain > 0 then Petals.FlyTo(view:Child(place.icon)) end
  end
  view:Child('btnInfo'):Child('txtDelay').Text = delay
end

-- A button that is hit by mistake must not end the day.
local function leave()
  if Clock.Real - askedToLeave < secondsToLeave then return School.Leave() end
  askedToLeave = Clock.Real
  Tip.Show('再点一次离开学校')
end

-- Whatever the player leaves his school for has the picture to itself, and so has the layout editor.
local function show(isSeen)
  if IsNull(view) then return end
  view.Visible = isSeen
  refresh()
end

function MainPanel.Open()
  if not IsNull(view) then return end
  Panels.Open('MainPanel', 'Main', function(panel)
    MainPanel.Close()
    if not School.IsInside() then return panel:Dispose() end
    view = panel
    view:Child('btnShop').OnClick:Add(ShopPanel.Open)
    view:Child('btnShow').OnClick:Add(Showcase.Open)
    view:Child('btnTeam').OnClick:Add(TeamCtrl.Open)
    view:Child('btnBattle').OnClick:Add(ChooseCtrl.Open)
    view:Child('btnDuel').OnClick:Add(SchoolsCtrl.Open)
    view:Child('btnBuild').OnClick:Add(function() BuildingMainCtrl.OpenByCategory(1) end)
    view:Child('btnGuide').OnClick:Add(Guide.Next)
    view:Child('btnQuit').OnClick:Add(leave)
    show(Outing.IsHome())
  end)
end

function MainPanel.Close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

Events.Add('CharacterChanged', refresh)
Events.Add('SchoolLeft', function()
  for _, place in pairs(counted) do place.seen = nil end
end)
Events.Add('DelayMeasured', showDelay)
Events.Add('SchoolSeen', show)

return MainPanel
