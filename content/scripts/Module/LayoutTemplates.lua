-- Ready-made arrangements of the school, by their numbers. The hall comes last.
local house, decoration = 1, 2
local lantern, forge, hall = 50001, 10301, 10101

local function place(category, kind, id, cell, rotation, uid)
  return { buildCategory = category, buildTypeId = kind, tempId = id, gridIndex = cell, rotationAngle = rotation, buildUid = uid or '' }
end

local templates = {
  {
    place(decoration, 30, lantern, 44194, 0, 'layout_1'), place(decoration, 30, lantern, 44198, 0, 'layout_2'),
    place(house, 3, forge, 39376, 90), place(house, 1, hall, 38488, 0),
  },
}

function SchoolLayoutTemplateCtrl.GetLayoutTemplateByType(number) return templates[number] end

return templates
