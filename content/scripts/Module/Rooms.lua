-- The rooms inside buildings.
local Away = require 'UI.MainPanel.Away'

local Rooms = {}

local school, library = 101, 207
local scenesInside = { [3] = 203, [7] = library }      -- by the kind of building
local readers = {}

-- Some disciples sit over their books while the player looks in.
local function seat()
  readers = {}
  for _, person in ipairs(Disciples.All()) do
    if #readers == 3 then break end
    if Util.GetTeamIdByCoatardUid(person.uid) < 1 then readers[#readers + 1] = person.uid end
  end
  for _, uid in ipairs(readers) do Util.NotifyLearnSkillResult(true, uid) end
end

local function release()
  for _, uid in ipairs(readers) do Util.NotifyLearnSkillResult(false, uid) end
  readers = {}
end

local function goBack()
  release()
  LuaHelper.GetSceneManager():LoadIndoorScene(school, Outing.End)
end

function Rooms.Has(building) return scenesInside[building.buildTypeId] ~= nil end

function Rooms.Enter(building)
  if not Away.Begin(building.name, goBack, release) then return end
  local room = scenesInside[building.buildTypeId]
  QVGlobalData.Instance.FollowPlayerUid = ''
  local scenes = LuaHelper.GetSceneManager()
  scenes:LoadIndoorScene(room, function()
    if room == library and scenes.sceneID == room then seat() end
  end)
end

return Rooms
