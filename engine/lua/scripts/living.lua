-- Destroyed means missing: scripts keep the value of an object that is gone, so they ask before they use a kept one.
local isGone = ...

-- Whether there is no value, or an object that has been destroyed.
function IsNull(value) return value == nil or isGone(value) end
