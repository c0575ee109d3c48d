-- Where the player looks during a fight: between the two sides. A drag sets the view free until the next wave.
local FightView = {}

local offset, pace = Vector3(0, 10, 28), 3
local headRise = -4         -- so near, names and bars hang lower than at home
local reach = 15            -- whoever stands farther off belongs to the next fight
local middle

function FightView.Stop()
  UpdateBeat:Remove(FightView.Move)
  if not IsNull(middle) then middle:DestroyNow() end
  middle = nil
end

-- The mean place of those who live, as far as they are near to a place.
local function meanOf(tag, kind, near)
  local x, z, count = 0, 0, 0
  for _, fighter in ipairs(World.AllTagged(tag):ToTable()) do
    local unit, place = fighter:Get(kind), fighter.Transform.Position
    if unit and unit.hp > 0 and (not near or math.abs(place.x - near.x) < reach) then
      x, z, count = x + place.x, z + place.z, count + 1
    end
  end
  if count > 0 then return Vector3(x / count, 0, z / count) end
end

local function find()
  local ours = meanOf('CombatPlayer', 'PlayerCombatCtrl')
  local theirs = ours and meanOf('Enemy', 'MonsterCombatCtrl', ours)
  return theirs and Vector3((ours.x + theirs.x) / 2, 0, (ours.z + theirs.z) / 2) or ours
end

function FightView.Move(seconds)
  local place = not IsNull(middle) and find()
  if not place then return end
  local now, part = middle.Transform.Position, math.min(pace * seconds, 1)
  middle.Transform.Position = Vector3(now.x + (place.x - now.x) * part, 0, now.z + (place.z - now.z) * part)
end

function FightView.Start()
  if IsNull(middle) then
    middle = SceneObject('FightView')
    middle.Transform.Position = find() or Vector3(0, 0, 0)
    UpdateBeat:Add(FightView.Move)
  end
  CameraController.Instance:SetFollowTarget(middle.Transform, offset, false, ConsiderAxis.None)
  CameraController.Instance.distance = headRise
end

return FightView
