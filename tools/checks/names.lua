-- Finds what a script reads and writes by name. The byte code tells it without a doubt: comments are gone from it, and so
-- are the names of local variables. Gives "KIND LINE PATH" for each place. A path begins at a global, or at "?" for any
-- other value:
--   read 12 LuaHelper.GetObjectManager().StartTrackPlayerPos
--   write 30 ?.isOpen
--   item 31 uid                  a text in a list, since lists name fields too: { 'uid', 'string' }
local chunk = ...
local found = {}

local function walk(code)
  local paths, texts = {}, {}    -- of what lies in the registers
  local line

  local function note(kind, path) found[#found + 1] = kind .. ' ' .. line .. ' ' .. path end

  local function constant(number) return byteCode.funck(code, -number - 1) end

  local function fieldOf(register, name) return (paths[register] or '?') .. '.' .. name end

  local function forget(register) paths[register], texts[register] = nil, nil end

  local function noteFields(template)
    for key, value in pairs(template) do
      if type(key) == 'string' then note('write', '?.' .. key) elseif type(value) == 'string' then note('item', value) end
    end
  end

  for place = 1, byteCode.funcinfo(code).bytecodes - 1 do
    local word = byteCode.funcbc(code, place)
    local kind = byteCodeNames:sub(word % 256 * 6 + 1, word % 256 * 6 + 6):match('%S+')
    local a, b, c, d = bit.rshift(word, 8) % 256, bit.rshift(word, 24), bit.rshift(word, 16) % 256, bit.rshift(word, 16)
    line = byteCode.funcinfo(code, place).currentline
    if kind == 'GSET' then
      note('write', constant(d))
    elseif kind == 'TSETS' then
      note('write', fieldOf(b, constant(c)))
    elseif kind == 'TSETV' then
      if texts[c] then note('write', fieldOf(b, texts[c])) end
    elseif kind == 'JMP' then
      paths, texts = {}, {}      -- what follows may be reached another way
    elseif not kind:find('^IS') and not kind:find('^TSET') then
      local path = kind == 'GGET' and constant(d)
        or kind == 'TGETS' and fieldOf(b, constant(c))
        or kind == 'TGETV' and texts[c] and fieldOf(b, texts[c])
      if path then note('read', path) end
      if kind == 'MOV' then path = paths[d] elseif kind == 'CALL' then path = paths[a] and paths[a] .. '()' end
      if kind == 'CALL' then
        for register = a, 255 do forget(register) end
      end
      forget(a)
      paths[a] = path or nil
      if kind == 'KSTR' then texts[a] = constant(d) end
      if kind == 'TDUP' then noteFields(constant(d)) end
      if kind == 'FNEW' then walk(constant(d)) end
    end
  end
end

walk(chunk)
return table.concat(found, '\n')
