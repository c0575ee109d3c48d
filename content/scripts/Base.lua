-- The first script of all. In each frame the host calls UpdateBeat with the time that has passed, in the game and in truth,
-- and late in the frame LateUpdateBeat.
local newEvent = require 'eventlib'

UpdateBeat = newEvent()
LateUpdateBeat = newEvent()

-- A listener for UpdateBeat that calls only once in so many real seconds.
function Every(seconds, call)
  local since = 0
  return function(_, passed)
    since = since + passed
    if since < seconds then return end
    since = 0
    call()
  end
end
