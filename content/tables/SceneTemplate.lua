-- The scenes by id. nSceneType: 0 and 1 are scenes without a fight, 1 is the school, 6 an adventure.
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

return {
  [100] = { szResourceName = 'm100', nSceneType = 0, szMusic = { 'music_login' } },
  [101] = school,
  -- Nobody sees it: teams stay away for iTime seconds the first time, for iUndergoTime from then on.
  [301] = like(school, { szResourceName = '', nSceneType = 6, iTime = 60, iUndergoTime = 120 }),
}
