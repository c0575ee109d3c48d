-- The messages by name: the number, and the fields of the body in the form of Protocol/Records.
local function record(type) return { { 'data', type } } end
local function list(type) return { { 'list', type, list = true } } end

local Messages = {
  -- both ways
  Heartbeat = { 31, { { 'clientTime', 'uint64' }, { 'serverTime', 'uint64' } } },

  -- to the login server, and from it
  Version = { 910, { { 'protocol', 'uint32' }, { 'client', 'string' } } },
  Login = { 911, { { 'account', 'string' }, { 'digest', 'string' } } },
  LoginOk = { 901, {} }, -- its session is the host's matter
  LoginRefused = { 912, { { 'reason', 'int32' } } },
  ServerList = { 904, list 'REGION_INFO' },

  -- to the gate and the common server, and from them
  EnterGate = { 913, record 'GAME_SESSION' },
  EnterCommon = { 914, record 'GAME_SESSION' },
  Time = { 915, { { 'seconds', 'uint32' } } },
  CommonEntered = { 916, {} },
  MSG_DATA_UPDATE = { 920, {} }, -- merged by the host, see MainCharData
  OwnBrief = { 930, record 'FriendBrief' },
  LoginComplete = { 939, {} },
  News = { 938, { { 'text', 'string' } } },                                -- about the school itself

  -- the buildings of the school
  Buildings = { 940, list 'BUILDING_INSTANCE' },
  Building = { 941, record 'BUILDING_INSTANCE' },                          -- a new or changed one
  Construct = { 942, record 'BUILDING_MOVE_CREATEDECORATE_INFO' },
  MoveBuilding = { 943, record 'BUILDING_MOVE_BUILDINFO' },
  BuildingMoved = { 944, record 'BUILDING_INSTANCE' },
  Upgrade = { 945, { { 'uid', 'string' } } },
  RemoveDecoration = { 946, { { 'cell', 'int32' }, { 'id', 'uint32' } } },
  BuildingRemoved = { 947, { { 'uid', 'string' } } },
  Farm = { 948, { { 'uid', 'string' }, { 'seed', 'uint32' } } },           -- seed 0 harvests
  Arrange = { 988, {                                                       -- the whole school; decorations not named are put away
    { 'moved', 'BUILDING_MOVE_BUILDINFO', list = true }, { 'added', 'BUILDING_MOVE_CREATEDECORATE_INFO', list = true },
  } },
  Arranged = { 989, {} },                                                  -- all buildings have come before it

  -- disciples and their teams
  Teams = { 950, list 'BATTLEARRAY_INSTANCE' },
  Team = { 951, record 'BATTLEARRAY_INSTANCE' },                           -- one at home that has changed
  CreateTeam = { 952, record 'BATTLEARRAY_INSTANCE' },
  TeamCreated = { 953, { { 'id', 'uint32' }, { 'ok', 'bool' } } },
  DeleteTeam = { 954, { { 'id', 'uint32' } } },
  TeamDeleted = { 955, { { 'id', 'uint32' } } },
  Disciples = { 956, list 'COATARD_INSTANCE' },
  Disciple = { 957, record 'COATARD_INSTANCE' },                           -- a new or changed one
  Loot = { 990, { { 'uids', 'string', list = true } } },                   -- who has something to sell
  Begin = { 958, { { 'uid', 'string' }, { 'activity', 'int8' }, { 'scene', 'int32' } } },
  Strength = { 959, { { 'uid', 'string' }, { 'strength', 'int32' } } },
  Trade = { 960, { { 'uid', 'string' }, { 'activity', 'int8' }, { 'item', 'uint32' }, { 'price', 'int32' } } },
  Traded = { 961, { { 'uid', 'string' }, { 'activity', 'int8' }, { 'ok', 'bool' }, { 'item', 'uint32' }, { 'price', 'int32' } } },
  SettleTeam = { 962, { { 'id', 'uint32' }, { 'scene', 'int32' } } },      -- it is back from there
  TeamSettled = { 963, {
    { 'id', 'uint32' }, { 'scene', 'int32' }, { 'level', 'int32' }, { 'ok', 'bool' }, { 'items', 'GetItemMiniStruct', list = true },
  } },
  Dismiss = { 964, { { 'uid', 'string' } } },                              -- both ways: asked for, and done

  -- a team in a dungeon
  BeginRun = { 931, { { 'team', 'uint32' }, { 'scene', 'int32' } } },
  RunBegun = { 932, { { 'team', 'uint32' }, { 'scene', 'int32' } } },
  EndRun = { 933, { { 'team', 'uint32' }, { 'won', 'bool' } } },
  RunEnded = { 934, { { 'team', 'uint32' }, { 'won', 'bool' }, { 'silver', 'uint32' }, { 'items', 'GetItemMiniStruct', list = true } } },

  -- a banquet in the player's school
  Guest = { 965, { { 'character', 'uint32' }, { 'model', 'uint32' } } },
  GiveBanquet = { 966, { { 'starts', 'bool' } } },
  Banquet = { 967, { { 'running', 'bool' }, { 'ends', 'uint32' }, { 'guests', 'uint32', list = true } } },

  -- the boss whom all schools fight
  Boss = { 976, { { 'run', 'int32' }, { 'life', 'int64' }, { 'most', 'int64' } } },
  JoinBoss = { 977, { { 'run', 'int32' } } },
  BossHurt = { 978, { { 'run', 'int32' }, { 'hurt', 'int64' }, { 'life', 'int64' }, { 'most', 'int64' } } },
  BossGone = { 979, { { 'run', 'int32' } } },

  -- other schools, and fights that the server decides
  Schools = { 935, list 'FriendBrief' },                                  -- both ways: asked for with an empty list
  Challenge = { 970, { { 'character', 'uint32' } } },
  Duel = { 971, {
    { 'won', 'bool' }, { 'award', 'bool' }, { 'school', 'FriendBrief' }, { 'fighters', 'COATARD_BRIEF_SERVER', list = true },
    { 'rounds', 'SCHOOLBATTLE_REPORT', list = true },
  } },
  Watch = { 972, { { 'character', 'uint32' } } },
  Watched = { 973, {
    { 'red', 'uint32' }, { 'blue', 'uint32' }, { 'won', 'bool' }, { 'award', 'bool' }, { 'school', 'FriendBrief' },
    { 'report', 'GUILDWAR_CHAR_FIGHT_REPORT' },
  } },
  Foresee = { 974, { { 'scene', 'int32' } } },
  Foreseen = { 975, { { 'scene', 'int32' }, { 'rounds', 'SCHOOLBATTLE_REPORT', list = true } } },

  -- results of fights between schools
  RankFight = { 968, { { 'rank', 'int32' }, { 'won', 'bool' } } },
  SchoolFight = { 969, { { 'kind', 'int32' }, { 'enemy', 'uint32' } } },

  -- bought with money
  Order = { 984, { { 'product', 'int32' } } },
  OrderPlaced = { 985, {
    { 'order', 'string' }, { 'product', 'int32' }, { 'name', 'string' }, { 'amount', 'int32' }, { 'time', 'string' }, { 'sign', 'string' },
  } },
  Buy = { 986, {
    { 'transaction', 'string' }, { 'order', 'string' }, { 'user', 'string' }, { 'product', 'int32' }, { 'kind', 'string' },
  } },
  Bought = { 987, { { 'product', 'int32' }, { 'ok', 'bool' } } },

  -- schools of others
  Visit = { 980, { { 'character', 'uint32' } } },
  Visited = { 981, {
    { 'm_charBrief', 'FriendBrief' }, { 'serverTime', 'int32' }, { 'partyNeedJoinCnt', 'int32' }, { 'm_bHasBox', 'bool' },
    { 'm_charBuildingBrief', 'BUILDING_BRIEF_CLIENT', list = true }, { 'm_charCoatardBrief', 'COATARD_VISITBRIEF_CLIENT', list = true },
  } },
  Take = { 936, { { 'character', 'uint32' }, { 'isField', 'bool' } } },    -- from a box or a field; nobody's school is 0
  Taken = { 937, { { 'isField', 'bool' }, { 'silver', 'int32' } } },

  -- wasteland
  OpenArea = { 982, { { 'area', 'int32' } } },
  AreaOpened = { 983, { { 'area', 'int32' }, { 'cell', 'int32' }, { 'next', 'int32' } } },

  Refused = { 949, { { 'message', 'int32' }, { 'text', 'string' } } },      -- and the request itself
}

for name, message in pairs(Messages) do
  Messages[name] = { name = name, id = message[1], body = message[2] }
end

return Messages
