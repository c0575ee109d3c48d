-- While the player is elsewhere, he sees where he is and a way back.
local Away = {}

local view

function Away.Close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

function Away.Show(name, goBack)
  Panels.Open('Showcase', 'Room', function(panel)
    Away.Close()
    if not School.IsInside() then return panel:Dispose() end
    view = panel
    view:Child('title').Text = name
    view:Child('btnBack').OnClick:Add(function()
      Away.Close()
      goBack()
    end)
  end)
end

Events.Add('SchoolLeft', Away.Close)

return Away
