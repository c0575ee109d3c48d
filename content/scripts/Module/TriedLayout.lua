-- Another layout of the school, which the player tries: he looks at it, changes it, and takes it over or gives it back. Until
-- he takes it the server hears of nothing.
local templates = require 'Module.LayoutTemplates'
local Tip = require 'UI.Tip.Tip'

local TriedLayout = {}

local house, columns = 1, 300
local number                 -- of the layout that is shown, if any
local places = {}            -- where it has the player's houses, by uid

local function objects() return LuaHelper.GetObjectManager() end

-- What stands on the map, the layout's own decorations last. Those of the player are hidden meanwhile.
local function standing()
  local own, added = {}, {}
  for _, building in ipairs(objects():GetAllBuildData():ToTable()) do
    local isFromBox = building.cusGridIndex < 0
    if not building.isStorage and (isFromBox or building.buildCategory == house) then own[#own + 1] = building end
  end
  for _, list in ipairs { BuildDataMgr.Instance:GetTemplateBuildDataList(), BuildDataMgr.Instance:GetPreCreateTemplateBuildDataList() } do
    for _, building in ipairs(list:ToTable()) do added[#added + 1] = building end
  end
  return own, added
end

-- The host asks where a house stands in the layout.
function SchoolLayoutTemplateCtrl.GetLayoutTemplateByFuncBuildType(uid)
  local place = places[uid]
  if place then return place.cell, place.rotation end
end

SchoolLayoutTemplateCtrl.GetCuSelectLayoutTemplateByFuncBuildType = SchoolLayoutTemplateCtrl.GetLayoutTemplateByFuncBuildType

function TriedLayout.IsShown() return number ~= nil end

function TriedLayout.Show(wanted)
  if number then Util.RestoringCustomeBuildLayout() end
  number, places = wanted, {}
  Util.ShowSchoolTemplateLayout(true)
  objects().isBuildLayoutMode = true
  Util.LoadTemplateLayoutBuild(templates[number], number)
  for _, building in ipairs((standing())) do
    places[building.uid] = { cell = building.gridIndex, rotation = building.rotationAngle }
  end
end

-- Takes back what the player has changed. The host moves only what is seen.
function TriedLayout.Undo()
  Util.ExitSchoolLayoutEditorByTemplate(templates[number], number)
  for uid, place in pairs(places) do
    local building = objects():GetBuildDataByUid(uid)
    if building then building.gridIndex, building.rotationAngle = place.cell, place.rotation end
  end
end

-- The school is as the player has arranged it.
function TriedLayout.GiveBack()
  TriedLayout.Undo()
  number, places = nil, {}
  Util.RestoringCustomeBuildLayout()
  Util.ShowSchoolTemplateLayout(false)
end

local function meets(one, other)
  local rows = math.floor((one.gridIndex - 1) / columns) - math.floor((other.gridIndex - 1) / columns)
  local across = (one.gridIndex - 1) % columns - (other.gridIndex - 1) % columns
  return math.abs(rows) * 2 < one.rowCount + other.rowCount and math.abs(across) * 2 < one.columCount + other.columCount
end

-- Houses that the layout does not know stay where they are, which may be in the middle of another.
local function findOverlap(own, added)
  for i, one in ipairs(own) do
    for j = i + 1, #own do
      if meets(one, own[j]) then return one, own[j] end
    end
    for _, other in ipairs(added) do
      if meets(one, other) then return one, other end
    end
  end
end

-- Tells whether the wish is on its way. The answer ends the trial.
function TriedLayout.TakeOver()
  local own, added = standing()
  local one, other = findOverlap(own, added)
  if one then
    Tip.Show(one.name .. '和' .. other.name .. '叠在一起了，请先调整')
    return false
  end
  local wish = { moved = {}, added = {} }
  for i, building in ipairs(own) do
    wish.moved[i] = {
      m_move_fromposition = building.cusGridIndex, m_move_buildid = building.tempId,
      m_move_toposition = building.gridIndex, m_move_rotation = building.rotationAngle,
    }
  end
  for i, building in ipairs(added) do
    wish.added[i] = {
      m_create_position = building.gridIndex, m_create_buildid = building.tempId, m_create_rotation = building.rotationAngle,
    }
  end
  Outing.Ask('Arrange', wish, '正在布置…')
  return true
end

-- The flag would outlive the login.
Events.Add('SchoolLeft', function()
  number, places = nil, {}
  QVGlobalData.Instance.isEnableLayoutTemplateEditor = false
end)

return TriedLayout
