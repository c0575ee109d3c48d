-- The disciples by id: the player's, those of other schools, and the builders. iRace is the kind of art that they practise: 1 to 5.
local function disciple(id, name, model, race) return { nCoatardId = id, szName = name, nModelId = model, iRace = race } end

return {
  [1001] = disciple(1001, '林小满', 2001, 1),
  [1002] = disciple(1002, '苏禾', 2002, 2),
  [1003] = disciple(1003, '陆听松', 2001, 3),
  [1004] = disciple(1004, '江暮雨', 2002, 4),
  [1005] = disciple(1005, '方知远', 2001, 5),
  [1006] = disciple(1006, '叶青竹', 2002, 1),
  [1007] = disciple(1007, '秦石', 2001, 2),
  [1008] = disciple(1008, '白露', 2002, 3),
  [1011] = disciple(1011, '沈云舟', 2003, 2),
  [1012] = disciple(1012, '顾晚晴', 2004, 5),
  [1013] = disciple(1013, '程远山', 2003, 3),
  [1014] = disciple(1014, '洛千寻', 2004, 3),
  [1015] = disciple(1015, '燕孤鸿', 2003, 5),
  [1016] = disciple(1016, '谢天枢', 2003, 3),
  [1017] = disciple(1017, '韩霜', 2004, 2),
  [1018] = disciple(1018, '萧玉衡', 2003, 2),
  [1021] = disciple(1021, '鲁大锤', 2005, 1),
  [1022] = disciple(1022, '木匠阿福', 2005, 1),
}
