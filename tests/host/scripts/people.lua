-- People with a title: each name belongs to whoever was asked for last.
DataTableManager = { GetData = function(id, name)
  return name == "ClientModelTemplate" and id == 7 and { szModelName = "walker" } or nil
end }
local spawner = LuaHelper.GetSpawnerManager()
local function settle() Test.Frames(60) end
local function place(uuid, row)
  row = row or {}
  row.uuid, row.objName, row.modelId, row.tempId, row.name = uuid, "smith", row.modelId or 7, 119, "铁匠"
  Util.LoadSpecNpc { "no row", row }
  settle()
  return Util.Child(spawner.specNpcGroup, "smith")
end
Util.LoadSpecNpc(nil)
local first = place("n1", { x = 1, y = 2, z = 3, rot_x = 0, rot_y = 90, rot_z = 0, scale = 2, packName_3d = "Sample", comName_3d = "Main" })
is(first.Transform.LocalPosition.z, 3)
is(first.Transform.LocalScale.y, 2)
is(first.Tag, "Npc")
is(first:Get("NpcCombatCtrl").uuid, "n1")
is(Util.Child(first, "UIPanel").Transform.LocalScale.x, 1)
is(place("n1", { x = 5 }), first)
local second = place("n2")
is(second ~= first, true)
is(spawner.specNpcGroup.Transform.ChildCount, 1)
is(second.Transform.LocalPosition.x + second.Transform.LocalScale.x, 1)

local record = second:Get("NpcCombatCtrl").unitData
record.isOpen = false
Util.CheckActiveNpcOpenInfo(118, "")
is(record.isOpen, false)
Util.CheckActiveNpcOpenInfo(119, "")
is(record.isOpen, true)

is(Util.Load3dUI(nil, "Sample", "Main", Vector3(0, 0, 0), Vector3(0, 0, 0), Vector3(1, 1, 1)), nil)
local sign = Util.Load3dUI(second, "Sample", "Main", Vector3(0, 3, 0), Vector3(0, 45, 0), Vector3(2, 2, 2))
is(sign.Object.Transform.Parent, second.Transform)
is(sign.Object.Transform.LocalPosition.y, 3)

-- Whoever carries between two buildings comes when both stand.
local function stands(kind)
  local built = BuildData()
  built.uid, built.buildCategory, built.buildTypeId = "b" .. kind, 1, kind
  BuildDataMgr.Instance:AddData(built.uid, built)
end
is(Util.IsBuildingOpen(206), false)
stands(6)
is(Util.IsBuildingOpen(206), true)
is(Util.GetBuildIndoorSceneID(6), 206)
Util.SpawnDoormanGatherMat(6, 119, "伙计")
is(Test.WaitingPeople, "0 0")
stands(3)
Util.SpawnDoormanGatherMat(6, 119, "伙计")
is(Test.WaitingPeople, "1 0")

-- While the player is elsewhere, visitors' purchases are only reported.
local bought = {}
PlayerAIManager = { ExcuteAI = function(...) bought[#bought + 1] = table.concat({ ... }, " ") end }
Util.SpawnOutDiscipleBuyXXS(nil, 2)
Util.SpawnOutDiscipleBuyXXS({ { buyId = 3001, buyCnt = 2 }, { buyId = 3002, buyCnt = 0 } }, 2)
is(table.concat(bought, ","), " 16 3001 2")

Util.SpawnGhostPlayer(nil)
Util.SpawnGhostPlayer { uid = "g1", tempId = 5, name = "游魂", aiType = 6, isLoopAI = true }
is(Test.WaitingPeople, "1 1")
