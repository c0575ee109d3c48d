-- The rooms inside buildings.
local Away = require 'UI.Showcase.Away'

local school, forge, library = 101, 203, 207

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

local function enter(room, name)
  if not Away.Begin(name, goBack, release) then return end
  QVGlobalData.Instance.FollowPlayerUid = ''
  local scenes = LuaHelper.GetSceneManager()
  scenes:LoadIndoorScene(room, function()
    if room == library and scenes.sceneID == room then seat() end
  end)
end

Showcase.Add('炼器坊', '走进去，看看炉火', function() enter(forge, '炼器坊') end)
Showcase.Add('藏经阁', '四壁的书，和几张矮桌', function() enter(library, '藏经阁') end)
