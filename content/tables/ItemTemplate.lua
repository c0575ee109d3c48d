-- Things that are carried, planted and sold. iReuseC of a seed: the seconds until it is ripe.
return {
  [2001] = { szName = '灵谷种', szIconPath = 'icon_2001', iReuseC = 60 },
  [3001] = { szName = '玄星石', szIconPath = 'icon_3001', iPrice = 150 },
  [3002] = { szName = '铁剑', szIconPath = 'icon_3002', iPrice = 120 },
}
