-- The rooms inside buildings. Whoever steps in sees a way back at the bottom.
local school, forge, library = 101, 203, 207

local view

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function goBack()
  close()
  LuaHelper.GetSceneManager():LoadIndoorScene(school, function() Events.Send('StoryShown', false) end)
end

local function enter(room, name)
  local scenes = LuaHelper.GetSceneManager()
  if scenes.IsLoadingScene then return end
  Showcase.Close()
  QVGlobalData.Instance.FollowPlayerUid = ''
  Events.Send('StoryShown', true)
  scenes:LoadIndoorScene(room, function()
    Panels.Open('Showcase', 'Room', function(panel)
      close()
      view = panel
      view:Child('title').Text = name
      view:Child('btnBack').OnClick:Add(goBack)
    end)
  end)
end

Events.Add('SchoolLeft', close)

Showcase.Add('炼器坊', '走进去，看看炉火', function() enter(forge, '炼器坊') end)
Showcase.Add('藏经阁', '四壁的书，和几张矮桌', function() enter(library, '藏经阁') end)
