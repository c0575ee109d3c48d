-- What the host asks and tells about buildings.
local Tip = require 'UI.Tip.Tip'

BuildingManager = {}

local forge, steward = 3, 119
local builders = { 1001, 1002 }

-- The people in front of a building, by the scene inside it.
local residents = {
  [201] = { 102, '掌门侍者' }, [202] = { 111, '药师' }, [203] = { 109, '铁匠' }, [206] = { 114, '掌柜' }, [207] = { 106, '书阁先生' },
}

local function nextLevel(id) return DataTableManager.GetData(id + 1, 'BuildingTemplate') and id + 1 or 0 end

function BuildingManager.GetBuildTempIdNextLevel(id) return nextLevel(id) end

function BuildingManager.GetAlreadyOpenAreaInfos() return {} end

function BuildingManager.GetBuildIngEffectData() return unpack(builders) end

function BuildingManager.GetBuildNpcInfos(scene)
  local person = residents[scene]
  return person and { { objectType = 3, tempId = person[1], name = person[2], isOpen = true } } or {}
end

function BuildingManager.GetBuildHeadIsOpen(kind) return kind == forge, 'ItemIcon/icon_forge' end

function BuildingManager.GetSceneNpcHeadIconShowCondition(id) return id == steward end

function BuildingManager.OpenBuildingMainPanelByType(kind, category)
  require('UI.BuildingMain.BuildingOper').OpenHouse(category, kind)
end

function BuildingManager.OnDeleteDecorateBuild(cell, id) Network.Send('RemoveDecoration', { cell = cell, id = id }) end

function BuildingManager.ShowNotPlaceBuildTip(building) Tip.Show(building.name .. '放不下，请换一个地方') end

function BuildingManager.ShowBuildingBuildTip(building) Tip.Show(building.name .. '建成了') end

function BuildingManager.ShowBuildingUpLvTip(building) Tip.Show(building.name .. '升到了' .. building.level .. '级') end
