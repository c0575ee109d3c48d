-- Something that is handed over: its picture flies from one to the other.
local Gift = {}

local seconds, rise = 0.9, 90

function Gift.Fly(item, from, to)
  local view = LuaHelper.GetPanelManager():CreateObj('Tip', 'Gift', false)
  if not view then return end
  view.Order = -1           -- it belongs to the scene: windows cover it
  local thing, passed = view:Child('thing'), 0
  thing:Child('icon').Address = 'ItemIcon/' .. DataTableManager.GetData(item, 'ItemTemplate').szIconPath
  local function move(step)
    if IsNull(view) then return UpdateBeat:Remove(move) end
    passed = passed + step
    local part = math.min(passed / seconds, 1)
    local way = part * part * (3 - 2 * part)
    thing.X = from.x + (to.x - from.x) * way - thing.Width / 2
    thing.Y = from.y + (to.y - from.y) * way - rise * 4 * part * (1 - part) - thing.Height / 2
    if part == 1 then
      UpdateBeat:Remove(move)
      view:Dispose()
    end
  end
  move(0)
  UpdateBeat:Add(move)
end

return Gift
