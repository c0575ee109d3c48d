-- Scripts of the game are downloaded: what they may use of the language is named here, all else is gone for them. The
-- host's own scripts run in a table apart, which keeps the whole library and which no script of the game can reach or change.
local allowed = {
  _G = '_VERSION assert collectgarbage error getmetatable ipairs load loadstring module next pairs pcall print rawequal rawget'
    .. ' rawset require select setmetatable tonumber tostring type unpack xpcall',
  bit = 'arshift band bnot bor bswap bxor lshift rol ror rshift tobit tohex',
  coroutine = 'create isyieldable resume running status wrap yield',
  debug = 'traceback',
  jit = 'arch flush off on os status version version_num',
  math = 'abs acos asin atan atan2 ceil cos cosh deg exp floor fmod frexp huge ldexp log log10 max min modf pi pow rad random'
    .. ' randomseed sin sinh sqrt tan tanh',
  os = 'clock date difftime time',
  package = 'config cpath loaded loaders path preload seeall',
  string = 'byte char find format gmatch gsub len lower match rep reverse sub upper',
  table = 'concat foreach foreachi getn insert maxn move remove sort',
}

local vmdef = require('jit.vmdef')
local own = { ffi = require('ffi'), traceMessages = vmdef.traceerr, byteCode = require('jit.util'), byteCodeNames = vmdef.bcnames }
for name, value in pairs(_G) do own[name] = value end
for name in pairs(allowed) do
  if name ~= '_G' and name ~= 'package' then -- "require" works on the one table of packages
    own[name] = {}
    for key, value in pairs(_G[name]) do own[name][key] = value end
  end
end

for name, words in pairs(allowed) do
  local isAllowed = {}
  for word in words:gmatch('%S+') do isAllowed[word] = true end
  for key in pairs(_G[name]) do
    if not isAllowed[key] and not (name == '_G' and allowed[key]) then _G[name][key] = nil end
  end
end
for name in pairs(package.preload) do package.preload[name] = nil end
for name in pairs(package.loaded) do
  if not allowed[name] then package.loaded[name] = nil end
end

-- Forged byte code can take over the process, so scripts may load text only.
local loadAny = load
function load(chunk, name, _, environment) return loadAny(chunk, name, 't', environment) end
loadstring = load

return setmetatable(own, { __index = _G, __newindex = _G })
