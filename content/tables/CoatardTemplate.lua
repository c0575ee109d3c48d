-- The disciples by id. iRace is the kind of art that they practise: 1 to 5.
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
}
