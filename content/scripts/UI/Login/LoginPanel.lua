-- The first panel of the game: account and password, and how far the way into the school has come.
local Tip = require 'UI.Tip.Tip'

local LoginPanel = {}

local greeting = 10001   -- a row of ClientTextTemplate

local view, state
local secondsShown

-- The keys go to the field that is empty.
local function ask(field, text)
  Stage.Current.Focus = view:Child(field)
  Tip.Show(text)
end

local function enter()
  if Login.IsComplete() then return end
  local account, password = view:Child('inputAccount').Text, view:Child('inputPassword').Text
  if account == '' then return ask('inputAccount', '请输入账号') end
  if password == '' then return ask('inputPassword', '请输入密码') end
  Stage.Current.Focus = nil
  Tip.Wait()
  Login.Start(account, password)
end

local function onStep(text)
  if not IsNull(state) then state.Text = text end
end

-- While the school loads, the panel is still there, but the school deals with the connection. A wrong password is typed again.
local function onFailed(reason, isFinal)
  if IsNull(state) or School.IsInside() then return end
  UpdateBeat:Remove(LoginPanel.ShowTime)
  Tip.EndWait()
  Tip.Show(reason)
  state.Text = reason
  if isFinal then Stage.Current.Focus = view:Child('inputPassword') end
end

local function onComplete()
  if IsNull(state) or School.IsInside() then return end
  Tip.EndWait()
  UpdateBeat:Add(LoginPanel.ShowTime)
end

function LoginPanel.ShowTime()
  local seconds = ServerTime.GetTime()
  if seconds == secondsShown then return end
  secondsShown = seconds
  state.Text = '已连接  ' .. MainCharData.name .. '  ' .. ServerTime.Text()
end

local function close()
  UpdateBeat:Remove(LoginPanel.ShowTime)
  if not IsNull(view) then view:Dispose() end
  view, state = nil, nil
end

-- The panel is still there when the school could not be shown.
local function onLeft(reason)
  close()
  LoginPanel.Open(reason)
  if reason then Tip.Show(reason) end
end

function LoginPanel.Open(reason)
  Panels.Open('Login', 'Main', function(panel)
    view, state = panel, panel:Child('txtState')
    state.Text = reason or DataTableManager.GetData(greeting, 'ClientTextTemplate').szMsgContent
    local account = Util.GetString('UserAccount')
    view:Child('inputAccount').Text = account
    if IsNull(Stage.Current.Focus) then Stage.Current.Focus = view:Child(account == '' and 'inputAccount' or 'inputPassword') end
    view:ControllerOf('ways').SelectedIndex = 1
    view:Child('btnEnter').OnClick:Add(enter)
    view:Child('btnSdk').OnClick:Add(LoginEvent.Start)
    view:Child('btnBook').OnClick:Add(function() ChuangJueJuQinCtrl.Open(panel) end)
    view:Child('inputAccount').OnSubmit:Add(enter)
    view:Child('inputPassword').OnSubmit:Add(enter)
  end)
end

Events.Add('LoginStep', onStep)
Events.Add('LoginFailed', onFailed)
Events.Add('LoginComplete', onComplete)
Events.Add('SchoolEntered', close)
Events.Add('SchoolLeft', onLeft)

return LoginPanel
