-- The views over people: names by kind, hit points, what they say.
ServerTime = { GetTime = function() return 1000 end }
DataTableManager = { GetData = function(id, name)
  return name == "ServerParameter" and id == 203 and { szValue = "7,8" } or name == "ClientTextTemplate" and { szMsgContent = "text " .. id }
    or name == "BiologyTemplate" and { szRealm = "CommonPack/name" } or nil
end }
BuildingManager = { GetSceneNpcHeadIconShowCondition = function(id) return id == 119 end }
Util.InitGameConstDefine { true, true, true, true, true, true, true, true, 2, 4, true }
Test.EnterSchool()
local views, panels = HeadUnitInfoMgr.Instance, LuaHelper.GetPanelManager()
Test.ShowViews()
local body = SceneObject("HeadPoint", SceneObject("somebody").Transform).Transform.Parent

local function person(uid, kind, level)
  local unit = UnitData()
  unit.uid, unit.name, unit.unitType, unit.level, unit.tempId = uid, uid, kind, level or 1, 119
  return unit
end
local function make()
  local element = panels:CreateObj("CommonPack", "HeadUnitInfo")
  local view = element.Display.Object:Add("HeadUnitInfo")
  view:InitView(body, element)
  return view
end
local function child(view, name) return view.mainView:Child(name) end

-- Each kind has its colour; people of the scene have their own line.
local kinds = {
  { "disciple", E_UnitType.Player, "[color=#6AD3F8]disciple[/color]", "" }, { "beast", E_UnitType.Monster, "[color=#ffea5f]beast[/color]", "" },
  { "porter", E_UnitType.Doorman, "[color=#ffffff]porter[/color]", "" }, { "steward", E_UnitType.Npc, "", "steward" },
}
for _, kind in ipairs(kinds) do
  local view = make()
  views:AddHeadInfo(person(kind[1], kind[2], 20), view)
  is(child(view, "rTextName").Text .. "/" .. child(view, "txtNpcName").Text, kind[3] .. "/" .. kind[4])
  is(view.uid .. view.UnitType .. view.tempId .. view.m_level, kind[1] .. kind[2] .. "11920")
  is(views:ContainsKey(kind[1]), true)
end
local found, disciple = views:TryGetHeadInfo("disciple")
is(found and not views:TryGetHeadInfo("nobody"), true)
local steward = views:GetHeadInfo("steward")
is(child(steward, "btnNpcTip").Visible, true)
steward.tempId = 120
views:ShowTitle(120)
is(child(steward, "btnNpcTip").Visible, false)
steward:UpdateSpecUIInfo("master", "CommonPack/name", 1)
is(child(steward, "txtSpecNpcName").Text, "master")
views:ShowTitle("steward", 3)
steward:HideTitle()
steward:ShowTitle()
disciple:UpdateSecondName("name", "second")
is(child(disciple, "rTextName").Text:find("second", 1, true) ~= nil, true)
disciple:UpdateOtherName("other")
is(child(disciple, "rTextOtherName").Text, "other")
views:ClearOtherName("disciple")
is(child(disciple, "rTextOtherName").Text, "")
disciple:ClearOtherName()

-- Three bars, each with its numbers.
for _, bar in ipairs {
  { "bloodbar", "InitBloodInfo", "UpdateBloodInfo", "HideBloodBar", "ShowBloodBar" },
  { "bloodbarEnemy", "InitEnemyBloodInfo", "UpdateEnemyBloodInfo", "HideEnemyBloodBar", "ShowEnemyBloodBar" },
  { "bloodbarSpecEnemy", "InitSpecEnemyBloodInfo", "UpdateSpecEnemyBloodInfo", "HideSpecEnemyBloodBar", "ShowSpecEnemyBloodBar" },
} do
  local element, init, update, hide, show = child(disciple, bar[1]), unpack(bar, 2)
  disciple[init](disciple, 40, 80, false)
  is(element.Visible and element.Value / element.Maximum, 0.5)
  disciple[update](disciple, 20, 80, false)
  is(element.Value, 20)
  disciple[update](disciple, 0, 80, true)
  is(element.Value, 20)                            -- it sinks
  disciple[hide](disciple)
  is(element.Visible, false)
  disciple[show](disciple)
  is(element.Visible, true)
  disciple[hide](disciple)
