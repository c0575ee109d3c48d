-- People who are in the school without belonging to it.
Guests = {}

local mine, doorman = 12, 120
local porters, called = { '小石', '阿木', '大牛', '阿福', '小顺', '长贵' }, 0
local buyers = { { buyId = 3001, buyCnt = 2, tempId = 1007, name = '云游客', mountId = 5001 } }
local most, pause = 2, 180      -- visitors at a time, and seconds from one to the next
local ghost = { aiType = 6, tempId = 1008, name = '游魂', uid = 'ghost1', mountModelId = 0, isLoopAI = true }

-- Stands below the gate, with a sign over his head.
local gatekeeper = {
  uuid = 'spec1', objName = 'gatekeeper', modelId = 4003, animParamName = 'iIdle', animParam = 1,
  x = -10, y = -2.97, z = 120, rot_x = 0, rot_y = 30, rot_z = 0, scale = 1,
  packName_3d = 'Title3d', comName_3d = 'Main', ui3d_pos_x = 0, ui3d_pos_y = 2.6, ui3d_pos_z = 0,
  ui3d_rot_x = 0, ui3d_rot_y = 150, ui3d_rot_z = 0, ui3d_scale = 0.01, name = '知客', tempId = 122, titleUrl = '', showCtrlIndex = 1,
}

-- The host asks for one too, when one of the two buildings has been finished between which he walks.
function Game.StartSpawnDoorman()
  Util.SpawnDoormanGatherMat(mine, doorman, porters[called % #porters + 1])     -- up to three carry at a time
  called = called + 1
end

function Guests.Place() Util.LoadSpecNpc { gatekeeper } end

local invited      -- the latest time

local function letVisitorsIn()
  local mine = invited
  while invited == mine do
    Util.SpawnOutDiscipleBuyXXS(buyers, most)
    Wait(pause)
  end
end

function Guests.Invite()
  invited = {}
  Game.StartSpawnDoorman()
  Util.SpawnGhostPlayer(ghost)
  StartRoutine(letVisitorsIn)
end

-- The gatekeeper gives way to whatever the player leaves his school for.
Events.Add('SchoolSeen', function(isSeen)
  if isSeen then Guests.Place() end
end)
Events.Add('SchoolLeft', function() invited = nil end)
