-- How the school would look arranged differently: begun in the layout editor. The player may change it, and keep it or not.
local templates = require 'Module.LayoutTemplates'
local Tip = require 'UI.Tip.Tip'
local TriedLayout = require 'Module.TriedLayout'

local Layouts = {}

local viewOffset = Vector3(0, 25, 88)       -- the hall above the middle, the yard before it
local view
local number = 1

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function show(wanted)
  number = wanted
  TriedLayout.Show(number)
  view:Child('title').Text = templates[number].name
  local hall = LuaHelper.GetObjectManager():GetBuildDataByType(1, 1)
  if hall then LuaHelper.GetObjectManager():MoveViewToTarget(LuaHelper.GetObjectManager():GetBuildingGo(hall.uid), viewOffset, false) end
end

local function goBack()
  if TriedLayout.IsShown() then TriedLayout.GiveBack() end
  Outing.End()
end

local function open()
  Outing.Open('BuildingMain', 'Layout', function(panel)
    view = panel
    view:Child('btnOther').OnClick:Add(function() show(number % #templates + 1) end)
    view:Child('btnEdit').OnClick:Add(SchoolLayoutEditorCtrl.Open)
    view:Child('btnTake').OnClick:Add(TriedLayout.TakeOver)
    view:Child('btnBack').OnClick:Add(Outing.Back)
    show(number)
  end)
end

-- What has been moved in the editor is kept.
function Layouts.Open()
  if Outing.Begin { back = goBack, close = close } then open() end
end

Events.Add('Arranged', function()
  Outing.Hear('Arrange')
  if not TriedLayout.IsShown() then return end
  SchoolLayoutEditorCtrl.Close()
  goBack()
  Tip.Show('学校换了新布局，没用上的装饰在仓库里')
end)

Events.Add('EditorShown', function(isEditing)
  if not IsNull(view) then view.Visible = not isEditing end
end)

return Layouts
