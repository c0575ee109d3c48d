-- Teams of the server, and squads that the player plans.
Game, CoatardManager = {}, {}
local asked = {}
function Game.OnReqCreateBattleTeam(team)
  local values = team:ToTable()
  asked[#asked + 1] = table.concat(values, ",")
end
function Game.OnReqDeleteTeamId(id) asked[#asked + 1] = "end " .. id end
local now = 1000
ServerTime = { GetTime = function() return now end }

local function team(id, kind, ...)
  local row = { m_battlearray_id = id, m_battlearray_type = kind, m_battlearray_state = 1, m_battlearray_name = "team" .. id }
  for i, uid in ipairs { ... } do row["m_battlearray_pos" .. i] = uid end
  return row
end
local function words(list) return table.concat(list:ToTable(), " ") end

Util.OnNotifyAllBattlearrayDetails(nil)
Util.OnNotifyAllBattlearrayDetails { team(50, 5, "a", "", "b"), "no team", team(111, 1, "c", "d"), team(102, 2, "a") }
is(words(Util.GetPreviewTeamInfos()), "50 team50 6 a  b   ")
is(words(Util.GetAllTeamMembers()), "111 c d ----- 1 0 101 END")
is(Util.GetTeamIdByCoatardUid("d"), 111)
is(Util.GetTeamIdByCoatardUid("a"), 0)
-- The same again changes nothing; somebody who is in a team already cannot be in another one.
Util.OnNotifyAllBattlearrayDetails { team(50, 5, "a"), team(111, 1, "c"), team(112, 1, "d", "e") }
is(words(Util.GetAllTeamMembers()), "111 c d ----- 1 0 101 END")
is(table.concat(asked, " "), "end 112")

Util.OnNotifyOneBattlearrayDetail(team(111, 1, "d"))
is(words(Util.GetAllTeamMembers()), "111 d ----- 1 0 101 END")
Test.TakeLog()
Util.OnNotifyOneBattlearrayDetail(team(111, 5, "c"))
is(Test.TakeLog():find("预览队伍已经删除，不应该在出现:111", 1, true) ~= nil, true)
Util.OnNotifyDeleteBattlearrayResult(111)
Util.OnNotifyDeleteBattlearrayResult(111)
is(words(Util.GetAllTeamMembers()), "")

-- A squad changes; whoever only moves in it stays, and an unknown id makes a new one.
local a, b = Test.GiveLife("a"), Test.GiveLife("b")
b.teamId, asked = 151, {}
Util.RefreshPrevTeamInfo { m_battlearray_id = 50, name = "first", memberCount = 4, m_battlearray_pos1 = "", m_battlearray_pos2 = "a" }
is(words(Util.GetPreviewTeamInfos()), "50 first 6  a    ")
is(a.teamId .. " " .. b.teamId, "151 -1")
is(asked[1], "50,5,first,,a,,,")
Util.RefreshPrevTeamInfo { m_battlearray_id = 7, name = "second", memberCount = 1, m_battlearray_pos1 = "b" }
is(words(Util.GetPreviewTeamInfos()), "50 first 6  a     51 second 6 b     ")

-- It leaves as it is sent, and ends before the server knows it.
local objects = LuaHelper.GetObjectManager()
objects:NotifyInnerTeamExperRisk(301, true, "a", "b", "", "", "")
is(a.teamId, 151)
objects:NotifyInnerTeamExperRisk(301, true, "b", "", "", "", "")
is(b.teamId .. " " .. words(objects:GetOutTeamMembers(152)), "152 b     ")
is(Util.GetTeamRiskIsFirstTran(152), true)
is(objects:GetLeadTeamUuid(152), "b")
is(words(Util.GetAllTeamMembers()), "152 b ----- 3 0 301 END")

-- Planned anew while it is away, and sent again: whoever is not in it any more comes home.
local c = Test.GiveLife("c")
b.curExcuteAI = 8
Util.RefreshPrevTeamInfo { m_battlearray_id = 51, name = "second", memberCount = 1, m_battlearray_pos1 = "c" }
objects:NotifyInnerTeamExperRisk(301, true, "c", "", "", "", "")
is(b.teamId .. " " .. b.PlayerUnitData.aiType .. " " .. words(objects:GetOutTeamMembers(152)), "-1 6 c     ")
Util.ForceDissVirtualTeam(152, true)
is(words(Util.GetAllTeamMembers()), "")
