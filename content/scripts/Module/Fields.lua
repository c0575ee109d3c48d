-- What is seen of the fields: what grows there, and what a harvest brings.
local Petals = require 'UI.Tip.Petals'

local houses, farm = 1, 11
local crops = { 'young', 'ripe' }       -- parts of the field's model
local sinceLook = 0

local Fields = {}

local function objects() return LuaHelper.GetObjectManager() end

function Fields.All() return objects():GetBuildDatasByType(houses, farm):ToTable() end

function Fields.StateOf(field)
  if field.storage > 0 or field.cansteal then return 'ripe' end
  return field.farmseedid == 0 and 'empty' or 'young'
end

-- Shows what grows on the model of a field. Other buildings have no such parts.
function Fields.Dress(model, field)
  local ground = model.Transform.ChildCount > 0 and model.Transform:Child(0)
  for _, crop in ipairs(ground and crops or {}) do
    local part = ground:Find(crop)
    if part then part.Object:SetActive(crop == Fields.StateOf(field)) end
  end
end

-- Models come late, and a field that is carried elsewhere may get a new one.
local function look(_, seconds)
  sinceLook = sinceLook + seconds
  if sinceLook < 0.5 then return end
  sinceLook = 0
  for _, field in ipairs(Fields.All()) do
    local thing = objects():GetBuildingGo(field.uid)
    if not IsNull(thing) then Fields.Dress(thing, field) end
  end
end

-- Over the field, before its record changes.
function Fields.ShowHarvest(field)
  Petals.ComeFrom(objects():GetBuildingGo(field.uid))
  local head = HeadBuildInfoMgr.Instance:GetHeadInfo(field.uid)
  if head then head:ShowAddNum('灵谷 +' .. field.storage) end
end

Events.Add('SchoolEntered', function()
  UpdateBeat:Remove(look)
  UpdateBeat:Add(look)
end)
Events.Add('SchoolLeft', function() UpdateBeat:Remove(look) end)

return Fields
