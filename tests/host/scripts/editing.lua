-- One building in the hands of the player, and the panel that edits it.
local row = { nBuildCateGory = 2, nBuildTypeId = 30, iBuildLevel = 1, szBuildName = "lantern", nBuildModelId = 8, iRowCount = 1, nColumCount = 1, nGridIndex = 45 }
DataTableManager = { GetData = function(id, name)
  return name == "BuildingTemplate" and id == 10 and row or name == "ClientModelTemplate" and id == 8 and { szModelName = "house" } or nil
end }
local told = {}
local function take()
  local words = table.concat(told, ",")
  told = {}
  return words
end
local function tell(name) return function(...) told[#told + 1] = name .. " " .. table.concat({ ... }, " ") end end
CtrlManager = { OpenStaticPanel = function() end, HideStaticPanel = tell "hide" }
SchoolLayoutEditorCtrl = { HideStorageView = function() end, UpdateStorgeBoxCount = tell "box", HideEditorMenu = function() end }
BuildingManager = { ShowNotPlaceBuildTip = function(building) told[#told + 1] = "no room for " .. building.uid end }
Game = { ReqUpdateBuildingMove = tell "move" }
GameUtils = { GetTextTemplateContent = function() return "" end }

Test.MakeField()
Test.EnterSchool()
Test.OpenSchool()
local objects, panel = LuaHelper.GetObjectManager(), SchoolLayoutEditorPanel.Instance
local function stand(uid, cell)
  Util.InitOnlineBuildDetail({ m_build_uuid = uid, m_build_id = 10, m_build_pos = cell }, row, false)
  for _ = 1, 30 do objects:MonoUpdate() Test.Frames(1) end
  return objects:GetBuildingGo(uid):Get("BuildSnapUnit")
end
local unit = stand("b1", 65)

is(unit.UUID .. unit.TempId .. unit.Level .. unit.Row .. unit.Colum, "b110111")
is(unit.GridIndex .. " " .. unit.RotationAngle .. " " .. unit:GetGridIndexByCurPos() .. " " .. unit.OldGridIndex, "65 0 65 65")
is(unit.BuildState, BuildState.None)      -- until somebody sets it
is(unit:IsCanPlace() and not unit.IsIntersecting and not unit.IsNotCanMove and not unit.IsCanMove, true)
is(unit.InitOldTemplateGridIndex + unit.InitOldTemplateRotationAngle, 0)
is(unit.modelInitScale.x, 1)
is(unit.MatProp ~= unit.RefGridMatProp, true)
is(unit.DynamicObstacle ~= nil, true)

-- He carries it about: a swipe is a step, a point is the cell below it, and only what is confirmed counts.
for _, case in ipairs { { 5, 5, 65 }, { 20, 0, 85 }, { 0, -20, 84 }, { -20, 20, 65 } } do
  unit:TouchMove(case[1], case[2])
  is(unit:GetGridIndexByCurPos(), case[3])
end
unit:UpdatePosition(Vector3(6.4, 0, 8.6))
is(unit:GetGridIndexByCurPos(), 167)
is(unit.GridIndex, 65)
unit.IsEnableEditor = true
unit:SetIntersecting(true)
is(unit.IsIntersecting and not unit:IsCanPlace(), true)
is(unit:IsPlaceInfoChange(false), false)
is(unit:GetGridIndexByCurPos(), 65)
unit:ClearIntersecting()
is(unit.IsIntersecting, false)
unit.GridIndex, unit.RotationAngle = 66, 90
is(unit:IsPlaceInfoChange(false), true)
unit:UpdateOldInfo(66, 90)
is(unit:IsPlaceInfoChange(false), false)
is(unit.InitOldGridIndex .. " " .. unit.InitOldRotationAngle, "66 90")
unit.GridIndex = 70
unit:RestoreInitPlaceInfo()
is(unit.GridIndex .. " " .. unit:GetGridIndexByCurPos(), "66 66")
unit:DropBuild(Vector3(0, 4, 0))
is(unit:IsSameHeight(4), true)
unit:UpdateBuildPosY(2)
is(unit:IsSameHeight(2), true)
is(unit.InitOldPosY, 2)

-- Looks, which end with the edit.
unit.IsDrag = true
unit:ShowRefGrid(1)
is(unit.MatProp:GetColour("_Color").g < 0.5, true)
unit:ShowRefGrid(0)
is(unit.MatProp:GetColour("_Color").g, 1)
unit:HideRefGrid()
unit:ChangeModelColor(Colour(0, 0, 1, 1), 0)
is(unit.MatProp:GetColour("_Color").r, 0)
unit:ChangeBuildModelColor()
unit:ChangeModelAlpha(1)
unit:InitBuildPosition(Vector3(5.5, 1, 3.5), true)
is(unit:GetGridIndexByCurPos(), 66)
unit:CheckInitBuildInter(true)
is(unit.isFroceCheck, false)
unit.IsDrag, unit.IsEnableEditor, unit.IsSelect = false, false, false
unit:OnBuildFinished("other")
is(unit.BuildState, BuildState.None)
unit:OnBuildFinished("b1")
is(unit.BuildState, BuildState.BuildFinish)
local other = BuildData()
other.uid, other.gridIndex = "b9", 99
unit:UpdateBuildData(other)
is(unit.UUID .. unit.OldGridIndex, "b999")
objects:RemoveBuildingGoByUid("b1")

-- The panel.
unit = stand("b2", 65)
is(panel:IsActive(), false)
panel:ShowEditorMenu()
is(take(), "hide UI/BuildingMain/SchoolLayoutEditorCtrl")
panel:Show()
is(panel:IsActive(), true)
is(take(), "box 0")
panel.SelectBuildModel = unit.Transform
panel:ShowEditorMenu()
is(panel.SelectBuildSnapUnit, unit)
is(unit.IsEnableEditor, true)
panel:SurePlaceBuild(true)
is(take(), "box 0,no room for b2")
panel:RotationBuild(true)
is(unit.RotationAngle, 90)
panel:CancelPlaceBuild()
is(panel.SelectBuildSnapUnit, nil)
is(unit.RotationAngle, 0)
panel.SelectBuildModel = unit.Transform
panel:ShowEditorMenu()
panel:RotationBuild(false)
panel:SurePlaceBuild(false)
is(unit.RotationAngle, 270)
panel.SelectBuildModel = unit.Transform
panel:ShowEditorMenu()
panel:SelectBuildGos()
is(panel:GetWallParentGos(65, 1, 1), nil)   -- no such model here
panel:ExitSave()
told = {}
panel:UpdateStorgeBoxCount(7)
is(take(), "box 7")
panel.SelectBuildModel, panel.SelectBuildSnapUnit = unit.Transform, unit
panel:StorageCurBuildingToBox(true)
is(take():find("move 10 65 -10000 ", 1, true), 1)
is(objects:GetBuildDataByUid("b2").isStorage, true)
is(panel.selectPlaceOldIndex, 0)
panel:CheckBeforClickStorage()
panel:HideEditorMenu(false)
panel:Hide(true)
is(panel:IsActive(), false)
is(SchoolLayoutEditorPanel():IsActive(), false)
