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

local function goBack()
  for _, uid in ipairs(readers) do Util.NotifyLearnSkillResult(false, uid) end
  LuaHelper.GetSceneManager():LoadIndoorScene(school, function()
    Guests.Place()
    Events.Send('StoryShown', false)
  end)
end

local function enter(room, name)
  local scenes = LuaHelper.GetSceneManager()
  if scenes.IsLoadingScene then return end
  Showcase.Close()
  QVGlobalData.Instance.FollowPlayerUid = ''
  Events.Send('StoryShown', true)
  scenes:LoadIndoorScene(room, function()
    if room == library then seat() end
    Away.Show(name, goBack)
  end)
end

Showcase.Add('炼器坊', '走进去，看看炉火', function() enter(forge, '炼器坊') end)
Showcase.Add('藏经阁', '四壁的书，和几张矮桌', function() enter(library, '藏经阁') end)
