-- Models that turn in windows. One unit of a model is one of the interface, so they are made larger.
local Turntable = {}

local tilt, speed, front = 16, 30, 200      -- one looks a little down on them
local nearer = -300                         -- before the window, not within it

-- Turns a thing round its own axis, which leans towards the viewer.
local function face(thing, angle)
  local lean, turned = math.rad(-tilt), math.rad(angle)
  local x = math.asin(math.sin(lean) * math.cos(turned))
  local y = math.atan2(math.sin(turned), math.cos(lean) * math.cos(turned))
  local z = math.atan2(math.sin(lean) * math.sin(turned), math.cos(lean))
  thing.Transform.LocalEuler = Vector3(math.deg(x), math.deg(y), math.deg(z))
end

local function shown(place) return place.Wrapper and place.Wrapper.Target end

-- The disc below a person or an animal belongs to the ground.
local function hideShadow(thing)
  local shadow = Util.FindChild(thing, 'shadow', true)
  if shadow then shadow.Object:SetActive(false) end
end

-- What has stood there before goes. rise: how far above the place.
function Turntable.Put(place, thing, scale, rise)
  local before = shown(place)
  if before then before:DestroyLater() end
  place.Wrapper = ObjectWrapper(thing)
  thing.Transform.LocalPosition = Vector3(0, rise or 0, nearer)
  thing.Transform.LocalScale = Vector3(scale, scale, scale)
  face(thing, front)
  thing:SetActive(true)
end

function Turntable.PutRider(place, rider, animal, scale)
  hideShadow(rider)
  rider:SetActive(true)
  if animal then hideShadow(animal) end
  Turntable.Put(place, animal or rider, scale)
end

-- What is flat does not turn.
function Turntable.Hang(place, figure, scale)
  place.Wrapper = ObjectWrapper(figure)
  figure.Transform.LocalPosition = Vector3(0, 0, nearer)
  figure.Transform.LocalScale = Vector3(scale, scale, scale)
  figure:SetActive(true)
end

-- How much a building is made larger to fit into a place, however it stands there, and how far a low one is raised then.
function Turntable.Fit(building, cells, width, height)
  local top = building.Transform:Child(0):Find('HeadPoint').LocalPosition.y
  local scale = math.min(width / (cells * 2 + 2), height / top)
  return scale, (height - top * scale) / 2
end

-- Turns whatever stands at a place, for as long as the window is open.
function Turntable.Turn(place)
  local angle, beat = front
  beat = function(_, seconds)
    if IsNull(place) then return UpdateBeat:Remove(beat) end
    local thing = shown(place)
    angle = thing and angle + speed * seconds or front
    if thing then face(thing, angle) end
  end
  UpdateBeat:Add(beat)
end

return Turntable