end
disciple:StartUpdateHealing(1, 100, 1000 + 2250)   -- half of the time that his level needs
is(child(disciple, "bloodbar").Value, 50)
disciple:StopUpdateHeadling()
is(child(disciple, "bloodbar").Visible, false)

-- Two may talk at a time.
local function says(view) return child(view, "headDialog").Visible and child(view, "headDialog"):Child("rText").Text or "" end
local beast, porter = views:GetHeadInfo("beast"), views:GetHeadInfo("porter")
views:UpdateSpecDialogInfo("disciple", "one", 3, true, true)
views:UpdateSpecDialogInfo("beast", "two", 3, true, true)
views:UpdateSpecDialogInfo("porter", "three", 3, true, true)
is(says(disciple) .. says(beast) .. says(porter), "onetwo")
is(views:IsCanTalk(), false)
views:StopDialogInfo("beast")
is(says(beast), "")
porter:UpdateSpecDialog("four", 1, true, true)
is(says(porter), "four")
Test.Frames(35)
is(says(porter) .. says(disciple), "one")
disciple:StopDialog()
views:UpdateDialogInfo("disciple", 203, 0, true, true)
is(says(disciple), "")
Test.Frames(65)
is(says(disciple), "text 7")
disciple:UpdateDialog(0, 0, true, true)
is(says(disciple), "")
porter:ShowTempSingleDialog("in a story", 1)
is(says(porter) .. child(porter, "rTextName").Text, "in a story")
beast:StartDelayShowTeamDialog("later", 2, 0.5)
Test.Frames(20)
is(says(beast), "later")
views:ClearTalkCnt()
is(views.talkCnt, 0)

-- Buttons, numbers, arrow.
views:ShowNeedTip("disciple", true, 2, "CommonPack/name")
is(child(disciple, "btnCoatardNeed").Icon, "CommonPack/name")
disciple:ShowNeedTip(false, "", 0)
is(disciple:IsNeedActive(), false)
disciple:ShowAddNum("+3")
is(child(disciple, "rTextAddNum").Visible, true)
disciple:PlayArrowAnim()
is(child(disciple, "imgArrow").Visible, true)
disciple:StopArrowAnim()
is(child(disciple, "imgArrow").Visible, false)
disciple:InitEarmTipInfo()
disciple:HideOtherBarInfo()
views:HideOtherBarInfo("disciple")
views:UpdateHeadInfo(person("disciple", E_UnitType.Player))

-- All of a kind, and back to the pool.
local function shown() return tostring(disciple:IsActive()) .. tostring(steward:IsActive()) end
for _, case in ipairs {
  { "HideAllHeadInfo", "falsefalse" }, { "ShowAllHeadInfo", "truetrue" }, { "HideSpecAllHeadInfo", "falsetrue", E_UnitType.Player },
  { "ShowSpecAllHeadInfo", "truefalse", E_UnitType.Player }, { "HideHeadInfo", "falsefalse", "disciple" },
} do
  views[case[1]](views, case[3])
  is(shown(), case[2])
end
disciple:Show()
disciple:Hide()
is(disciple:IsActive(), false)
views:ShowRoot()
views:RemoveSpecAllHeadInfo(E_UnitType.Player)
is(views.FreeCount, 1)
is(views:DequeueInfo(), disciple)
views:EnqueueInfo(disciple)
is(views:GetFreeHeadInfo(), disciple)
views:AddHeadInfo("again", disciple, "somebody", E_UnitType.Player, 3)
is(disciple.headOffset, 3)
disciple:InitInfo("again", "else", E_UnitType.Doorman, 2)
is(child(disciple, "rTextName").Text, "[color=#ffffff]else[/color]")
disciple:ResetHeadTrans(body)
is(disciple.m_HeadInfoTrans.Name, "HeadPoint")
disciple:MonoLateUpdate()
is(disciple.headOffsetTemp >= 0 and disciple.uiOffset.z == 0 and disciple.maxScaleRate >= disciple.minScaleRate, true)
views:RemoveHeadInfo("again")
steward:Remove()
views:RemoveAllHeadInfo()
local extra = Test.MakeComponent()
views:AddTempHeadView(extra)
is(extra.Parent, views.mainView)
views:RemoveAllTempHeadView()
is(extra.Parent, nil)
views:ClearAllData()
is(HeadUnitInfoMgr().FreeCount, 0)
