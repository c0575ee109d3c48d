-- Scenes and stories where there is no content for them: each asks for what it needs, and leaves everything as it was.
DataTableManager = { GetData = function(id, name) return name == "SceneTemplate" and id == 100 and { szMusic = { "calm" }, nSceneType = 0 } or nil end }
local told = {}
local function take()
  local words = table.concat(told, ",")
  told = {}
  return words
end
local function tell(name) return function(...) told[#told + 1] = name .. " " .. table.concat({ ... }, " ") end end
Game = {
  ReqConstructBuilding = tell "build", ReqUpdateBuildingMove = tell "move", ReqDouXianChallenge = function(rank, won) told[#told + 1] = "rank " .. rank .. tostring(won) end,
  ReqSchoolQieCuoEnd = tell "fight", EndNewbieStory = tell "story", OnEndRecruitStory = tell "recruits",
}
local scenes = LuaHelper.GetSceneManager()
scenes:ReqConstructBuilding(10, 45, 90)
scenes:ReqUpdateBuildingMove(10, 45, 46, 180)
scenes:ReqDouXianChallenge(7, true)
scenes:ReqSchoolQieCuoEnd(9, SCHOOLBATTLE_END_TYPE.SBET_ESCAPE)
is(take(), "build 10 45 90,move 10 45 46 180,rank 7true,fight 2 9")

is(scenes:IsCreateroleScene() or scenes.IsLoadingScene or scenes.isCutScene or scenes.isInStory or scenes.isInRecruitStory, false)
is(scenes.sceneID + scenes.prevSceneID, 0)

-- Music: of the scene, of a name, off and on.
scenes:PlaySceneMusic()
is(scenes.sceneID, 100)
Test.Frames(20)
is(Test.PlayingCount(), 1)
scenes:PlayBackSound(false)
Test.Frames(60)
is(Test.PlayingCount(), 0)
scenes:PlayBackSound(true)
scenes:PlaySceneMusic("calm")
scenes:PlayBackSound("calm")
Test.Frames(20)
is(Test.PlayingCount(), 1)
scenes.sceneID = 0

-- A scene that the tables do not know is not entered.
Test.TakeLog()
scenes:LoadScene(999)
scenes:LoadScene(999, function() told[#told + 1] = "there" end, true)
Test.Frames(10)
is(take() .. scenes.sceneID .. tostring(scenes.IsLoadingScene), "0false")
scenes:LoadIndoorScene(203)
scenes:LoadIndoorScene(203, function() told[#told + 1] = "there" end)
Test.Frames(10)
is(take(), "")
is(scenes:UnloadBuiltInScene("nowhere"), false)
scenes:AddSceneID(5)
is(scenes:GetNextLoadScene(), 5)
scenes:SetSceneRootActive(true)
scenes:LoadBuiltInScene("nowhere", true)
is(scenes:LoadBuiltInSceneAsync("nowhere", true), nil)
scenes.isEnterGame = true
scenes:SetProgressInfo(nil, nil)

-- Stories.
scenes:StartNewbieStory(77, true)
Test.Frames(30)
is(scenes.isInStory, false)
for _, name in ipairs { "PauseNewbieStory", "ContinueNewbieStory", "EndNewbieStory" } do scenes[name](scenes, 77) end
scenes:SwitchStoryDirector(77, 78)
scenes:ExcuteNextStory(77, 79)
Test.Frames(30)
is(scenes.isInStory, false)
local thing = SceneObject("thing")
scenes:SetGoToStoryParent(77, thing, "nowhere")
is(thing.Transform.Parent, nil)
scenes:SetDaMenMingZi(true, true)
scenes:TriggerRecruPlayerStory("", "", "", function() end, 1, 2)
scenes:EndRecruPlayerStory()
is(scenes.isInRecruitStory, false)

-- The camera, which is not there yet.
Test.MakeCamera()
scenes:SetRecruPlayerCamera()
scenes:ResetRecruPlayerCamera()
scenes:SetLookBiologyCamera(thing, Vector3(0, 1, 2), true, false)
scenes:EnableDebugCamera(Vector3(1, 2, 3), Vector3(0, 0, 0), 20, true, true, -1)
scenes:RestoreDebugCamera(true)
scenes:RestoreSpecDebugCamera(Vector3(1, 2, 3), Vector3(0, 0, 0), 20, true, -1)
scenes:AddGesturePinchListener(function() end)
scenes:ClearGesturePinchListener()
scenes:VibrateDevice(0.1)
scenes:EnableDebugConsole()
