-- Ready-made arrangements of the school, by their numbers. The hall comes last.
local house, decoration = 1, 2
local lantern, herbs, forge, workshop, library, field, mine, hall = 50001, 10201, 10301, 10601, 10701, 11101, 11201, 10101

local function place(category, kind, id, cell, rotation, uid)
  return { buildCategory = category, buildTypeId = kind, tempId = id, gridIndex = cell, rotationAngle = rotation, buildUid = uid or '' }
end

local templates = {
  {
    name = '临湖而居',
    place(decoration, 30, lantern, 44194, 0, 'layout_1'), place(decoration, 30, lantern, 44198, 0, 'layout_2'),
    place(house, 3, forge, 39376, 90), place(house, 1, hall, 38488, 0),
  },
  {
    name = '左右对称',
    place(decoration, 30, lantern, 42681, 0, 'layout_1'), place(decoration, 30, lantern, 42695, 0, 'layout_2'),
    place(decoration, 30, lantern, 43581, 0, 'layout_3'), place(decoration, 30, lantern, 43595, 0, 'layout_4'),
    place(decoration, 30, lantern, 44481, 0, 'layout_5'), place(decoration, 30, lantern, 44495, 0, 'layout_6'),
    place(house, 2, herbs, 40907, 0), place(house, 6, workshop, 40869, 0), place(house, 12, mine, 43568, 0),
    place(house, 11, field, 43876, 0), place(house, 11, field, 43900, 0),
    place(house, 7, library, 39999, 0), place(house, 3, forge, 39977, 0), place(house, 1, hall, 39388, 0),
  },
}

function SchoolLayoutTemplateCtrl.GetLayoutTemplateByType(number) return templates[number] end

return templates
