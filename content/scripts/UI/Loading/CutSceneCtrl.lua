-- The picture with the bar that hides a change of scenes. The host moves the bar.
CutSceneCtrl = {}

local view
local isShown = false
local goal = '学校'

local function tellGoal()
  if not IsNull(view) then view:Child('tip').Text = '正在前往' .. goal .. '…' end
end

function CutSceneCtrl.Show()
  isShown = true
  Panels.Open('Loading', 'Main', function(panel)
    if not isShown or not IsNull(view) then return panel:Dispose() end
    view = panel
    view.Order = 80
    LuaHelper.GetSceneManager():SetProgressInfo(view:Child('bar'), view:Child('text'))
    tellGoal()
  end)
end

-- The way leads to this scene.
function CutSceneCtrl.SetGoal(scene)
  goal = DataTableManager.GetData(scene, 'SceneTemplate').szName or '学校'
  tellGoal()
end

function CutSceneCtrl.OnDisable()
  isShown = false
  if not IsNull(view) then view:Dispose() end
  view = nil
end

return CutSceneCtrl
