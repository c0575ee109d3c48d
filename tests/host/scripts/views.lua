-- The views over buildings: made by hand, filled from records, kept for the next building.
local now = 1000
ServerTime = { GetTime = function() return now end }
DataTableManager = { GetData = function(id, name)
  return name == "BuildingTemplate" and id > 1 and { nUpgradeTime = 60, fReuseA = 0 } or name == "ItemTemplate" and id == 5 and { iReuseC = 60, szIconPath = "icon_5" } or nil
end }
local told = {}
BuildingManager = { GetBuildHeadIsOpen = function(kind) return kind == 3, "CommonPack/name" end }
Test.EnterSchool()
local views, panels = HeadBuildInfoMgr.Instance, LuaHelper.GetPanelManager()
Test.ShowViews()
local mark = SceneObject("HeadPoint", SceneObject("house").Transform)
local house = mark.Transform.Parent

local function building(uid, kind, state, finish)
  local build = BuildData()
  build.uid, build.tempId, build.name, build.buildCategory, build.buildTypeId = uid, 10, uid, 1, kind
  build.buildState, build.completeTime = state, finish or 0
  return build
end
local function make()
  local element = panels:CreateObj("CommonPack", "BuildInfo")
  local view = element.Display.Object:Add("HeadBuildInfo")
  view:InitView(house, element)
  return view
end
local function page(view) return view.mainView:ControllerOf("infoTypeCtrl").SelectedPage end
local function text(view, name) return view.mainView:Child(name).Text end

-- What the record says, the view shows.
local cases = {
  { "forge", 3, BuildState.UpgradeFinish, 0, "name", true }, { "hall", 1, BuildState.UpgradeFinish, 0, "name", false },
  { "site", 3, BuildState.InBuild, 1030, "countdown", false }, { "upgrade", 1, BuildState.InUpgrade, 1001, "countdown", false },
}
for i, case in ipairs(cases) do
  local build, view = building(case[1], case[2], case[3], case[4]), make()
  views:AddHeadInfo(build, view)
  is(case[1] .. page(view), case[1] .. case[5])
  is(text(view, "textName"), case[1])
  is(view.mainView:Child("btnSeeds").Visible, case[6])
  is(views:GetHeadInfo(case[1]), view)
  is(view.TempBuildData, build)
  is(view.HeadBuildState, BuildState.None)      -- no such building stands
end
local site = views:GetHeadInfo("site")
is(site.mainView:Child("barBuildTime").Value, 31)
Test.Frames(31)
is(site.mainView:Child("barBuildTime").Value, 32)
site:StopBuildTime()
is(page(site), "countdown")                      -- the record still says so
site:StartBuildTime(1059, 60)
is(site.mainView:Child("barBuildTime").Value, 2)
site:StartBuildTime()
is(site.mainView:Child("barBuildTime").Value, 2)
site:ShowMenuByState()
site:OnSureChangeBuildPos()
site:OnCancelChangeBuildPos()

-- Names, numbers and the arrow.
local forge = views:GetHeadInfo("forge")
forge:HideHeadName()
is(text(forge, "textName"), "")
forge:UpdateInfoTip("smithy", 2, "text")
is(text(forge, "textName"), "smithy")
forge:UpdateInfoTip("unknown", 2, 1)
is(text(forge, "textName"), "smithy")
forge:ShowInfoTip()
forge:ShowAddNum("+5")
is(text(forge, "rTextAddNum"), "+5")
forge:PlayArrowAnim()
is(forge.mainView:Child("imgArrow").Visible and not forge.mainView:Child("btnSeeds").Visible, true)
forge:StopArrowAnim()
is(not forge.mainView:Child("imgArrow").Visible and forge.mainView:Child("btnSeeds").Visible, true)
local changed = building("forge", 1, BuildState.UpgradeFinish)
changed.name = "hall"
views:UpdateHeadInfo(changed)
is(text(forge, "textName"), "hall")
is(forge.mainView:Child("btnSeeds").Visible, false)

-- A field is ripe when its time has come.
local field = building("field", 11, BuildState.UpgradeFinish)
field.farmseedid, field.farmlastproducetime = 5, 1000
local ripening = make()
views:AddHeadInfoNotInit("field", ripening)
ripening:InitInfo("field", field, 2)
is(ripening.headOffset, 2)
is(ripening.mainView:Child("btnSeeds").Visible, false)
views:UpdateOtherBar("field", 990, 1002, "", "", 1, 2, false)
Test.Frames(20)
is(ripening.mainView:Child("btnSeeds").Visible, false)
Test.Frames(60)
is(ripening.mainView:Child("btnSeeds").Visible, true)
views:HideOtherBarInfo("field")
ripening:UpdateOtherBar(1, 2, "", "", 0, 0, true)
ripening:HideOtherBarInfo()

-- The buttons that place a building.
forge:EnableEditorMenu("no room")
Test.Frames(20)
local menu = forge.mainView:Child("operaBuild")
is(menu.Visible and menu:Child("btnSure").Visible, true)
for _, meets in ipairs { true, false } do
  forge:OnBuildInterTrigger(meets)
  is(menu:Child("btnSure").Greyed, meets)
end
forge:SetSelectGosBtnActive(true, "row")
is(menu:Child("btnSelectGos").Title, "row")
forge:DisableEditorMenu(false)
is(menu:Child("btnSure").Visible, false)
forge:DisableEditorMenu(true)

-- All together, and back to the pool.
views:ShowRoot()
is(views:IsActive(), true)
for _, case in ipairs { { "HideAllHeadInfo", false }, { "ShowAllHeadInfo", true }, { "HideHeadInfo", false, "forge" } } do
  views[case[1]](views, case[3])
  is(forge.mainView.Visible, case[2])
end
forge:Show()
is(forge.mainView.Visible, true)
forge:Hide()
forge:ResetHeadTrans(nil)
is(forge.m_HeadInfoTrans, nil)
views:RemoveHeadInfo("forge")
is(views.FreeCount, 1)
is(views:GetHeadInfo("mine"), forge)
forge:Remove()
is(views:DequeueInfo(), forge)
is(views:GetFreeHeadInfo(), nil)
views:EnqueueInfo(forge)
local lantern = building("lantern", 30, BuildState.UpgradeFinish)
lantern.buildCategory = 2
local found, view = views:TryGetDecorateHeadInfo("lantern", house, building("lantern", 30, BuildState.Prepare))
is(found, true)
is(view, forge)
views:ShowBuildTimeMenu(house.Object, building("new", 1, BuildState.InBuild, 1010))
Test.Frames(10)
is(page(views:GetHeadInfo("new")), "countdown")
is(forge.headOffsetTemp >= 0 and forge.uiOffset.z == 0 and forge.maxScaleRate >= forge.minScaleRate and not forge.isScaleIgnoreCameraZoom, true)
views:RemoveAllHeadInfo()
is(views.FreeCount > 4, true)
views:GetFreeHeadInfo():Destroy()
views:ClearAllData()
is(views.FreeCount, 0)
is(HeadBuildInfoMgr().FreeCount, 0)
