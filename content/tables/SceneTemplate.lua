-- The scenes by id. nSceneType 0 is a scene without a fight.
return {
  [100] = { szResourceName = 'm100', nSceneType = 0, szMusic = { 'music_login' } },
}
