-- Where the player looks during a fight: at the disciples and what they run towards. A drag sets the view free until the next
-- wave.
local FightView = {}

local offset, ahead, pace = Vector3(0, 10, 28), 2.5, 3
local middle

function FightView.Stop()
  UpdateBeat:Remove(FightView.Move)
  if not IsNull(middle) then middle:DestroyNow() end
  middle = nil
end

local function find()
  local x, z, count = 0, 0, 0
  for _, disciple in ipairs(World.AllTagged('CombatPlayer'):ToTable()) do
    local unit = disciple:Get('PlayerCombatCtrl')
    if unit and unit.hp > 0 then
      local place = disciple.Transform.Position
      x, z, count = x + place.x, z + place.z, count + 1
    end
  end
  if count > 0 then return Vector3(x / count + ahead, 0, z / count) end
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
end

return FightView
