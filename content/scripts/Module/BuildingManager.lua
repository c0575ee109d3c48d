-- What the host asks and tells about buildings.
local BuildingOper = require 'UI.BuildingMain.BuildingOper'
local Rise = require 'UI.Tip.Rise'
local Tip = require 'UI.Tip.Tip'

BuildingManager = {}

local house, forge, steward = 1, 3, 119
local builders = { 1021, 1022 }

-- Who stands in front of a building, by the scene inside it.
local residents = { [201] = 102, [202] = 111, [203] = 109, [206] = 114, [207] = 106 }

local function nextLevel(id) return DataTableManager.GetData(id + 1, 'BuildingTemplate') and id + 1 or 0 end

function BuildingManager.GetBuildTempIdNextLevel(id) return nextLevel(id) end

function BuildingManager.GetAlreadyOpenAreaInfos() return Areas.OpenIds() end

function BuildingManager.GetBuildIngEffectData() return unpack(builders) end

function BuildingManager.GetBuildNpcInfos(scene)
  local id = residents[scene]
  return id and { { objectType = 3, tempId = id, name = DataTableManager.GetData(id, 'BiologyTemplate').szName, isOpen = true } } or {}
end

function BuildingManager.GetBuildHeadIsOpen(kind) return kind == forge, 'ItemIcon/icon_forge' end

function BuildingManager.GetSceneNpcHeadIconShowCondition(id) return id == steward end

function BuildingManager.OpenBuildingMainPanelByType(kind) BuildingOper.OpenTouchedHouse(kind) end

function BuildingManager.OnDeleteDecorateBuild(cell, id) Network.Send('RemoveDecoration', { cell = cell, id = id }) end

function BuildingManager.ShowNotPlaceBuildTip(building) Tip.Show((building.name or '围墙') .. '放不下，请换一个地方') end

-- Only a house is worth more than a word, and only where it stands.
local function announce(building, text)
  if building.buildCategory == house and Outing.IsHome() then Rise.Show(building, text) else Tip.Show(text) end
end

function BuildingManager.ShowBuildingBuildTip(building) announce(building, building.name .. '建成了') end

-- A new field lies idle at once, and comes here.
function BuildingManager.ShowBuildingUpLvTip(building)
  if building.level == 1 then return BuildingManager.ShowBuildingBuildTip(building) end
  announce(building, building.name .. '升到了' .. building.level .. '级')
end
