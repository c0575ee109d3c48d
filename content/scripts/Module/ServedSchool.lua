-- The buildings as the server has them. What the player does is shown at once; when the server refuses it, or never hears of
-- it, this puts the school right again.
local ServedSchool = {}

local records = {}

local function rowOf(building) return DataTableManager.GetData(building.m_build_id, 'BuildingTemplate') end

local function objects() return LuaHelper.GetObjectManager() end

function ServedSchool.Keep(building) records[building.m_build_uuid] = building end

function ServedSchool.Forget(uid) records[uid] = nil end

function ServedSchool.Clear() records = {} end

-- A building goes where the server has it. One that is there, as far as saved places go, may be on its way elsewhere. Tells
-- whether anything was wrong.
function ServedSchool.PutRight(building)
  local known = objects():GetBuildDataByUid(building.m_build_uuid)
  if known and known.cusGridIndex == building.m_build_pos and known.cusRotationAngle == building.m_build_rotation then return false end
  Util.InitOnlineBuildDetail(building, rowOf(building), known ~= nil)
  return true
end

local undo = {}

-- The host gives the waiting house to the first building of its kind that comes, which then goes again.
function undo.Construct(wish)
  local refused = { m_build_uuid = 'refused', m_build_id = wish.data.m_create_buildid }
  Util.UpdateBuildDetail(refused, rowOf(refused))
  objects():RemoveBuildingGoByUid(refused.m_build_uuid)
end

function undo.MoveBuilding(wish)
  for uid, building in pairs(records) do
    if building.m_build_id == wish.data.m_move_buildid and objects():GetBuildDataByUid(uid) then ServedSchool.PutRight(building) end
  end
end

function undo.RemoveDecoration(wish)
  for _, building in pairs(records) do
    if building.m_build_id == wish.id and building.m_build_pos == wish.cell then ServedSchool.PutRight(building) end
  end
end

-- Takes back what the player sees of a request that was refused.
function ServedSchool.Undo(name, wish)
  if undo[name] then undo[name](wish) end
end

return ServedSchool
