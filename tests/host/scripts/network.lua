-- Connections and messages, with the practice server on the other side.
local network = LuaHelper.GetNetManager()
local role = { none = 0, login = 2, gate = 3, common = 4 }
local calls = {}
local function note(name) return function(...) calls[#calls + 1] = name .. " " .. table.concat({ ... }, " ") end end
local function take()
    local text = table.concat(calls, "\n")
    calls = {}
    return text
end

Game = { GetProtocolIdByName = function() return 920 end }
for _, name in ipairs { "OnReqAuthProtocolVersion", "OnReqAuthLoginServerLogin", "OnReqAuthChatServerLogin" } do Game[name] = note(name) end
Network = { Start = note("Start"), Unload = note("Unload"), OnDisconnect = note("OnDisconnect"), OnConnectFailure = note("OnConnectFailure") }
local received
function Network.OnSocket(_, _, id, packet)
    received = packet
    note("OnSocket")(id)
end
local function message(write)
    local body = ByteBuffer()
    write(body)
    return body
end
local function await()
    for _ = 1, 200 do
        if #calls > 0 then return take() end
        Test.Frames(1)
    end
    error("nothing happened", 2)
end

network:OnInit()
network:Unload()
is(take(), "Start \nUnload ")

-- The login server is the one of the settings; each message goes to the server of the current role.
AppConst.SocketAddress, AppConst.SocketPort = "127.0.0.1", Test.StartServer("Login")
network:SendConnect(role.login)
is(await(), "OnReqAuthProtocolVersion ")
is(network.ServerType, role.login)
is(network.ConnectState, 2)
network:WriteMessage(910, message(function(body) body:WriteUInt32(1) body:WriteString("1.0.1") end))
is(await():match("^%S+ player %x+$") ~= nil, true)
network:WriteMessage(1234)
is(await(), "OnSocket 949")
is(received.ByteBuffer:ReadInt(), 1234)

network:SendConnect(role.common, "localhost", Test.StartServer("Common"))
is(await():match("^%S+"), "OnReqAuthChatServerLogin")
is(network.IsCommonServerConnect and not network.IsGameServerConnect, true)
network:WriteCommMessage(31, message(function(body) body:WriteUInt64(7) body:WriteUInt64(0) end))
is(await(), "OnSocket 31")
is(received.ByteBuffer:ReadUInt64(), 7)

-- Packets wait while no frame may handle any, and serve again once they are handed back.
network:AddFreeNetPacket(received)
local packet = network:GetFreeNetPacket()
is(packet, received)
packet.ByteBuffer = message(function(body) body:WriteInt(5) body:ResetPosition() end)
network.packetCntFrame = 0
network:EnqueueRecvPacket(packet)
Test.Frames(3)
is(take(), "")
network.packetCntFrame = 10
is(await(), "OnSocket 31")
is(received.ByteBuffer:ReadInt(), 5)
is(NetPacket().ByteBuffer.Length, 0)
is(network:CheckFreeNetPacket(31), nil)
is(network:DequeuePushPacket(), nil)
network.AddEvent(1, ByteBuffer())

network.IsAuthLoginSuccess = true
network:CloseConnect(true)
is(take(), "OnDisconnect ")
is(network.IsAuthLoginSuccess or network.IsCommonServerConnect, false)
is(network.ServerType, role.none)
network:ChangeServerType(role.gate)
is(network.ServerType, role.gate)

-- Web requests: the answer comes to a function, or to the function for all answers.
local address, heard = Test.StartWeb("tea"), {}
network:WWWRequest(address, function(text, status) heard[#heard + 1] = text .. status end)
network:ReqServerList(address, function(text, status) heard[#heard + 1] = text .. status end)
function Network.OnHttpResponse(tag, text, data, status) heard[#heard + 1] = tag .. text .. data.result .. status end
local form = network:PrepareHttpReqData(address, "form")
form:AddParam("name", "青云")
form:AddBinaryData("log", "all well", "log.txt", "text/plain")
is(form.wwwForm ~= nil, true)
network:HttpRequest(form)
local plain = HttpRequestData(0, "nowhere", "plain")
is(plain.reqType, 0)
plain.url, plain.packetId = address, "get"
network:HttpRequest(plain)
for _ = 1, 200 do if #heard < 4 then Test.Frames(1) end end
table.sort(heard)
is(table.concat(heard, " "), "formteatea200 getteatea200 tea200 tea200")
is(network:BuildGETURL("http://a/", nil), "http://a/")
is(network:BuildGETURL("http://a/", { name = "青云" }), "http://a/?name=青云")
is(network:SendSSLProxyRequest("https://a/", "127.0.0.1", "GET", nil, 1000), "")
