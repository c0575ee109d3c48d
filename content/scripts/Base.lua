-- The first script of all. In each frame the host calls UpdateBeat with the time that has passed, in the game and in truth,
-- and late in the frame LateUpdateBeat.
local newEvent = require 'eventlib'

UpdateBeat = newEvent()
LateUpdateBeat = newEvent()
