-- The player's character: eight numbers, of which the server sends the changed ones, and a name. The host merges an update:
-- it takes the numbers as they are, puts the new ones in, and gives all of them back.
MainCharData = { name = '' }

local fields = { 'id', 'schoolLevel', 'partyEnd', 'silver', 'linggu', 'vipType', 'boundaryLevel', 'face' }
local withPrefix = 6      -- counted from 0; 16 bits stand before this field
local prefix = 0

for _, name in ipairs(fields) do MainCharData[name] = 0 end

function MainCharData.GetStrFieldEnumValue() return withPrefix end

function MainCharData.WriteFromStream()
  local buffer = ByteBuffer()
  for i, name in ipairs(fields) do
    if i - 1 == withPrefix then buffer:WriteShort(prefix) end
    buffer:WriteUInt32(MainCharData[name])
  end
  buffer:ResetPosition()
  return buffer
end

-- The event "CharacterChanged" names the changed fields.
function MainCharData.ReadFromStream(buffer, changed)
  for i, name in ipairs(fields) do
    if i - 1 == withPrefix then prefix = buffer:ReadShort() end
    MainCharData[name] = buffer:ReadUInt32()
  end
  local names = {}
  for _, index in ipairs(changed:ToTable()) do names[fields[index + 1]] = true end
  Events.Send('CharacterChanged', names)
  return MainCharData.id, MainCharData.name, MainCharData.schoolLevel, MainCharData.partyEnd
end
