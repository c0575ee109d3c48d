-- The server's clock, in whole seconds. Until the server has told its time, the machine's own.
ServerTime = {}

local ahead = 0

local function localTime() return math.floor(Util.GetTime() / 1000) end

function ServerTime.Set(seconds) ahead = seconds - localTime() end

-- Something has happened that the server had planned for this second, so it cannot be earlier.
function ServerTime.AtLeast(seconds) ahead = math.max(ahead, seconds - localTime()) end

function ServerTime.GetTime() return localTime() + ahead end

function ServerTime.Text() return os.date('%H:%M:%S', ServerTime.GetTime()) end
