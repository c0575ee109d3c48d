-- The picture with the bar that hides a change of scenes. The host moves the bar.
CutSceneCtrl = {}

local view
local isShown = false

function CutSceneCtrl.Show()
  isShown = true
  Panels.Open('Loading', 'Main', function(panel)
    if not isShown or not IsNull(view) then return panel:Dispose() end
    view = panel
    view.Order = 80
    LuaHelper.GetSceneManager():SetProgressInfo(view:Child('bar'), view:Child('text'))
  end)
end

function CutSceneCtrl.OnDisable()
  isShown = false
  if not IsNull(view) then view:Dispose() end
  view = nil
end

return CutSceneCtrl
