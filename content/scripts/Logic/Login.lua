-- The way into the school: the login server checks the account and names the others, the gate server sends the school's data,
-- the common server carries what schools have in common. Each step is told as the event "LoginStep"; it ends with
-- "LoginComplete" or "LoginFailed".
Login = {}

local role = { login = 2, gate = 3, common = 4 }
local mostSeconds = 15

local attempt, heard = 0, 0
local isRunning, isComplete = false, false
local region

local function connect(...) LuaHelper.GetNetManager():SendConnect(...) end

-- isFinal: to try again would not help.
local function fail(reason, isFinal)
  isRunning, isComplete = false, false
  Events.Send('LoginFailed', reason, isFinal)
end

local function giveUp(reason, isFinal)
  LuaHelper.GetNetManager():CloseConnect(false)
  fail(reason, isFinal)
end

-- A server that says nothing any more is not reported by anybody else. One at the end of a slow road may take its time.
local function watch()
  attempt = attempt + 1
  local mine = attempt
  Login.Hear()
  StartRoutine(function()
    repeat NextFrame() until not isRunning or attempt ~= mine or Clock.Real - heard > mostSeconds
    if isRunning and attempt == mine then giveUp('服务器没有应答') end
  end)
end

-- Something has come from the server.
function Login.Hear() heard = Clock.Real end

function Login.Start(account, password)
  if isRunning then return end
  Util.SetString('UserAccount', account)
  Util.SetString('UserPassword', password)
  isRunning, isComplete = true, false
  watch()
  Events.Send('LoginStep', '正在连接登录服…')
  connect(role.login)
end

-- The player goes, so the end of the connection is no failure.
function Login.Leave()
  isRunning, isComplete = false, false
  LuaHelper.GetNetManager():CloseConnect(false)
end

function Login.IsComplete() return isComplete end

function Login.EnterGate(session, account)
  Events.Send('LoginStep', '正在进入学校…')
  Network.Send('EnterGate', { data = { login = account, session = session, client_id = 0 } })
end

function Login.ConnectCommon() connect(role.common, region.comm_realm, region.comm_port) end

function Login.EnterCommon(session, account)
  Network.SendCommon('EnterCommon', { data = { login = account, session = session, client_id = 0 } })
end

local function onServerList(body)
  region = body.list[1]
  if not region then return fail('没有可用的服务器') end
  Events.Send('LoginStep', '正在连接' .. region.region_name .. '…')
  connect(role.gate, region.gate_realm, region.gate_port)
end

local function onWrongPassword() giveUp('账号或密码错误', true) end

-- Full or being repaired, say: the server's own words tell.
local function onRefused(request, _, reason)
  local isStep = request == 'Version' or request == 'Login' or request == 'EnterGate'
  if isRunning and isStep then giveUp(reason) end
end

local function onTime(body)
  ServerTime.Set(body.seconds)
  Login.ConnectCommon()
end

local function onComplete()
  isRunning, isComplete = false, true
  Events.Send('LoginComplete')
end

local function onConnectFailed(failed)
  if failed == role.common then
    ReConnectCtrl.StartConnectCommonServer()
  elseif isRunning then
    fail('无法连接服务器')
  end
end

local function onDisconnected()
  if isRunning or isComplete then fail('与服务器的连接已断开') end
end

-- Called once, when the network is there.
function Login.Listen()
  Network.On('ServerList', onServerList)
  Network.On('LoginRefused', onWrongPassword)
  Network.On('Time', onTime)
  Network.On('OwnBrief', function(body) MainCharData.name = body.data.name end)
  Network.On('LoginComplete', onComplete)
  Events.Add('Refused', onRefused)
  Events.Add('ConnectFailed', onConnectFailed)
  Events.Add('Disconnected', onDisconnected)
end
