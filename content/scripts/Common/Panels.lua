-- Opens the game's panels. What their packages share is loaded before the first one.
Panels = {}

local shared = { 'Skin', 'LoginBg' }

local function loadShared(index, done)
  if not shared[index] then return done() end
  LuaHelper.GetPanelManager():AddPackage(shared[index], function() loadShared(index + 1, done) end, true)
end

local closers = {}      -- the buttons that lead out of what is open, the last one opened at the end

-- A way out may take more than one click: it counts until its window is gone.
local function forgetGone()
  while #closers > 0 and IsNull(closers[#closers]) do table.remove(closers) end
end

-- A click beside a window closes it too.
local function watch(panel)
  local window, shade = panel:Child('window') or panel:Child('bar') or panel, panel:Child('shade')
  local closer
  for _, name in ipairs { 'btnClose', 'btnBack', 'btnEnd', 'btnLeave' } do closer = closer or window:Child(name) end
  if not closer then return end
  forgetGone()
  closers[#closers + 1] = closer
  Events.Send('WindowOpened')
  if shade and window:Child('btnClose') then shade.OnClick:Add(function() closer:FireClick() end) end
end

function Panels.Titles()
  local titles = {}
  for _, closer in ipairs(closers) do
    titles[#titles + 1] = not IsNull(closer) and closer.Parent:Child('plaque') or nil
  end
  return titles
end

-- Calls done with the new panel, which then belongs to the caller: panel:Dispose() closes it.
function Panels.Open(package, component, done)
  loadShared(1, function()
    LuaHelper.GetPanelManager():CreatePanel(package, component, function(panel)
      done(panel)
      if not IsNull(panel) then watch(panel) end
    end)
  end)
end

-- Does what the way out of the window that was opened last does, and tells whether there was one. It may ask first.
function Panels.CloseLast()
  forgetGone()
  for i = #closers, 1, -1 do
    if not IsNull(closers[i]) and closers[i].Visible then
      closers[i]:FireClick()
      return true
    end
  end
  return false
end
