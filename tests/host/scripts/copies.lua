-- Copies of models and effects for whoever asks. What is not there is never handed over.
DataTableManager = { GetData = function(id, name)
  return name == "CoatardTemplate" and { nModelId = 7 } or name == "ClientModelTemplate" and ({ [7] = { szModelName = "walker" }, [8] = { szModelName = "house" }, [9] = { szModelName = "lost" } })[id] or nil
end }
local objects = LuaHelper.GetObjectManager()

-- Member, what comes, whether it is switched on, and the arguments; F stands for the function.
local F = {}
local cases = {
  { "LoadPureModel", "walker", true, 7, F, "", nil }, { "LoadPureModel", nil, nil, 9, F, "", nil }, { "LoadPureModel", nil, nil, 10, F, "", nil },
  { "LoadUIModel", "walker", false, 7, F, true }, { "LoadUIModel", nil, nil, 9, F, true },
  { "LoadUIModelAsync", "walker", false, 7, "", -1, F, true }, { "LoadUIModelAsync", "walker", false, "walker", F, false },
  { "LoadUIModelAsync", nil, nil, "lost", F, false }, { "LoadUIModelAsync", nil, nil, 10, "", 7, F, false },
  { "LoadUIBuildModel", "house", false, 8, F, true }, { "LoadUIBuildModel", nil, nil, 9, F, true },
  { "LoadEffect", "glow", false, "glow", F }, { "LoadEffect", nil, nil, "lost", F },
  { "LoadUIEffect", "shine", false, "shine", F }, { "LoadUIEffect", nil, nil, "glow", F },
  { "LoadSkeletonAnimation", "lamp", false, "lamp", F, true, true }, { "LoadSkeletonAnimation", nil, nil, "lost", F, false, true },
}
for i, case in ipairs(cases) do
  local given
  local arguments = {}
  for place = 4, table.maxn(case) do
    arguments[place - 3] = case[place] == F and function(thing) given = thing end or case[place]
  end
  objects[case[1]](objects, unpack(arguments, 1, table.maxn(case) - 3))
  Test.Frames(30)
  local found = given and given.Name:gsub("%(.*", "") .. tostring(given.Active) or "nothing"
  is(i .. found, i .. (case[2] and case[2] .. tostring(case[3]) or "nothing"))
end

-- With a mount the model sits on it, and both are handed over.
local rider, mount
objects:LoadUIModelAsync(7, "", 8, function(...) rider, mount = ... end, false)
Test.Frames(30)
is(rider.Transform.Parent, mount.Transform)

local mounts = {}
objects:LoadMountModel(7, function(thing) mounts[#mounts + 1] = thing.Name end)
Test.Frames(30)
is(table.concat(mounts), "walker")
is(objects:GetPlayerGoGroup().Transform.ChildCount, 1)

-- A model below an object of the caller's.
local disciple = PlayerData()
disciple.uid, disciple.tempId = "d1", 1
local root, isThere = SceneObject("root"), false
objects:LoadPlayerModel(root, disciple, function() isThere = true end)
Test.Frames(30)
is(isThere, true)
is(root.Transform:Find("Model") ~= nil, true)
