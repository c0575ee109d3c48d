-- The list of what can be built.
local TriedLayout = require 'Module.TriedLayout'
local Turntable = require 'Common.Turntable'

BuildingMainCtrl = {}

local houses, decorations = 1, 2
local view
local shown = {}
local last = houses

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

-- A building that can be begun stands in the table with level 0.
local function beginnings(category)
  local found = {}
  for id, row in pairs(DataTableManager.GetAllData('BuildingTemplate')) do
    if row.nBuildCateGory == category and row.iBuildLevel == 0 then found[#found + 1] = id end
  end
  table.sort(found)
  return found
end

-- A model may come when its place already shows another one, or none.
local function showHouse(place, row)
  local before = place.Wrapper and place.Wrapper.Target
  if before then before:DestroyLater() end
  local wrapper = ObjectWrapper()
  place.Wrapper = wrapper
  LuaHelper.GetObjectManager():LoadUIBuildModel(row.nBuildModelId, function(model)
    if IsNull(place) or place.Wrapper ~= wrapper then return model:DestroyLater() end
    local scale = Turntable.Fit(model, row.iRowCount, 104, 88)
    model.Transform.LocalPosition = Vector3(0, 0, -300)
    model.Transform.LocalScale = Vector3(scale, scale, scale)
    model.Transform.LocalEuler = Vector3(24, 205, 0)
    model:SetActive(true)
    wrapper.Target = model
  end, true)
end

local function fill(index, item)
  local row = DataTableManager.GetData(shown[index + 1], 'BuildingTemplate')
  item.Title = row.szBuildName
  item:Child('txtTime').Text = row.nColumCount .. '×' .. row.iRowCount .. ' 格 · ' .. row.nUpgradeTime .. ' 秒'
  showHouse(item:Child('house'), row)
end

local function show(category)
  last = category
  shown = beginnings(category)
  local window = view:Child('window')
  window:Child('btnHouses').Visible = not TriedLayout.IsShown()   -- a house would be built at once
  window:Child('btnLayout').Visible = not TriedLayout.IsShown()
  window:Child('btnHouses'):ControllerOf('chosen').SelectedIndex = category == houses and 1 or 0
  window:Child('btnDecorations'):ControllerOf('chosen').SelectedIndex = category == decorations and 1 or 0
  window:Child('list'):Show(#shown, fill)
end

-- The host opens it again when the player may go on building, and always asks for the houses.
function BuildingMainCtrl.OpenByCategory(category)
  if Util.IsLayoutEditorOpening() then category = last end
  if TriedLayout.IsShown() then category = decorations end
  if not IsNull(view) then return show(category) end
  Outing.Open('BuildingMain', 'Main', function(panel)
    close()
    view = panel
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnHouses').OnClick:Add(function() show(houses) end)
    window:Child('btnDecorations').OnClick:Add(function() show(decorations) end)
    window:Child('btnLayout').OnClick:Add(function()
      close()
      CtrlManager.OpenStaticPanel('UI/BuildingMain/SchoolLayoutEditorCtrl')
    end)
    window:Child('list').OnItemClick:Add(function(event)
      local id = shown[window:Child('list'):IndexOf(event.Data) + 1]
      close()
      LuaHelper.GetObjectManager():AddTempBuildUnit(id)
    end)
    show(category)
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return BuildingMainCtrl
