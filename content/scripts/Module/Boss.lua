-- The boss whom all schools fight at the same time. It stays until the server says that it goes; until then one can leave and
-- come back. What the others do to it shows on its bar.
local Tip = require 'UI.Tip.Tip'
local ActivityPanel = require 'UI.Activity.ActivityPanel'
local BossPanel = require 'UI.Activity.BossPanel'

Boss = {}

local kind, scene, fightKind = 1, 5002, 3
local boss                                  -- nothing while there is none
local isTold = false                        -- by the connection that there is now
local fight                                 -- the player's own, against one who may be gone before he is there

local function objects() return LuaHelper.GetObjectManager() end

local function describe()
  if boss then return { icon = 'Activity/boss', title = '讨伐魔君', hint = string.format('魔君气血 %d%%', Boss.Percent()) } end
end

function Boss.Percent() return math.ceil(boss.life / boss.most * 100) end

local function retreat() objects():StopAllWorldBossBattle() end

local function forget()
  fight = nil
  BossPanel.Close()
end

function Boss.Join()
  local new = { against = boss, back = retreat, close = forget }
  if not boss or not Outing.Begin(new) then return end
  fight = new
  Network.Send('JoinBoss', { run = boss.run })
  objects():JoinInActivity(kind, false)
end

local function onScene(entered)
  if not fight or entered ~= scene then return end
  fight.hasArrived = true
  if not boss then return ActivityManager.ShowBossHurtTip() end
  BossPanel.Open(boss)
  Util.NotifyStartEnterCombat(fightKind, true)
end

local function goHome()
  forget()
  School.ComeHome()
end

-- The host tells it too when the last disciple has fallen.
function ActivityManager.ShowBossHurtTip()
  if not fight or not fight.hasArrived then return end
  fight.back = goHome
  BossPanel.ShowEnd(fight.against, boss and '你的弟子退出了战斗，各派仍在鏖战' or '魔君负伤退去，各派凯旋')
end

local function onGone(body)
  if not boss or boss.run ~= body.run then return end
  objects():ActivityEnd(kind)
  boss = nil
  ActivityPanel.Refresh()
  if fight then ActivityManager.ShowBossHurtTip() else Tip.Show('魔君负伤退去') end
end

local function onBoss(body)
  isTold = true
  if boss and boss.run == body.run then return end
  if boss then onGone(boss) end
  boss = { run = body.run, life = tonumber(body.life), most = tonumber(body.most) }
  objects():ActivityStart(kind, boss.run, boss.life, boss.most)
  if Outing.IsHome() then Tip.Show('魔君降世，各派正在迎战') end      -- who comes home finds the card
  ActivityPanel.Refresh()
end

local function onHurt(body)
  if not boss or boss.run ~= body.run then return end
  boss.life = tonumber(body.life)
  objects():RefreshActivityParams(kind, body.run, body.hurt, body.life, body.most)
  ActivityPanel.Refresh()
  BossPanel.Refresh()
end

-- A login tells of one who is there. Whoever went while the connection was lost is not told of any more.
local function onConnected()
  if boss and not isTold then onGone(boss) end
end

-- Called once, when the network is there.
function Boss.Listen()
  ActivityPanel.Add(describe, Boss.Join)
  Network.On('Boss', onBoss)
  Network.On('BossHurt', onHurt)
  Network.On('BossGone', onGone)
  Events.Add('Disconnected', function() isTold = false end)
  Events.Add('LoginComplete', onConnected)
  Events.Add('SceneEntered', onScene)
  Events.Add('SchoolLeft', function() boss = nil end)
end
