-- Where the player is, what he is on his way to, and what leads back. Whoever leads him out of his school begins here:
--   Outing.Ask(request, body)     when the server has to answer first; its answer is for whom Outing.Hear(request) says so
--   Outing.Begin { back, close }  he is out: back is what leads home, close puts away what belongs to it, however it ends
--   Outing.End()                  he is home again
-- What the scene is, and whether it loads or plays a story, the host knows.
local Tip = require 'UI.Tip.Tip'

Outing = {}

local school = 101
local here                 -- what he is out for
local stay = 0             -- another number each time he goes or comes home
local asked                -- the question whose answer he waits for
local unanswered = {}      -- all questions by their names, in the order in which they were sent

local function scenes() return LuaHelper.GetSceneManager() end

-- Nothing is between the player and his school.
function Outing.IsHome()
  local isSeen = scenes().sceneID == school and not scenes().IsLoadingScene and not scenes().isInStory
  return School.IsInside() and not here and isSeen and not Util.IsLayoutEditorOpening()
end

local function tell() Events.Send('SchoolSeen', Outing.IsHome()) end

-- Tells whether he can set out now. What he has moved in the editor is kept; a new house first wants a place.
function Outing.CanBegin()
  return School.IsInside() and not here and SchoolLayoutEditorCtrl.Leave() and Outing.IsHome()
end

local function send(question)
  local all = unanswered[question.request] or {}
  unanswered[question.request], all[#all + 1] = all, question
  Tip.Wait(question.text)
  Network.Send(question.request, question.body)
end

-- The player does not wait any more. Tells whether he did.
function Outing.GiveUp()
  local given = asked
  if not given then return false end
  asked = nil
  Tip.EndWait()
  if given.undo then given.undo() end
  return true
end

-- He waits for one answer at a time. undo takes back what has been done for the question already; such a one is asked again
-- when the connection was lost.
function Outing.Ask(request, body, text, undo)
  Outing.GiveUp()
  asked = { request = request, body = body, text = text, undo = undo }
  send(asked)
end

-- An answer is for the oldest question of its kind. Tells whether the player still waits for it.
function Outing.Hear(request)
  local question = unanswered[request] and table.remove(unanswered[request], 1)
  if not question or question ~= asked then return false end
  asked = nil
  Tip.EndWait()
  return true
end

function Outing.Begin(outing)
  if not Outing.CanBegin() then return false end
  Outing.GiveUp()
  here, stay = outing, stay + 1
  Events.Send('SchoolHidden')
  tell()
  return true
end

local function close()
  local ended = here
  here, stay = nil, stay + 1
  if ended then ended.close() end
end

function Outing.End()
  close()
  tell()
end

-- The way out, for every button that leads back and for the key. Tells whether there is one. A scene that is on its way comes first.
function Outing.Back()
  if scenes().isCutScene or not here then return scenes().isCutScene end
  here.back()
  return true
end

-- Calls later, unless he has gone on by then.
function Outing.After(seconds, call)
  local mine = stay
  StartRoutine(function()
    Wait(seconds)
    if stay == mine then call() end
  end)
end

-- A panel of the place where he is, be it his school: one that comes when he has gone on goes at once.
function Outing.Open(package, component, done)
  local mine = stay
  Panels.Open(package, component, function(panel)
    if stay ~= mine then return panel:Dispose() end
    done(panel)
  end)
end

local function onRefused(request)
  local question = unanswered[request] and table.remove(unanswered[request], 1)
  if question and question == asked then Outing.GiveUp() end
end

-- Nobody answers any more.
local function onDisconnected()
  unanswered = {}
  if asked and not asked.undo then Outing.GiveUp() end
end

-- Called once, when the network is there.
function Outing.Listen()
  Events.Add('Refused', onRefused)
  Events.Add('Disconnected', onDisconnected)
  Events.Add('LoginComplete', function()
    if asked then send(asked) end
  end)
  -- a new building may want a place while the player waits
  Events.Add('EditorShown', function(isShown)
    if isShown then Outing.GiveUp() end
    tell()
  end)
  Events.Add('SceneEntered', tell)
  Events.Add('SchoolLeft', function()
    unanswered = {}
    Outing.GiveUp()
    close()
  end)
end
