-- The bar of the layout editor, with the storage box above it. The host does the editing; it also opens this window when a
-- new building wants a place.
local Tip = require 'UI.Tip.Tip'
local TriedLayout = require 'Module.TriedLayout'
local Layouts = require 'UI.BuildingMain.Layouts'

SchoolLayoutEditorCtrl = {}

local newBuilding, viewOffset = 'tempBuildUnit', Vector3(0, 30, 77)
local doubleClick, patience = 0.6, 5
local askedToLeave = -patience
local view
local isOpen = false
local stored = {}

local function objects() return LuaHelper.GetObjectManager() end

local function fill(index, item)
  local entry = stored[index + 1]
  item.Title = entry.name .. ' ' .. entry.count
end

local function refreshBox()
  stored = {}
  local byId = {}
  for _, building in ipairs(objects():GetAllBuildData():ToTable()) do
    if building.isStorage then
      local entry = byId[building.tempId]
      if not entry then
        entry = { id = building.tempId, name = building.name, count = 0 }
        byId[building.tempId], stored[#stored + 1] = entry, entry
      end
      entry.count = entry.count + 1
    end
  end
  local box = view:Child('box')
  box:Child('txtEmpty').Visible = #stored == 0
  box:Child('list'):Show(#stored, fill)
end

-- What the player holds stays where it is. Something new he places himself: it is begun at once. Tells whether his hand is free.
local function putDown()
  local held = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit
  if IsNull(held) then return true end
  if held.UUID == newBuilding or held.IsIntersecting then
    Tip.Show('请先放好手里的' .. (held.BuildData.name or '围墙'))
    return false
  end
  SchoolLayoutEditorPanel.Instance:SurePlaceBuild(false)
  return true
end

local function toggleBox()
  local box = view:Child('box')
  if not box.Visible then
    if not putDown() then return end
    refreshBox()
  end
  box.Visible = not box.Visible
end

local function leave(finish)
  finish(objects())
  SchoolLayoutEditorCtrl.Close()
end

-- What was only taken up can be let go.
local function isHeldMoved()
  local held = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit
  if IsNull(held) then return false end
  return held:GetGridIndexByCurPos() ~= held.InitOldGridIndex or held.RotationAngle ~= held.InitOldRotationAngle
end

local function isChanged()
  if isHeldMoved() then return true end
  for _, building in ipairs(objects():GetAllBuildData():ToTable()) do
    local isMoved = building.gridIndex ~= building.cusGridIndex or building.rotationAngle ~= building.cusRotationAngle
    if building.uid ~= newBuilding and not building.isStorage and isMoved then return true end
  end
  return #BuildDataMgr.Instance:GetPreDeleteBuildDataList():ToTable() > 0
end

-- The second half of a double click is no answer.
local function giveUp()
  local since = Clock.Real - askedToLeave
  if since < doubleClick then return end
  if since > patience and isChanged() then
    askedToLeave = Clock.Real
    return Tip.Show('改动还没有保存，再点一次放弃')
  end
  askedToLeave = -patience
  leave(objects().ExitSchoolLayoutEditor)
end

-- A new house cannot be given up by the way: the player finds it a place first.
local function save()
  local held = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit
  if not IsNull(held) and held.UUID == newBuilding and held.IsIntersecting then
    return BuildingManager.ShowNotPlaceBuildTip(held.BuildData)
  end
  leave(objects().SaveSchoolLayoutEditor)
end

-- Somebody goes elsewhere, and keeps what he has moved. Tells whether he can.
function SchoolLayoutEditorCtrl.Leave()
  if isOpen then save() end
  return not isOpen
end

-- While another layout is tried, nothing is stored: the server would hear of it at once.
local function listenForTrial(bar)
  bar:Child('btnStore').Title, bar:Child('btnSave').Title = '添置', '采用'
  bar:Child('txtHint').Text, bar:Child('btnLayouts').Visible = '点选建筑，拖动摆放，合意就采用', false
  bar:Child('btnStore').OnClick:Add(function() BuildingMainCtrl.OpenByCategory(1) end)
  bar:Child('btnSave').OnClick:Add(function()
    local held = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit
    if not IsNull(held) and held.IsIntersecting then return BuildingManager.ShowNotPlaceBuildTip(held.BuildData) end
    SchoolLayoutEditorPanel.Instance:SurePlaceBuild(false)
    TriedLayout.TakeOver()
  end)
  bar:Child('btnLeave').OnClick:Add(function() leave(TriedLayout.Undo) end)
end

local function store()
  if QVGlobalData.Instance.editorBuildingUuid == '' then return Tip.Show('请先点选要收起的建筑') end
  Util.StorageCurBuildingToBox()
  if view:Child('box').Visible then refreshBox() end
end

local function listen()
  local bar, box = view:Child('bar'), view:Child('box')
  bar:Child('btnBox').OnClick:Add(toggleBox)
  if TriedLayout.IsShown() then
    listenForTrial(bar)
  else
    bar:Child('btnLayouts').OnClick:Add(Layouts.Open)
    bar:Child('btnStore').OnClick:Add(store)
    bar:Child('btnSave').OnClick:Add(save)
    bar:Child('btnLeave').OnClick:Add(giveUp)
  end
  box:Child('list').OnItemClick:Add(function(event)
    local entry = stored[box:Child('list'):IndexOf(event.Data) + 1]
    objects():PlaceStorageBoxBuild(entry.id)
  end)
end

function SchoolLayoutEditorCtrl.Open()
  if not isOpen then
    isOpen = true
    Panels.Open('BuildingMain', 'Editor', function(panel)
      if not isOpen or not IsNull(view) then return panel:Dispose() end
      view = panel
      listen()
      SchoolLayoutEditorCtrl.UpdateStorgeBoxCount(SchoolLayoutEditorCtrl.count or 0)
    end)
  end
  Util.ShowSchoolLayoutEditor(true)
  Events.Send('EditorShown', isOpen)
  objects():MoveViewToTarget(objects():GetBuildingGo(newBuilding), viewOffset, false)
end

function SchoolLayoutEditorCtrl.Close()
  if not isOpen then return end
  isOpen = false
  if not IsNull(view) then view:Dispose() end
  view = nil
  if Util.IsLayoutEditorOpening() then Util.ShowSchoolLayoutEditor(false) end
  Events.Send('EditorShown', false)
end

function SchoolLayoutEditorCtrl.UpdateStorgeBoxCount(count)
  SchoolLayoutEditorCtrl.count = count
  if not IsNull(view) then view:Child('bar'):Child('btnBox').Title = '仓库 ' .. count end
end

-- The host ends the editor by itself when a new house has found its place. What was moved before is kept.
function SchoolLayoutEditorCtrl.Finish()
  if not isOpen then return end
  if not TriedLayout.IsShown() then objects():SaveSchoolLayoutEditor() end
  SchoolLayoutEditorCtrl.Close()
end

-- It may be about to do so.
function SchoolLayoutEditorCtrl.HideEditorMenu()
  StartRoutine(function()
    NextFrame()
    if isOpen and not Util.IsLayoutEditorOpening() then SchoolLayoutEditorCtrl.Finish() end
  end)
end

-- A building has been taken out: the view stays with it, whatever the host's own glide has in mind.
function SchoolLayoutEditorCtrl.HideStorageView()
  if not IsNull(view) then view:Child('box').Visible = false end
  local building = SchoolLayoutEditorPanel.Instance.SelectBuildModel
  if not IsNull(building) then objects():MoveViewToTarget(building.Object, viewOffset, false) end
end

return SchoolLayoutEditorCtrl
