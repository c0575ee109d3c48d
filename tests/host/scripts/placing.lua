-- New buildings, the storage box, and the end of the layout editor.
local rows = {
  [10] = { nBuildCateGory = 2, nBuildTypeId = 30, iBuildLevel = 1, szBuildName = "lantern", nBuildModelId = 8, iRowCount = 1, nColumCount = 1, nGridIndex = 45 },
  [11] = { nBuildCateGory = 2, nBuildTypeId = 30, iBuildLevel = 0, szBuildName = "statue", nBuildModelId = 8, iRowCount = 1, nColumCount = 1, nGridIndex = 88 },
}
DataTableManager = { GetData = function(id, name)
  return name == "BuildingTemplate" and rows[id] or name == "ClientModelTemplate" and id == 8 and { szModelName = "house" } or nil
end }
CtrlManager = { OpenStaticPanel = function() Util.ShowSchoolLayoutEditor(true) end, HideStaticPanel = function() end }
SchoolLayoutEditorCtrl = { HideStorageView = function() end, UpdateStorgeBoxCount = function() end, HideEditorMenu = function() end }
BuildingMainCtrl = { OpenByCategory = function() end }
local told = {}
local function take()
  local words = table.concat(told, ",")
  told = {}
  return words
end
Game = { ReqUpdateBuildingMove = function(...) told[#told + 1] = "move " .. table.concat({ ... }, " ") end }
BuildingManager = { OnDeleteDecorateBuild = function(cell, id) told[#told + 1] = "remove " .. cell .. " " .. id end }

Test.MakeField()
Test.EnterSchool()
local objects = LuaHelper.GetObjectManager()
local function settle() for _ = 1, 30 do objects:MonoUpdate() Test.Frames(1) end end
local function stand(uid, cell)
  Util.InitOnlineBuildDetail({ m_build_uuid = uid, m_build_id = 10, m_build_pos = cell }, rows[10], false)
end
Test.OpenSchool()
stand("b1", 65)
stand("b2", -9999)
settle()
is(objects:GetBuildingGo("b1").Name:find("house", 1, true), 1)
is(objects:GetBuildingGo("b2"), nil)

-- A new one replaces the one before, and goes when the layout is left.
objects:AddTempBuildUnit(99)
is(objects:GetBuildDataByUid("tempBuildUnit"), nil)
for _, id in ipairs { 11, 10 } do
  objects:AddTempBuildUnit(id)
  settle()
  is(objects:GetBuildDataByUid("tempBuildUnit").tempId, id)
end
objects:ExitSchoolLayoutEditor()
is(objects:GetBuildDataByUid("tempBuildUnit"), nil)
is(objects:GetBuildingGo("tempBuildUnit"), nil)

-- What was taken away comes back unless the layout is saved.
objects:PreRemoveBuildingGoByUid("b1")
is(objects:GetBuildDataByUid("b1"), nil)
objects:ExitSchoolLayoutEditor()
settle()
is(objects:GetBuildingGo("b1") ~= nil, true)
is(take(), "")
objects:PreRemoveBuildingGoByUid("b1")
objects:SaveSchoolLayoutEditor()
is(take(), "remove 65 10")

-- Out of the box; what nobody has there stays away.
objects:PlaceStorageBoxBuild(11)
objects:PlaceStorageBoxBuild(10)
settle()
is(objects:GetBuildingGo("b2") ~= nil, true)
objects:SaveSchoolLayoutEditor()
is(take():find("move 10 -9999 ", 1, true), 1)
is(objects:GetBuildDataByUid("b2").isStorage, false)
objects:RemoveBuildingGoByUid("b2")
is(objects:GetAllBuildData().Count, 0)

-- Home from a visit: what was visited goes, what is the player's stands again.
stand("b3", 65)
local visited = BuildData()
visited.uid, visited.buildTypeId, visited.isPayavisit = "v1", 1, true
BuildDataMgr.Instance:AddData("v1", visited)
objects:OnCancelAllBuildUnit()
is(objects:GetBuildingGo("b3"), nil)
objects:DeletePayavisitData(false)
is(objects:GetBuildDataByUid("v1"), nil)
settle()
objects:OutPayavisit()
settle()
is(objects:GetBuildingGo("b3") ~= nil, true)
is(LuaHelper.GetSceneManager().isInOtherSchoolScene, false)
objects:MoveViewToTarget(objects:GetBuildingGo("b3"), Vector3(0, 1, 2), false)
objects:MoveViewToTarget(nil, Vector3(0, 0, 0), true)

Test.AddGuest("g1")
is(objects:GetOtherPlayerGoDict().Count, 1)
objects:RemoveOtherPlayerGo("g1")
is(objects:GetOtherPlayerGoDict().Count, 0)
