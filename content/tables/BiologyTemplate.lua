-- Everybody who is no disciple, by id. iType 3 stands in the school, 10 wanders about, 1 and 2 fight, 2 as a master.
-- Talk: the texts from iDialogStart up to, but without, iDialogEnd; every iIntervalTime seconds.
local function person(name, title, model, from, to, more)
  local row = {
    szName = name, szTitle = title, iModel = model, iType = 3, iScale = 1, iRotation = 0, iLevel = 1, iHP = 100,
    iDialogStart = from, iDialogEnd = to, iIntervalTime = 15, szHeadGui = '', szRealm = '',
  }
  for key, value in pairs(more or {}) do row[key] = value end
  return row
end

local function monster(name, title, model, kind, life)
  return person(name, title, model, 0, 0, { iType = kind, iLevel = 20, iHP = life })
end

return {
  -- in front of the buildings
  [102] = person('明澜', '大殿执事', 4006, 12119, 12121),
  [106] = person('文渊', '藏经先生', 4001, 12103, 12105),
  [109] = person('铁心', '炼器师傅', 4002, 12105, 12107),
  [111] = person('青禾', '药师', 4002, 12101, 12103),
  [114] = person('钱通', '百机掌柜', 4002, 12109, 12111),
  -- about the school
  [118] = person('守山人', '山门', 4003, 12111, 12113, { iDialogId = 11801 }),
  [119] = person('玄清', '总管', 4005, 12113, 12115, { szRealm = 'CommonPack/icon_notice' }),
  [120] = person('小石', '杂役', 4004, 12115, 12117),
  [121] = person('云游道人', '访客', 4003, 12117, 12119, { iType = 10 }),
  [122] = person('知客', '', 4001, 12117, 12119),
  [127] = person('采药人', '访客', 4002, 12107, 12109),

  -- in the dungeons
  [3001] = monster('狐妖', '', 3001, 1, 300),
  [3002] = monster('牛魔', '', 3002, 2, 800),
  [3003] = monster('魔君', '各派共敌', 3003, 4, 100000),
  [3004] = monster('千年狐妖', '', 3001, 1, 100000),
}
