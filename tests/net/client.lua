-- The scripts' side of the network, small enough for a test: logs in, keeps the main character, and remembers every call.
calls = {}
character = {0, 0, 0, 0, 0, 0, 0, 0}
withNumber = 6

local function note(name)
    return function(...)
        local words = {name}
        for _, value in ipairs({...}) do
            words[#words + 1] = tostring(value)
        end
        calls[#calls + 1] = table.concat(words, " ")
    end
end

function takeCalls()
    local text = table.concat(calls, "\n")
    calls = {}
    return text
end

network = LuaHelper.GetNetManager()

function send(id, write, isCommon)
    local body = ByteBuffer()
    if write then
        write(body)
    end
    if isCommon then
        network:WriteCommMessage(id, body)
    else
        network:WriteMessage(id, body)
    end
end

local function session(key, account)
    return function(body)
        body:WriteString(account)
        body:WriteInt(key)
        body:WriteUInt32(0)
    end
end

Network = {
    OnDisconnect = note("OnDisconnect"),
    OnConnectFailure = note("OnConnectFailure"),
    OnHttpResponse = note("OnHttpResponse"),
    handlers = {
        [904] = function(body)
            body:ReadUInt16()
            body:ReadUInt16()
            body:ReadString()
            gateHost, gatePort = body:ReadString(), body:ReadUInt16()
            commonHost, commonPort = body:ReadString(), body:ReadUInt16()
            if not stayAtLogin then
                network:SendConnect(3, gateHost, gatePort)
            end
        end,
        [915] = function(body)
            serverTime = body:ReadUInt32()
            network:SendConnect(4, commonHost, commonPort)
        end,
        [930] = function(body)
            body:ReadUInt32()
            name = body:ReadString()
        end,
    },
}

local heard = note("OnSocket")
function Network.OnSocket(connectState, packetState, id, packet)
    heard(connectState, packetState, id)
    local handler = Network.handlers[id]
    if handler then
        handler(packet.ByteBuffer)
    end
    network:AddFreeNetPacket(packet)
end

Game = {
    GetProtocolIdByName = function(name)
        return name == "MSG_DATA_UPDATE" and 920 or -2
    end,
    RemoveEnterReqPacket = note("RemoveEnterReqPacket"),
    OnReqAuthProtocolVersion = function()
        send(910, function(body)
            body:WriteUInt32(1)
            body:WriteString("1.0.1")
        end)
    end,
    OnReqAuthLoginServerLogin = function(account, digest)
        send(911, function(body)
            body:WriteString(account)
            body:WriteString(digest)
        end)
    end,
    OnReqAuthGateServerLogin = function(key, account)
        send(913, session(key, account))
    end,
    OnReqAuthChatServerLogin = function(key, account)
        send(914, session(key, account), true)
    end,
}

ReConnectCtrl = {StartConnectCommonServer = note("StartConnectCommonServer")}

MainCharData = {
    GetStrFieldEnumValue = function()
        return withNumber
    end,
    WriteFromStream = function()
        local stream = ByteBuffer()
        for i, value in ipairs(character) do
            if i - 1 == withNumber then
                stream:WriteShort(16)
            end
            stream:WriteUInt32(value)
        end
        stream:ResetPosition()
        return stream
    end,
    ReadFromStream = function(stream, changed)
        for i = 1, #character do
            if i - 1 == withNumber then
                number = stream:ReadShort()
            end
            character[i] = stream:ReadUInt32()
        end
        note("ReadFromStream")(table.concat(changed:ToTable(), ","))
        return character[1], name, character[2], character[3]
    end,
}
