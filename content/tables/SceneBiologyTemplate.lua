-- Who stands where in a scene: for each point the cell, how far round it, and the height; then who is there. In a dungeon
-- the points are the waves.
return {
  [101] = {
    szPoint = {
      { iPosIndex = 62785, r = 0, y = -3.51 }, { iPosIndex = 42085, r = 0, y = 0.02 },
      { iPosIndex = 41195, r = 0, y = 0.02 }, { iPosIndex = 41488, r = 0, y = 0.02 },
    },
    szPointMonster = {
      { { id = 118, count = 1 } }, { { id = 119, count = 1 } }, { { id = 127, count = 1 } }, { { id = 121, count = 1 } },
    },
  },
  -- in the rooms their keepers
  [203] = { szPoint = { { iPosIndex = 43752, r = 0, y = 0.14 } }, szPointMonster = { { { id = 109, count = 1 } } } },
  [207] = { szPoint = { { iPosIndex = 43752, r = 0, y = 0.14 } }, szPointMonster = { { { id = 106, count = 1 } } } },
  [401] = {
    szPoint = { { iPosIndex = 1534, r = 4, y = 0 }, { iPosIndex = 1544, r = 4, y = 0 }, { iPosIndex = 1554, r = 4, y = 0 } },
    szPointMonster = { { { id = 3001, count = 2 } }, { { id = 3001, count = 2 } }, { { id = 3002, count = 1 } } },
  },
  [501] = { szPoint = { { iPosIndex = 33774, r = 0, y = 0.02 } }, szPointMonster = { {} } },
  [502] = { szPoint = { { iPosIndex = 1540, r = 4, y = 0 } }, szPointMonster = { { { id = 3003, count = 1, iScale = 2 } } } },
  [503] = { szPoint = { { iPosIndex = 40886, r = 0, y = 0.1 } }, szPointMonster = { {} } },
  [402] = { szPoint = { { iPosIndex = 1534, r = 4, y = 0 } }, szPointMonster = { { { id = 3004, count = 4 } } } },
}
