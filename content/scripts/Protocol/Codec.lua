-- Reads and writes the records of the protocol, as tables by the names of their fields. A list is an array from 1.
local records = require 'Protocol.Records'

local Codec = {}
local read, write = {}, {}

local methods = {
  int8 = 'S8', uint8 = 'U8', int16 = 'Short', uint16 = 'UInt16', int32 = 'Int', uint32 = 'UInt32',
  int64 = 'Long', uint64 = 'UInt64', float32 = 'Float', float64 = 'Double', bool = 'Bool', string = 'String',
}
for type, method in pairs(methods) do
  read[type], write[type] = ByteBuffer['Read' .. method], ByteBuffer['Write' .. method]
end

-- Fields are { name, type, list = true }, in the order in which they travel.
function Codec.Read(buffer, fields)
  local record = {}
  for _, field in ipairs(fields) do
    local name, type = field[1], field[2]
    if field.list then
      local list = {}
      for i = 1, buffer:ReadUInt16() do list[i] = read[type](buffer) end
      record[name] = list
    else
      record[name] = read[type](buffer)
    end
  end
  return record
end

function Codec.Write(buffer, fields, record)
  for _, field in ipairs(fields) do
    local name, type = field[1], field[2]
    local value = record[name]
    if value == nil then error('the field "' .. name .. '" is missing', 2) end
    if field.list then
      buffer:WriteUInt16(#value)
      for _, item in ipairs(value) do write[type](buffer, item) end
    else
      write[type](buffer, value)
    end
  end
end

for name, fields in pairs(records) do
  read[name] = function(buffer) return Codec.Read(buffer, fields) end
  write[name] = function(buffer, record) Codec.Write(buffer, fields, record) end
end

return Codec
