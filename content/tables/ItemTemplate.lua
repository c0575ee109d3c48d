-- Things that are carried, planted and sold. iReuseC of a seed: the seconds until it is ripe.
return {
  [2001] = { szName = '灵谷种', szIconPath = 'icon_2001', iReuseC = 60 },
}
