-- Tells the player what he could do next, one thing after the other, and shows where: an arrow stands there for a while.
local Tip = require 'UI.Tip.Tip'
local Fields = require 'Module.Fields'

local Guide = {}

local viewOffset, seconds = Vector3(0, 30, 66), 8
local last = 0          -- the number of the hint that was given last
local pointed           -- the building with the arrow

local function hideArrow()
  local head = pointed and HeadBuildInfoMgr.Instance:GetHeadInfo(pointed)
  if head then head:StopArrowAnim() end
  pointed = nil
end

local function point(uid)
  local head = HeadBuildInfoMgr.Instance:GetHeadInfo(uid)
  if not head then return end
  head:PlayArrowAnim()
  pointed = uid
  StartRoutine(function()
    NextFrame()         -- the end of the click would hold the view
    LuaHelper.GetObjectManager():MoveViewToTarget(LuaHelper.GetObjectManager():GetBuildingGo(uid), viewOffset, false)
    WaitReal(seconds)
    if pointed == uid then hideArrow() end
  end)
end

local function field(state)
  for _, found in ipairs(Fields.All()) do
    if Fields.StateOf(found) == state then return found.uid end
  end
end

local function upgrade()
  for _, house in ipairs(LuaHelper.GetObjectManager():GetAllBuildData():ToTable()) do
    if house.buildCategory == 1 and house.completeTime == 0 and not house.isStorage and BuildingManager.GetBuildTempIdNextLevel(house.tempId) ~= 0 then
      return house.uid, house.name
    end
  end
end

-- Each gives the building that is meant and what to say, or nothing while there is no need.
local hints = {
  function()
    local uid = field('ripe')
    return uid, uid and '灵谷熟了，点一下灵田就能收获'
  end,
  function()
    local uid = field('empty')
    return uid, uid and '这块灵田空着，点一下种上灵谷'
  end,
  function()
    local uid, name = upgrade()
    return uid, uid and name .. '可以升级，点一下看看'
  end,
  function() return nil, '挑几个空闲的弟子，去秘境走一趟' end,
  function() return nil, '想去别派走走？点“论剑”，登门拜访' end,
  function() return nil, '还想多几间屋舍？点“建造”' end,
}

function Guide.Next()
  hideArrow()
  for _ = 1, #hints do
    last = last % #hints + 1
    local uid, text = hints[last]()
    if text then
      Tip.Show(text)
      if uid then point(uid) end
      return
    end
  end
end

Events.Add('SchoolLeft', function() last, pointed = 0, nil end)

return Guide
