-- What scripts tell each other: whoever sends an event by its name need not know who hears it.
local newEvent = require 'eventlib'

local events = {}
local byName = {}

function events.Add(name, call, owner)
  byName[name] = byName[name] or newEvent()
  byName[name]:Add(call, owner)
end

function events.Remove(name, call, owner)
  if byName[name] then byName[name]:Remove(call, owner) end
end

function events.Send(name, ...)
  if byName[name] then byName[name]:Call(...) end
end

return events
