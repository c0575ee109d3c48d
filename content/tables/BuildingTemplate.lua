-- What can be built, by id. The next level of a building is the next id: 10300 is a building site (level 0), 10301 the finished
-- house, 10302 its first extension. Where the next id is missing, the building is at its highest level.
-- Category 1 is a house with a function, 2 a decoration.
local function building(name, category, kind, level, model, rows, columns, cell, seconds)
  return {
    szBuildName = name, nBuildCateGory = category, nBuildTypeId = kind, iBuildLevel = level, nBuildModelId = model,
    iRowCount = rows, nColumCount = columns, nGridIndex = cell, nRotationAngle = 0, nUpgradeTime = seconds,
    szCameraOffset = { x = 0, y = 30, z = 77 }, nBuildDescId = category == 1 and 10100 + kind or 10100, iTakeNeedCnt = 0, fReuseA = 0,
  }
end

return {
  [10101] = building('凌云殿', 1, 1, 1, 1101, 5, 5, 40288, 30),
  [10102] = building('凌云殿', 1, 1, 2, 1102, 5, 5, 40288, 30),
  [10200] = building('百草庐', 1, 2, 0, 1201, 3, 3, 40609, 60),
  [10201] = building('百草庐', 1, 2, 1, 1201, 3, 3, 40609, 60),
  [10300] = building('炼器坊', 1, 3, 0, 1301, 3, 3, 40576, 30),
  [10301] = building('炼器坊', 1, 3, 1, 1301, 3, 3, 40576, 30),
  [10302] = building('炼器坊', 1, 3, 2, 1302, 3, 3, 40576, 30),
  [10600] = building('百机堂', 1, 6, 0, 1601, 3, 3, 40567, 30),
  [10601] = building('百机堂', 1, 6, 1, 1601, 3, 3, 40567, 30),
  [10700] = building('藏经阁', 1, 7, 0, 1701, 3, 3, 40600, 30),
  [10701] = building('藏经阁', 1, 7, 1, 1701, 3, 3, 40600, 30),
  [11100] = building('灵田', 1, 11, 0, 1811, 2, 2, 44194, 10),
  [11101] = building('灵田', 1, 11, 1, 1811, 2, 2, 44194, 10),
  [11200] = building('灵石矿', 1, 12, 0, 1812, 3, 3, 43568, 30),
  [11201] = building('灵石矿', 1, 12, 1, 1812, 3, 3, 43568, 30),
  [11500] = building('福神', 1, 15, 0, 1815, 3, 3, 44194, 10),
  [11501] = building('福神', 1, 15, 1, 1815, 3, 3, 44194, 10),
  [50000] = building('石灯', 2, 30, 0, 1901, 1, 1, 44194, 5),
  [50001] = building('石灯', 2, 30, 1, 1901, 1, 1, 44194, 5),
  [50058] = building('围墙', 2, 30, 0, 1958, 1, 1, 44194, 3),
  [50059] = building('围墙', 2, 30, 1, 1958, 1, 1, 44194, 3),
}
