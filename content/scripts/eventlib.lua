-- Makes a list of functions that are called together, in the order in which they were added. It may change while it is
-- called: what is added waits for the next call, what is removed is not called any more.
local Event = {}
Event.__index = Event

local function newEvent() return setmetatable({ entries = {} }, Event) end

-- With an owner, the function gets it as first argument, as a method would.
function Event:Add(call, owner)
  local entries = { unpack(self.entries) }
  entries[#entries + 1] = { call = call, owner = owner }
  self.entries = entries
end

function Event:Remove(call, owner)
  local entries = {}
  for _, entry in ipairs(self.entries) do
    if entry.call == call and entry.owner == owner then entry.isGone = true else entries[#entries + 1] = entry end
  end
  self.entries = entries
end

-- One that fails does not keep the others from being called: the first error is raised after them.
function Event:Call(...)
  local failure
  for _, entry in ipairs(self.entries) do
    if not entry.isGone then
      local ok, message
      if entry.owner ~= nil then
        ok, message = xpcall(entry.call, debug.traceback, entry.owner, ...)
      else
        ok, message = xpcall(entry.call, debug.traceback, ...)
      end
      if not ok then failure = failure or message end
    end
  end
  if failure then error(failure, 0) end
end

return newEvent
