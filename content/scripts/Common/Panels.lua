-- Opens the game's panels. What their packages share is loaded before the first one.
Panels = {}

local shared = { 'Skin', 'LoginBg' }

local function loadShared(index, done)
  if not shared[index] then return done() end
  LuaHelper.GetPanelManager():AddPackage(shared[index], function() loadShared(index + 1, done) end, true)
end

-- Calls done with the new panel, which then belongs to the caller: panel:Dispose() closes it.
function Panels.Open(package, component, done)
  loadShared(1, function() LuaHelper.GetPanelManager():CreatePanel(package, component, done) end)
end
