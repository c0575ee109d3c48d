-- Wasteland, in the order in which it can be cleared: the cell of its middle, how many cells it covers, and its signs.
return {
  [1] = {
    iAreaType = 1, nAreaId = 1, iPosIndex = 42962, iRow = 4, iColumn = 4, szAreaOpenIndex = 'area_rocks',
    szCanOpenTip = '清理荒地', szTip = '荒地', iSilver = 300,
  },
  [2] = {
    iAreaType = 1, nAreaId = 2, iPosIndex = 46018, iRow = 4, iColumn = 4, szAreaOpenIndex = 'area_rocks',
    szCanOpenTip = '清理荒地', szTip = '荒地', iSilver = 800,
  },
}
