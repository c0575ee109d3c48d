-- A building and effects that turn in a window. One unit of a model is one of the interface, so they are made larger.
local hall = 1101
local tilt = 16      -- so that one looks a little down on them

local function objects() return LuaHelper.GetObjectManager() end

-- Turns a thing round its own axis, which leans towards the viewer.
local function face(thing, angle)
  local lean, turned = math.rad(-tilt), math.rad(angle)
  local x = math.asin(math.sin(lean) * math.cos(turned))
  local y = math.atan2(math.sin(turned), math.cos(lean) * math.cos(turned))
  local z = math.atan2(math.sin(lean) * math.sin(turned), math.cos(lean))
  thing.Transform.LocalEuler = Vector3(math.deg(x), math.deg(y), math.deg(z))
end

local function put(stage, place, thing, scale, height)
  local holder = stage:Child('room'):Child(place)
  holder.Wrapper = ObjectWrapper(thing)
  thing.Transform.LocalPosition = Vector3(0, height or 0, -300)
  thing.Transform.LocalScale = Vector3(scale, scale, scale)
  face(thing, 200)
  thing:SetActive(true)
end

-- Turns what stands at a place until the stage closes.
local function turn(stage, place)
  local angle = 200
  local beat
  beat = function(_, seconds)
    if IsNull(stage) then return UpdateBeat:Remove(beat) end
    local wrapper = stage:Child('room'):Child(place).Wrapper
    local thing = wrapper and wrapper.Target
    if not thing then return end
    angle = angle + 40 * seconds
    face(thing, angle)
  end
  UpdateBeat:Add(beat)
  return function()
    UpdateBeat:Remove(beat)
    for _, name in ipairs { 'holder', 'holder2' } do
      local wrapper = not IsNull(stage) and stage:Child('room'):Child(name).Wrapper
      if wrapper and wrapper.Target then wrapper.Target:DestroyLater() end
    end
  end
end

local function open(place)
  local stop
  local stage = Showcase.Stage(function() if stop then stop() end end)
  stop = turn(stage, place)
  return stage
end

Showcase.Add('大殿小样', '窗里的凌云殿，慢慢转给你看', function()
  local stage = open('holder')
  objects():LoadUIBuildModel(hall, function(model)
    if IsNull(stage) or not stage.Visible then return model:DestroyLater() end
    put(stage, 'holder', model, 42, 30)
  end, true)
end)

Showcase.Add('灯与光', '一盏摇晃的灯，和一圈光', function()
  local stage = open('holder2')
  objects():LoadSkeletonAnimation('sk_lamp', function(lamp)
    if IsNull(stage) or not stage.Visible then return lamp:DestroyLater() end
    put(stage, 'holder', lamp, 1, 380)
    lamp.Transform.LocalEuler = Vector3(0, 0, 0)
    Util.SetSkeletonAnimationName(lamp, 'play', 1, function() Util.SetSkeletonAnimationName(lamp, 'idle', 0, nil) end)
  end, true, true)
  objects():LoadUIEffect('UI_fx_zongmendengji_shengji', function(effect)
    if IsNull(stage) or not stage.Visible then return effect:DestroyLater() end
    put(stage, 'holder2', effect, 90, 160)
  end)
end)
