-- Messages between the scripts and the servers. The host calls the functions of this module; other scripts use On, Send and
-- SendCommon.
local Codec = require 'Protocol.Codec'
local Messages = require 'Protocol.Messages'

Network = {}

local heartbeatSeconds, mostUnanswered = 10, 3
local byId = {}
for _, message in pairs(Messages) do byId[message.id] = message end

local handlers = {}
local sinceHeartbeat, unanswered = 0, 0

-- Calls the handler with the body of each message of that name.
function Network.On(name, handler) handlers[name] = handler end

local function write(name, body)
  local message = Messages[name]
  local buffer = ByteBuffer()
  Codec.Write(buffer, message.body, body)
  return message.id, buffer
end

local steps = { Version = true, Login = true, EnterGate = true }

-- Nothing else is sent on the way into the school, as without a connection: the servers there would refuse it.
function Network.Send(name, body)
  if steps[name] or Login.IsComplete() then LuaHelper.GetNetManager():WriteMessage(write(name, body)) end
end

function Network.SendCommon(name, body) LuaHelper.GetNetManager():WriteCommMessage(write(name, body)) end

local function now() return math.floor(Clock.Real * 1000) end

-- Real time, since the servers do not stand still when the game does. One that hangs keeps its connection and says nothing.
local function beat(_, seconds)
  sinceHeartbeat = sinceHeartbeat + seconds
  if sinceHeartbeat < heartbeatSeconds or not Login.IsComplete() then return end
  sinceHeartbeat = 0
  if unanswered == mostUnanswered then return LuaHelper.GetNetManager():CloseConnect(true) end
  if unanswered > 0 then Events.Send('DelayMeasured', unanswered * heartbeatSeconds * 1000) end
  unanswered = unanswered + 1
  Network.Send('Heartbeat', { clientTime = now(), serverTime = 0 })
end

function Network.Start()
  Network.On('Heartbeat', function(body)
    unanswered = 0
    ServerTime.Set(tonumber(body.serverTime))
    Events.Send('DelayMeasured', now() - tonumber(body.clientTime))
  end)
  Events.Add('LoginComplete', function() sinceHeartbeat = heartbeatSeconds end)
  Network.On('Refused', function(body)
    Events.Send('Tip', body.text)
    if body.request then Events.Send('Refused', byId[body.message].name, body.request, body.text) end
  end)
  Login.Listen()
  UpdateBeat:Add(beat)
end

function Network.Unload() UpdateBeat:Remove(beat) end

-- After a refusal stands the request as it was sent.
local function readBody(buffer, message)
  local body = Codec.Read(buffer, message.body)
  if message.name == 'Refused' and byId[body.message] and buffer.Position < buffer.Length then
    body.request = Codec.Read(buffer, byId[body.message].body)
  end
  return body
end

function Network.OnSocket(_, _, id, packet)
  Login.Hear()
  local message = byId[id]
  if message and handlers[message.name] then
    local buffer = packet.ByteBuffer
    buffer:ResetPosition()
    local body = readBody(buffer, message)
    LuaHelper.GetNetManager():AddFreeNetPacket(packet)
    handlers[message.name](body)
  else
    LuaHelper.GetNetManager():AddFreeNetPacket(packet)
  end
end

function Network.OnConnectFailure(role) Events.Send('ConnectFailed', role) end

function Network.OnDisconnect()
  unanswered = 0
  Events.Send('Disconnected')
end

function Network.OnHttpResponse(tag, text, _, status) Events.Send('HttpResponse', tag, text, status) end

-- The developer's server, on this machine.
function Network.ChangeInnerAddress() AppConst.SocketAddress = '127.0.0.1' end
