-- While the player is elsewhere, he sees where he is and a way back.
local Away = {}

local view

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

-- Tells whether he can go now. left is called in the end, also when he does not come back by himself.
function Away.Begin(name, goBack, left)
  local outing = { back = goBack }
  function outing.close()
    close()
    if left then left() end
  end
  if not Outing.Begin(outing) then return false end
  Outing.Open('MainPanel', 'Away', function(panel)
    view = panel
    view:Child('title').Text = name
    view:Child('btnBack').OnClick:Add(Outing.Back)
  end)
  return true
end

return Away
