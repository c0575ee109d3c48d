-- What vectors, rotations, colours and rectangles can do beyond the arithmetic of each field. Blends, angles and turns are
-- the host's own: see Maths and Angles.
local sqrt = math.sqrt

function Vector2.Dot(a, b) return a.x * b.x + a.y * b.y end
function Vector3.Dot(a, b) return a.x * b.x + a.y * b.y + a.z * b.z end
function Vector3.Cross(a, b)
  return Vector3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x)
end

for _, vector in ipairs { Vector2, Vector3 } do
  function vector.LengthSquared(a) return vector.Dot(a, a) end
  function vector.Length(a) return sqrt(vector.Dot(a, a)) end
  function vector.Distance(a, b) return vector.Length(a - b) end

  -- The direction alone. A zero vector stays zero.
  function vector.Unit(a)
    local length = vector.Length(a)
    return length > 1e-5 and a / length or vector.New()
  end
end

local newRotation = Quaternion.New

-- Without arguments, no turn at all.
function Quaternion.New(x, y, z, w) return newRotation(x, y, z, w or 1) end

-- Turns a vector, or joins two turns: the right one comes first, as for a child below its parent.
function Quaternion.__mul(a, b)
  if b.w then
    return newRotation(
      a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
      a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
      a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w,
      a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z)
  end
  local axis = Vector3(a.x, a.y, a.z)
  local across = axis:Cross(b) * 2
  return b + across * a.w + axis:Cross(across)
end

local newColour = Colour.New

-- Without alpha it is opaque.
function Colour.New(r, g, b, a) return newColour(r, g, b, a or 1) end

function Rect.Contains(area, point)
  return point.x >= area.x and point.y >= area.y and point.x < area.x + area.width and point.y < area.y + area.height
end
