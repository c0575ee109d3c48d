-- Schools of others: what stands there, where the present is, and whether something may be taken.
BuildingTemplate = {
  [1] = { nBuildCateGory = 1, nBuildTypeId = 1 }, [2] = { nBuildCateGory = 1, nBuildTypeId = 15 },
  [3] = { nBuildCateGory = 1, nBuildTypeId = 11 }, [4] = { nBuildCateGory = 2, nBuildTypeId = 30 },
}
DataTableManager = { GetData = function(id, name) return name == "BuildingTemplate" and BuildingTemplate[id] or nil end }
SchoolLayoutTemplateCtrl = { GetLayoutTemplateByType = function(kind)
  if kind ~= 1 then return end
  return { { buildCategory = 2, tempId = 4, gridIndex = 5 }, { buildCategory = 1, tempId = 2, gridIndex = 6 }, { buildCategory = 1, tempId = 1, gridIndex = 7 } }
end }
local store = BuildDataMgr.Instance
local function brief(id, cell, canSteal)
  return { m_build_clientbrief_id = id, m_build_clientbrief_pos = cell, m_build_clientbrief_rotation = 90, m_build_clinetbrief_cansteal = canSteal }
end
local function visit(layout, rank, ...)
  return Util.StartGotoPayavisit {
    m_charBrief = { char_oid = 9, fb_building_layout = layout, vip_type = rank }, serverTime = 0, m_bHasBox = true,
    m_charBuildingBrief = { ... }, m_charCoatardBrief = {},
  }
end
local function take(next, count)
  local found = {}
  for i = 1, count do
    local build = next(store)
    found[i] = build.tempId .. ":" .. build.gridIndex .. ":" .. build:GetStateValue() .. ":" .. build.modelId
  end
  is(next(store), nil)
  return table.concat(found, " ")
end

is(Util.StartGotoPayavisit(nil), false)
-- A player with a rank has a place for the present; the better his rank, the better it is.
Util.InitGameConstDefine { true, true, false, false, true, true, false, false, 2, 4, true }
is(visit(0, 4, brief(1, 10), brief(2, 20), brief(3, 30, true), brief(4, 40)), true)
is(take(store.DequeueOtherData, 4), "1:10:0:0 2:20:15:15001 3:30:4:0 4:40:4:0")
-- By a template only those houses stand that the school has; the last one has the present at the latest.
Util.InitGameConstDefine { true, true, false, false, true, true, false, false, 2, 4, false }
is(visit(1, 0, brief(1, 10)), false)
is(take(store.DequeueOtherTemplateData, 2), "4:5:4:0 1:7:15:0")
-- Without the template it is as the owner has arranged it.
is(visit(2, 0, brief(3, 30, false)), false)
is(take(store.DequeueOtherData, 1), "3:30:4:0")
Util.PayavisitRobotSchool(nil, nil, 1)
Util.PayavisitRobotSchool({ szBuildTab = { { tempId = 3, gridIndex = -10000 } } }, {}, 1)
Util.BackMainScene(101)
is(LuaHelper.GetSceneManager().isInOtherSchoolScene, false)
