-- What the host tells the game, and what it asks it for on the way into a server.
local Messages = require 'Protocol.Messages'
local LoginPanel = require 'UI.Login.LoginPanel'
local Tip = require 'UI.Tip.Tip'
require 'UI.Login.Book'

Game = {}

local protocolVersion = 1

function Game.OnInitOK()
  require 'Module.SchoolServices'
  require 'Module.LayoutTemplates'
  require 'Module.PlayerAIManager'
  require 'Module.CoatardManager'
  require 'Module.CombatManager'
  require 'Module.Disciples'
  require 'Module.Guests'
  require 'Module.Dungeon'
  require 'Module.Shop'
  require 'Module.Boss'
  require 'Module.Banquet'
  require 'Module.Areas'
  require 'Module.Duels'
  require 'Module.Visits'
  require 'Module.School'
  require 'UI.Tip.News'
  Disciples.Listen()
  Dungeon.Listen()
  Banquet.Listen()      -- its card is always there, so it comes first
  Boss.Listen()
  Duels.Listen()
  Visits.Listen()
  School.Listen()
  Outing.Listen()       -- asks again when the school is up to date
  Shop.Listen()
  Events.Add('Tip', Tip.Show)
  LuaHelper.GetSceneManager():PlaySceneMusic()
  LoginPanel.Open()
end

function Game.OnApplicationQuit() Events.Send('Quit') end

function Game.OnApplicationFocus(hasFocus) Events.Send('Focus', hasFocus) end

function Game.OnActivityResume() Events.Send('Resume') end

function Game.OnReqPermissionResult(result) Events.Send('Permission', result) end

function Game.OnApplicationPause(isPaused) Events.Send('Pause', isPaused) end

function Game.EnableDebugLog(on) Game.isDebugging = on end

-- Each server first wants to know which protocol we speak.
function Game.OnReqAuthProtocolVersion()
  Login.Hear()
  Network.Send('Version', { protocol = protocolVersion, client = AppConst.Version })
end

function Game.OnReqAuthLoginServerLogin(account, digest)
  Login.Hear()
  Network.Send('Login', { account = account, digest = digest })
end

function Game.OnReqAuthGateServerLogin(session, account) Login.EnterGate(session, account) end

function Game.OnReqAuthChatServerLogin(session, account) Login.EnterCommon(session, account) end

function Game.GetProtocolIdByName(name) return Messages[name] and Messages[name].id end

-- The player's own data has come, and on a slow road the school's only later.
function Game.RemoveEnterReqPacket()
  if Login.IsComplete() then Tip.EndWait() end
end

function Game.OnLoadSceneEnd(previous, scene) Events.Send('SceneEntered', scene, previous) end

-- A new version of the program itself is on its way.
function Game.UpdateDownloadApkProgres(_, _, done, total) Tip.Show('正在下载新版本：' .. done .. ' / ' .. total) end

function Game.OnDownloadApkComplete() Tip.Show('新版本已下载') end

function Game.OnCancelInstallApk() Tip.Show('已取消安装') end
