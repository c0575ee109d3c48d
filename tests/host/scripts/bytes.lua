-- Messages: what is written reads back, and the frame has its header.
local function frame(buffer) return (buffer:ToBytes():gsub(".", function(c) return string.format("%02x", c:byte()) end)) end

local buffer = ByteBuffer.New()
buffer.packetID, buffer.mEvent = 905, 4
is(frame(buffer), "10008903" .. ("00"):rep(12))

-- Writing, reading, and a value that fits.
local kinds = {
    { "WriteBool", "ReadBool", true }, { "WriteByte", "ReadByte", 200 }, { "WriteU8", "ReadU8", 200 },
    { "WriteS8", "ReadS8", -5 }, { "WriteSByte", "ReadSByte", -5 },
    { "WriteShort", "ReadShort", -300 }, { "WriteShort", "ReadS16", -300 }, { "WriteUShort", "ReadUInt16", 65535 }, { "WriteUInt16", "ReadUInt16", 65535 },
    { "WriteInt", "ReadInt", -70000 }, { "WriteInt", "ReadS32", -70000 }, { "WriteUInt", "ReadUInt32", 4294967295 }, { "WriteUInt32", "ReadUInt32", 4294967295 },
    { "WriteLong", "ReadLong", -2^40 }, { "WriteLong", "ReadInt64", -2^40 }, { "WriteLong", "ReadS64", -2^40 }, { "WriteUInt64", "ReadUInt64", 2^50 },
    { "WriteFloat", "ReadFloat", 1.5 }, { "WriteF32", "ReadF32", 1.5 }, { "WriteDouble", "ReadDouble", 0.1 },
    { "WriteString", "ReadString", "青云" }, { "WriteStringU8", "ReadStringU8", "青云" },
}
for _, kind in ipairs(kinds) do
    local write, read, value = unpack(kind)
    buffer:Reset()
    buffer[write](buffer, value)
    buffer:ResetPosition()
    is(write .. " " .. tostring(buffer[read](buffer)), write .. " " .. tostring(value))
    is(buffer.Position, buffer.Length)
end
-- Bytes have no count of their own.
buffer:Reset()
buffer:WriteInt(3)
buffer:WriteBytes("a\0b")
buffer:WriteInt(2)
buffer:WriteBuffer("cd")
buffer:ResetPosition()
is(buffer:ReadBytes() .. buffer:ReadBuffer(), "a\0bcd")
is(buffer.mEvent, -1)
is(buffer.packetID, 905)

buffer:Reset()
buffer:WriteStringByLen("abc", 3)
buffer:Flush()
is(buffer.Length > 0, true)
is(buffer.stream ~= nil and buffer.writer ~= nil and buffer.reader ~= nil, true)
is(ByteBuffer("\5\0"):ReadShort(), 5)
buffer:Close()
fails(buffer.ReadInt, buffer)
