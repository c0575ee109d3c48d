-- The scenes by id. nSceneType: 0 the login, 1 the school, 2 a room, 5 the boss of all schools, 6 an adventure, 11 a dungeon, 10 and
-- 100 fights between schools, before the gate and where they meet.
-- The view: where the camera stands and how far it can be moved and brought nearer.
local function like(row, changes)
  local new = {}
  for key, value in pairs(row) do new[key] = value end
  for key, value in pairs(changes) do new[key] = value end
  return new
end

local school = {
  szResourceName = 'm101', nSceneType = 1, szMusic = { 'music_school', 'music_school2' }, iMonsterSceneId = 101,
  szBornPosition = { iGridIndex = 41788, y = 0.02 }, iTime = 0, iUndergoTime = 0,
  szPosition = { x = 0, y = 60, z = 77 }, szRotation = { x = 38, y = 180, z = 0 }, iDefaultFov = 34,
  iUpEdgeLimit = 40, iDownEdgeLimit = 205, iLeftEdgeLimit = 45, iRightEdgeLimit = 65,
  iSensitivity = 0.12, iSmoothSpeed = 8, iMinZoomAmount = 5, iDefaultZoom = 25, iMaxZoomAmount = 55,
  iZoomSensitivity = 2, iZoomSpeed = 5,
}

local dungeon = like(school, {
  szResourceName = 'm401', nSceneType = 11, szMusic = { 'music_battle' }, iMonsterSceneId = 401,
  szBornPosition = { iGridIndex = 1526, y = 0 }, iTime = 600, iUndergoTime = 600,
  szPosition = { x = -20, y = 16, z = 27 }, szRotation = { x = 30, y = 180, z = 0 },
  iMinZoomAmount = 1, iDefaultZoom = 8, iMaxZoomAmount = 18,
  iUpEdgeLimit = -30, iDownEdgeLimit = 60, iLeftEdgeLimit = 60, iRightEdgeLimit = 45,
  szName = '狐妖旧苑', szHint = '两拨狐妖，尽头守着一头牛魔', iSilver = 300,
})

-- inside a building; the view shows the whole room
local room = like(school, {
  nSceneType = 2, szPosition = { x = 328, y = 45, z = 52 }, szRotation = { x = 50, y = 180, z = 0 },
  iUpEdgeLimit = 46, iDownEdgeLimit = 58, iLeftEdgeLimit = 336, iRightEdgeLimit = -320,
  iMinZoomAmount = 5, iDefaultZoom = 19, iMaxZoomAmount = 34,
})

return {
  [100] = { szResourceName = 'm100', nSceneType = 0, szMusic = { 'music_login' } },
  [101] = school,
  [203] = like(room, { szResourceName = 'm203', iMonsterSceneId = 203 }),
  [207] = like(room, { szResourceName = 'm207', iMonsterSceneId = 207 }),
  -- Nobody sees it: teams stay away for iTime seconds the first time, for iUndergoTime from then on.
  [301] = like(school, { szResourceName = '', nSceneType = 6, iTime = 60, iUndergoTime = 120 }),
  [401] = dungeon,
  -- behind the hills, where schools meet and measure each other
  [5001] = like(school, {
    nSceneType = 100, iMonsterSceneId = 501, szBornPosition = { iGridIndex = 33768, y = 0.02 }, szMusic = { 'music_battle' },
    szName = '斗仙台', szHint = '各派会武之地', iSilver = 0,
  }),
  -- where all schools fight their common enemy
  [5002] = like(dungeon, {
    nSceneType = 5, iMonsterSceneId = 502, szName = '镇魔台', szPosition = { x = 28, y = 16, z = 10 }, szRotation = { x = 27, y = 249, z = 0 },
  }),
  -- before the gate of the school, where other schools fight with it
  [5003] = like(school, {
    nSceneType = 10, iMonsterSceneId = 503, szBornPosition = { iGridIndex = 46888, y = 0.1 }, szMusic = { 'music_battle' },
    szName = '殿前', szHint = '各派切磋之地', iSilver = 0,
  }),
  [402] = like(dungeon, { iMonsterSceneId = 402, szName = '千年妖洞', szHint = '四只千年狐妖，至今无人能敌', iSilver = 3000 }),
}
