-- Settings that the server may change, as texts.
-- What disciples do, by strength: activity, chance in hundredths of a percent, nothing, seconds until the next time.
local chances = '6,2700,0,0;1,1400,0,40;3,1300,0,20;4,1300,0,20;2,1200,0,20;8,700,0,150;5,800,0,60;12,600,0,60'

local rows = {
  [115] = { szValue = chances },    -- from 600 on
  [116] = { szValue = chances },    -- 300 to 590
  [117] = { szValue = chances },    -- 110 to 290
  [118] = { szValue = chances },    -- all others
  [119] = { szValue = '60' },       -- whoever meditates gets up at this strength
  [601] = { szValue = '' },         -- activities that are closed at first, and what opens them
}

-- What disciples say: row 201 names the texts from 20101 up to, but without, 20104. From 201 on they talk while they do
-- something, from 301 on they are glad or complain about how it ended.
local function talk(from, to)
  for id = from, to do rows[id] = { szValue = id .. '01,' .. id .. '04' } end
end
talk(201, 213)
talk(301, 315)
rows[310] = { szValue = '31001,31003' }    -- greeting at the gate, and the answer

return rows
