-- What stands over the school: who the player is, the time, and what there is to do.
local MainPanel = {}

local forge = 3
local view

local function refresh()
  if IsNull(view) then return end
  view:Child('txtName').Text = MainCharData.name
  view:Child('txtSilver').Text = tostring(MainCharData.silver)
end

function MainPanel.Open()
  Panels.Open('MainPanel', 'Main', function(panel)
    MainPanel.Close()
    if not School.IsInside() then return panel:Dispose() end
    view = panel
    -- these come with the disciples and the fights
    local guide = view:Child('btnGuide')
    for _, name in ipairs { 'btnShow', 'btnBattle', 'btnTeam' } do
      view:Child(name).Visible = false
      guide.X = view:Child(name).X
    end
    view:Child('btnBuild').OnClick:Add(function() BuildingMainCtrl.OpenByCategory(1) end)
    view:Child('btnGuide').OnClick:Add(function() Util.Show3DGuideArrowByType(1, forge, true) end)
    view:Child('btnQuit').OnClick:Add(function() School.Leave() end)
    refresh()
  end)
end

function MainPanel.Close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

-- The layout editor needs the place at the bottom.
local function makeRoom(isEditing)
  if IsNull(view) then return end
  for _, name in ipairs { 'btnBuild', 'btnGuide', 'btnQuit' } do view:Child(name).Visible = not isEditing end
end

Events.Add('CharacterChanged', refresh)
Events.Add('EditorShown', makeRoom)

return MainPanel
