-- What the server answers about disciples and their teams. They have no trees: a leader, who would walk, begins nothing.
DataTableManager = { GetData = function(id, name)
  return name == "SceneTemplate" and id == 301 and { nSceneType = 6, iUndergoTime = 600 } or nil
end }
Game, PlayerAIManager, ItemManager = {}, {}, {}
local told = {}
local function take()
  local words = table.concat(told, ",")
  told = {}
  return words
end
function Game.OnReqDeleteTeamId(id) told[#told + 1] = "end " .. id end
CoatardManager = { OnBattlearrayDetails = function(team) told[#told + 1] = table.concat(team:ToTable(), " ") end }
function CoatardManager.OnRemoveBattlearrayDetail(id) told[#told + 1] = "rest " .. id end

local objects = LuaHelper.GetObjectManager()
local people = {}
for _, uid in ipairs { "a", "b", "c", "d" } do people[uid] = Test.GiveLife(uid) end
local function words(list) return table.concat(list:ToTable(), " ") end
local function state(uid) return people[uid].teamId .. ":" .. people[uid].curExcuteAI end
is(#objects:GetPlayerDataList():ToTable(), objects:GetPlayerCount())
is(objects:GetPlayerDataList():ToTable()[1].uid, "a")

-- Unknown teams and people are named in the log, and change nobody.
local unknown = {
  { "UpdateInnerTeamData", "UpdateInnerTeamData:尝试去获取一个不存在的队伍数据:9", 9, "none", "a", "", "", "", "", "" },
  { "NofityCreateInnerTeamResult", "NofityCreateInnerTeamResult:尝试去获取一个不存在的队伍数据:9", 9, "a", "", "", "", "", "" },
  { "ExcuteExperRiskSuccess", "ExcuteExperRiskSuccess:尝试去获取一个不存在的队伍数据:9", 9, 301, 1, {} },
  { "ExcuteExperRiskFailure", "", 9, 1, true }, { "NotifyCreateTeamResult", "", true, 9 },
  { "ForceExcuteAI", "ForceExcuteAI:要执行的目标修真者不存在。nobody", "nobody", 13 },
  { "RecallTeamMembers", "", "nobody" }, { "NotifyChangeSchoolTypeSuccess", "", "nobody" },
  { "StartTrackPlayerPos", "要追踪的修真者目标场景数据有误:a  0", "a", 0, Vector3(0, 0, 0) },
  { "CheckCoatardNeedList", "", "nobody" },
}
for _, case in ipairs(unknown) do
  Test.TakeLog()
  objects[case[1]](objects, unpack(case, 3))
  is(Test.TakeLog():find(case[2], 1, true) ~= nil, true)
end
is(take(), "")
is(state("a"), "-1:0")

-- A team goes, the server names it, and it comes home with what it has found.
local function send(...)
  objects:NotifyInnerTeamExperRisk(301, false, ...)
  return people[(...)].teamId
end
local team = send("a", "b", "", "", "")
is(state("a") .. " " .. state("b"), team .. ":0 " .. team .. ":8")
QVGlobalData.Instance.TrackTeamId = team
is(words(objects:GetDouXianChllMembers(1)), "0 0 0 0 0 0")
told = {}
objects:NotifyCreateTeamResult(true, team)
is(take():find(team .. " a b    ", 1, true), 1)
objects:UpdateInnerTeamData(team, "renamed", "b", "", "a", "", "", "")
is(words(objects:GetOutTeamMembers(team)) .. objects:GetLeadTeamUuid(team), "b  a   b")
objects:NofityCreateInnerTeamResult(team, "a", "b", "", "", "", "")
is(words(objects:GetOutTeamMembers(team)) .. objects:GetLeadTeamUuid(team), "a b    a")
objects:ExcuteExperRiskSuccess(team, 301, 1, { "item" })
is(take(), "rest " .. team)   -- a squad stays together
is(state("a") .. " " .. state("b"), team .. ":6 " .. team .. ":6")

-- One fails, and one is called back before its time.
team = send("c", "", "", "", "")
told = {}
objects:ExcuteExperRiskFailure(team, 1, true)
is(take() .. " " .. people.c.teamId, "end " .. team .. " -1")
Util.OnNotifyDeleteBattlearrayResult(team)
team = send("c", "d", "", "", "")
told = {}
objects:RecallTeamMembers("d")
is(take(), "end " .. team)
Util.OnNotifyDeleteBattlearrayResult(team)

-- Only healing can be forced; the team goes on without him.
objects:ForceExcuteAI("c", 5)
is(people.c.curExcuteAI, 6)
people.d.curExcuteAI = 6
team = send("c", "d", "", "", "")
objects:ForceExcuteAI("d", 13)
is(people.d.teamId, -1)
is(words(objects:GetOutTeamMembers(team)), "c     ")
-- Who changes his school while he waits for a team leaves it.
people.a.curExcuteAI = 14
objects:NotifyChangeSchoolTypeSuccess("a")
is(people.a.teamId, -1)

-- Without a view over his head he is nowhere on the screen.
is(objects:GetHeadInfoPos("a") == Vector3(0, 0, 0), true)
