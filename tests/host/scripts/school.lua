-- Records of buildings become the host's own; the state follows the server's clock.
local now = 1000
ServerTime = { GetTime = function() return now end }
BuildingTemplate = {
  hall = { nBuildCateGory = 1, nBuildTypeId = 1, iBuildLevel = 1, szBuildName = "hall", nBuildModelId = 5, iRowCount = 5, nColumCount = 4 },
  site = { nBuildCateGory = 1, nBuildTypeId = 3, iBuildLevel = 0, szBuildName = "forge", nBuildModelId = 6, iRowCount = 3, nColumCount = 3 },
  farm = { nBuildCateGory = 1, nBuildTypeId = 11, iBuildLevel = 1, szBuildName = "farm", nBuildModelId = 7, iRowCount = 2, nColumCount = 2 },
}
local function record(uid, id, cell, complete)
  return { m_build_uuid = uid, m_build_id = id, m_build_pos = cell, m_build_rotation = 90, m_build_completetime = complete }
end

is(Util.InitOnlineBuildDetail(nil, BuildingTemplate.hall, false), nil)
local cases = {
  { "hall", 0, 5 }, { "hall", 1100, 3 }, { "site", 1100, 2 }, { "site", 0, 4 }, { "farm", 0, 9 }, { "farm", 1000, 0 },
}
for i, case in ipairs(cases) do
  local built = Util.InitOnlineBuildDetail(record("b" .. i, 10 + i, 100 + i, case[2]), BuildingTemplate[case[1]], false)
  is(built:GetStateValue(), case[3])
  is(built.gridIndex, 100 + i)
  is(built.cusGridIndex, 100 + i)
  is(built.cusRotationAngle, 90)
end
local objects = LuaHelper.GetObjectManager()
is(objects:GetAllBuildData().Count, #cases)
is(objects:GetBuildDataByUid("b1").rowCount, 5)
is(objects:GetMainBuildData().uid, "b1")

-- What is new counts with its footprint, and what lies in the box is known as such.
is(Util.UpdateBuildDetail(record("b9", 19, -10000, 0), BuildingTemplate.site).isStorage, true)
is(objects:GetBuildDataByUid("b9").columCount, 3)

Util.LoadTemplateBuildDetail({ buildUid = "t1", tempId = 12, gridIndex = 7, rotationAngle = 180 }, BuildingTemplate.site)
local adopted = Util.InitOnlineBuildDetail(record("b10", 12, 7, 0), BuildingTemplate.site, true)
is(adopted.uid, "b10")
is(adopted.isTemplateLayout, true)
is(objects:GetBuildDataByUid("b10"), adopted)

Util.InitGameConstDefine { true, true, false, false, true, true, false, false, 2, 4, true }
Util.InitSetBattleConfig(true, false, true)
Util.NotifyGameLogRefresh("a line")
Util.Show3DGuideArrowByType(1, 3, true)
Util.RemoveInitSceneUI()

is(Util.IsLayoutEditorOpening(), false)
Util.StorageCurBuildingToBox()
Util.CheckBeforClickStorage()

local told = {}
SchoolLayoutEditorCtrl = { UpdateStorgeBoxCount = function(count) told[#told + 1] = count end }
Util.ShowSchoolLayoutEditor(true)
is(Util.IsLayoutEditorOpening(), true)
is(told[1], 1)
Util.ShowSchoolLayoutEditor(false)
is(Util.IsLayoutEditorOpening(), false)
