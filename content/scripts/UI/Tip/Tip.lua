-- Short messages above all panels, and the shade that keeps the player from pressing things while an answer is on its way.
local Tip = {}

local shown, shade
local waits = 0     -- how often somebody began to wait; a shade that arrives after its end is closed at once
local isHeld        -- the connection is lost: no answer to anything else ends that
local outside       -- the wait for a page outside the game
local patience = 5  -- seconds after the player has come back from there

-- The title of a window stays to be read: the message goes above it.
local function makeRoom()
  if IsNull(shown) then return end
  local tip = shown:Child('tip')
  shown.Y = 0
  local left, bottom = tip:ToRoot(Vector2(0, 0)).x, tip.Y + tip.Height
  for _, title in ipairs(Panels.Titles()) do
    local corner = title:ToRoot(Vector2(0, 0))
    local isBeside = corner.x > left + tip.Width or corner.x + title.Width < left or corner.y > bottom
    if not isBeside then shown.Y = math.min(shown.Y, corner.y - bottom) end
  end
end

Events.Add('WindowOpened', makeRoom)

function Tip.Show(text)
  Panels.Open('Tip', 'Main', function(view)
    if not IsNull(shown) then shown:Dispose() end
    shown = view
    view.Order = 100
    makeRoom()
    view:Child('tip'):Child('txt').Text = text
    view:TransitionOf('show'):Play(1, function() view:Dispose() end)
  end)
end

function Tip.Wait(text)
  if isHeld then return end
  waits = waits + 1
  local mine = waits
  Panels.Open('Tip', 'Wait', function(view)
    if waits ~= mine then return view:Dispose() end
    if not IsNull(shade) then shade:Dispose() end
    shade = view
    view.Order = 90
    if text then view:Child('txt').Text = text end
  end)
end

function Tip.EndWait()
  if isHeld then return end
  waits = waits + 1
  if not IsNull(shade) then shade:Dispose() end
  shade = nil
end

-- Waits for a page outside the game. It may never answer, and ends at the latest soon after the player has come back.
function Tip.WaitOutside(text)
  Tip.Wait(text)
  outside = waits
end

-- The page has answered. What the player waits for now comes from the server.
function Tip.HearOutside() outside = nil end

Events.Add('Resume', function()
  local mine = outside
  StartRoutine(function()
    WaitReal(patience)
    if not mine or outside ~= mine or waits ~= mine then return end
    Tip.EndWait()
    Tip.Show('没有等到答复，请稍后再试')
  end)
end)

function Tip.Hold(text)
  Tip.Wait(text)
  isHeld = true
end

function Tip.Release()
  isHeld = false
  Tip.EndWait()
end

return Tip
