-- What the school gains flies as petals to where it is counted.
local Petals = {}

local count, passes, pause = 5, 2, 0.09
local speed, step = 900, 12
local anew = 2              -- the host's number for a flight that begins and ends elsewhere each time
local patience = 3          -- seconds for which a place counts
local swarms = {}           -- those under way
local place, named          -- from where the next gain comes, and when that was said

local function point(x, y) return Vector3(x, y, 0) end

-- thing: of the scene. Without it the next petals come from the middle of the picture.
function Petals.ComeFrom(thing)
  if not IsNull(thing) then place, named = LuaHelper.GetPanelManager():WorldToStagePoint(thing.Transform, 2), Clock.Real end
end

local function source(view)
  if place and Clock.Real - named < patience then return place end
  return point(view.Width / 2, view.Height / 2)
end

local function close(swarm)
  for _, flight in pairs(swarm.flights) do flight:Destroy() end
  swarms[swarm] = nil
  if not IsNull(swarm.view) then swarm.view:Dispose() end
end

local function send(petal, from, to, whenThere)
  local flight, left = CBezierCuverAni(), passes
  flight.speed, flight.radius = speed, step
  flight:SetUIValue(petal, from, point((from.x + to.x) / 2, math.min(from.y, to.y) - 60), to)
  flight:SetRandomRange(point(from.x - 60, from.y - 40), point(from.x + 60, from.y + 40), point(60, 20), point(260, 160), to, to)
  flight:SetAnimType(anew)
  flight.endEvent = function()
    left = left - 1
    if left > 0 then return end
    petal.Visible = false
    flight:Destroy()
    whenThere()
  end
  flight:Start()
  petal.Visible = true
  return flight
end

-- target: an element of the interface.
function Petals.FlyTo(target)
  local view = LuaHelper.GetPanelManager():CreateObj('Tip', 'Petals', false)
  if not view then return end
  view.Order = 80
  local swarm, flying = { view = view, flights = {} }, count
  local from, to = source(view), target:ToRoot(Vector2(0, 0))
  swarms[swarm] = true
  StartRoutine(function()
    for i = 1, count do
      if not swarms[swarm] then return end
      swarm.flights[i] = send(view:Child('petal' .. i), point(from.x, from.y), point(to.x, to.y), function()
        swarm.flights[i], flying = nil, flying - 1
        if flying == 0 then close(swarm) end
      end)
      WaitReal(pause)
    end
  end)
end

local function closeAll()
  for swarm in pairs(swarms) do close(swarm) end
end

Events.Add('SchoolLeft', closeAll)
Events.Add('SchoolSeen', function(isSeen)
  if not isSeen then closeAll() end
end)

return Petals
