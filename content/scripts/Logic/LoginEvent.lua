-- What the channel says: its own login, the player's account there, and questions. Our own login follows the channel's.
local Tip = require 'UI.Tip.Tip'

LoginEvent = { hasChannel = false }

local secondsToLeave = 2.8   -- as long as the tip stands there
local askedToLeave, closed = -secondsToLeave, -secondsToLeave

local function channel() return LuaHelper.GetSdkMananger() end

function LoginEvent.OnInitSdkResult(isReady) LoginEvent.hasChannel = isReady end

-- The button beside our own login.
function LoginEvent.Start()
  if not LoginEvent.hasChannel then return Tip.Show('渠道登录暂不可用') end
  Tip.WaitOutside('正在打开渠道登录…')
  channel():LoginSDK()
end

function LoginEvent.SendLoginFromSDK()
  Tip.HearOutside()
  Login.Start(channel().UserID, channel().UserToken)
end

-- Inside the school it would count as a lost connection.
function LoginEvent.LoginSDKFailure()
  if not School.IsInside() then Events.Send('LoginFailed', '渠道登录失败') end
end

function LoginEvent.OnLogoutGameFromSDK()
  if School.IsInside() then School.Leave('渠道账号已退出') end
end

-- The key for "back" closes a window, or leads home; where there is neither it ends the game when it comes twice in a row.
function LoginEvent.ShowExitDialog()
  -- who presses it once too often for what was open does not want to leave
  local isClosed = Outing.GiveUp() or Panels.CloseLast() or Outing.Back() or ChuangJueJuQinCtrl.Close()
  if isClosed or Clock.Real - closed < secondsToLeave then
    closed = Clock.Real
    return
  end
  if Clock.Real - askedToLeave < secondsToLeave then return channel():ExitGameFromSDK() end
  askedToLeave = Clock.Real
  Tip.Show('再按一次退出游戏')
end

function LoginEvent.OnQueryAddictionResult(code, age) LoginEvent.adult, LoginEvent.age = code, age end

LoginEvent.OnRealNameAuthResult = LoginEvent.OnQueryAddictionResult

function LoginEvent.OnOpenQuestionSuccess() end

function LoginEvent.OnOpenQuestionError(reason) Tip.Show(reason == '' and '客服页面暂时无法打开' or reason) end

-- The channel wants to know who plays; without that it takes no payment.
local function onEntered()
  local role = GameRoleInfo()
  role.serverName, role.serverID = '练习服', '1'
  role.gameRoleName, role.gameRoleID = MainCharData.name, tostring(MainCharData.id)
  role.gameRoleLevel, role.vipLevel = tostring(MainCharData.schoolLevel), tostring(MainCharData.vipType)
  role.gameRoleBalance = tostring(MainCharData.silver)
  channel():EnterGame(role)
end

Events.Add('SchoolEntered', onEntered)
