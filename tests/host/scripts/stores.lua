-- The store of buildings: records, queues, the storage box, and what a layout template adds.
local store = BuildDataMgr.Instance
local function building(uid, id, kind, cell)
  local build = BuildData()
  build.uid, build.tempId, build.buildTypeId, build.buildCategory, build.gridIndex = uid, id, kind, 1, cell or 0
  return build
end
local hall, forge, boxed = building("b1", 1, 1, 10), building("b2", 2, 3, 20), building("b3", 2, 3, -10000)
forge.completeTime, boxed.isStorage = 99, true
for _, build in ipairs { hall, forge, boxed } do store:AddData(build.uid, build) end
is(store:ContainsData("b1") and not store:ContainsData("b9"), true)
local found, record = store:TryGetData("b2")
is(found and record == forge, true)
is(store:GetBuildDataDict().Count + store:GetBuildDataList().Count, 6)
is(store:GetBuildCountById(2) .. store.CurInBuildCount, "21")
store:BuildComplete()
is(store.CurInBuildCount, 0)
is(store:GetStorageBoxCount() + store:GetStorageBuildMinIndex(), -10000)
is(store:GetStorageBoxBuildById(2), boxed)
is(store:GetAllStorageBuildDatas().Count, 1)
store:UpdateData("b1", building("b1", 5, 1, 30))
is(hall.tempId + hall.cusGridIndex, 35)
store:AddPreDeleteBuildData("b2")
is(store:GetPreDeleteBuildDataList()[0], forge)

for _, queue in ipairs {
  { "EnqueueData", "QueDataCount", "DequeueData" }, { "EnqueueOtherData", "QueOtherDataCount", "DequeueOtherData" },
  { "EnqueueOtherTemplateData", "OtherTemplateBuildDataCount", "DequeueOtherTemplateData" },
  { "EnqueueTemplateBuildData", "TemplateBuildDataCount", "DequeueTemplateBuildData" },
} do
  store[queue[1]](store, hall)
  is(store[queue[2]], 1)
  is(store[queue[3]](store), hall)
  is(store[queue[3]](store), nil)
  store[queue[1]](store, hall)
end
store:ClearBuildDataQue()
store:ClearOtherData()
is(store.QueDataCount + store.QueOtherDataCount + store.OtherTemplateBuildDataCount, 0)

store:AddTemplateBuildData(forge)
store:AddPreCreateTemplateBuildData(boxed)
is(select(2, store:TryGetTemplateBuildData("b2")), forge)
is(select(2, store:TryGetPreCreateBuildData("b3")), boxed)
is(store:GetTemplateBuildDataList().Count + store:GetPreCreateTemplateBuildDataList().Count, 2)
store:RemoveTemplateBuildDataByUid("b2")
store:RemovePreCreateTemplateBuildData(boxed)
is(store:GetTemplateBuildDataList().Count + store:GetPreCreateTemplateBuildDataList().Count, 0)
store:AddPreCreateTemplateBuildData(boxed)
store:ClearPreCreateBuildDataList()
is(store:TryGetPreCreateBuildData("b3"), false)
store:ClearTemplateBuildData()
is(store.TemplateBuildDataCount, 0)
store.WaiwuInfo[4] = 7
is(store.WaiwuInfo[4], 7)

-- The school's objects, as far as they need no scene.
local objects = LuaHelper.GetObjectManager()
is(objects:GetBuildingCountById(5) + objects:GetBuildingCountByType(1, 3, true) + objects:GetBuildingCountByType(1, 3, false), 2)
is(objects:GetCurInBuildCount(), 0)
is(objects:GetBuildDatasByType(1, 1)[0], hall)
objects:RemoveBuildingGoByPosInfo(5, 30)
is(objects:GetBuildDataByUid("b1"), nil)
local thing = SceneObject("hall")
objects:GetBuildingGoDict():Set("x1", thing)
objects:ReplaceBuildingGoUid("x1", "x2")
is(objects:GetBuildingGo("x2"), thing)
objects:UpdateBuildingPosAndRotation("nobody", 1, 90, 1, 1, true)
objects:SetFollowBuilding("x2")
objects:SetFollowBuildingByType(1, -1)
objects:OnCloseBuildIngEffect(3)
objects:PreRemoveBuildingGoByUid("x2")
is(objects:GetBuildingGo("x2"), nil)
objects:OnCancelAllBuildUnit()
is(objects:GetBuildingNpcGoDict().Count + objects:GetOtherPlayerGoDict().Count, 0)
is(objects:GetPlayerGoGroup().Name, "PlayerGoGroup")
for _, budget in ipairs { { 0, 10 }, { 15, 10 }, { 7, 7 } } do
  objects.buildLoadCntPerFrame = budget[1]
  objects:ResetBuildLoadCntPerFrame()
  is(objects.buildLoadCntPerFrame, budget[2])
end
objects.maxBuildLoadCntPerFrame, objects.preOtherBuildLayoutType = 12, 3
objects.isOtherSchoolBuildLayoutMode, objects.BLoadPlayer = true, false
is(objects.maxBuildLoadCntPerFrame + objects.preOtherBuildLayoutType, 15)
is(objects.isOtherSchoolBuildLayoutMode and not objects.BLoadPlayer, true)
store:RemoveData("b3")
store:ClearAllData()
is(store:GetBuildDataDict().Count, 0)
