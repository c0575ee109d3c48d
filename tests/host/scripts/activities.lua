-- The boss of all schools: what the server tells ends up in one record, and nobody joins twice.
local objects = LuaHelper.GetObjectManager()
local told = {}
ActivityManager = { ShowBossHurtTip = function(run) told[#told + 1] = run end }
objects:ActivityStart(1, 31, 900, 1000)
objects:RefreshActivityParams(1, 31, 50, 850, 1000)
objects:UpdateActivityCombatyUnitHP(1, 10)
objects:StopAllWorldBossBattle()
objects:RemoveActivity(1)
objects:StopAllWorldBossBattle()
objects:JoinInActivity(2, false)
objects:ActivityEnd(1)
is(table.concat(told, ","), "31,0")

-- A banquet in the school.
DataTableManager = { GetData = function(id, name)
  return name == "ClientModelTemplate" and id == 7 and { szModelName = "walker" } or nil
end }
CoatardManager = { GetModelIdByTempId = function() return 7 end }
Test.EnterSchool()
local function seated()
  local table, count = World.FindTag("Unit"), 0
  if not table then return -1 end
  for seat = 0, 7 do count = count + table.Transform:Child(seat).ChildCount end
  return count
end
Util.StartOrEndImmBanquest(true, 1, { 7 })
Test.Frames(60)
is(seated(), 2)
Util.NotifyNewBanquestMember(5, 7)
Util.NotifyNewBanquestMember(6, 7)
Test.Frames(30)
is(seated(), 3)
Util.StartOrEndImmBanquest(false, 0, nil)
Test.Frames(2)
is(seated(), -1)
