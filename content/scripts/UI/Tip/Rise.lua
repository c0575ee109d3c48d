-- A building that has just been finished or has risen shows itself for a moment, in its light.
local Turntable = require 'Common.Turntable'

local Rise = {}

local light, lightSize = 'UI_fx_zongmendengji_shengji', 160
local mostWidth, mostHeight = 190, 170
local grow, stay, swing = 0.5, 2.4, 27     -- seconds, and how it comes: a little too large at first
local view, moving

local function close()
  if moving then TweenUtils.Kill(moving) end
  if not IsNull(view) then view:Dispose() end
  view, moving = nil, nil
end

-- Models do not fade with their window: they grow, and shrink again.
local function swell(house, size)
  local function resize(share) house.Transform.LocalScale = Vector3(size * share, size * share, size * share) end
  moving = TweenUtils.TweenFloat(0.1, 1, grow, resize)
  TweenUtils.SetEase(moving, swing)
  TweenUtils.OnComplete(moving, function()
    moving = TweenUtils.TweenFloat(1, 0.01, grow / 2, resize)
    TweenUtils.SetDelay(moving, stay)
  end)
end

function Rise.Show(building, text)
  Panels.Open('Tip', 'Rise', function(panel)
    close()
    view = panel
    view.Order = 60
    local banner, row = view:Child('banner'), DataTableManager.GetData(building.tempId, 'BuildingTemplate')
    local place, halo = banner:Child('house'), banner:Child('light')
    banner:Child('txt').Text = text
    view:TransitionOf('show'):Play(1, function()
      if view == panel then close() end
    end)
    LuaHelper.GetObjectManager():LoadUIEffect(light, function(effect)
      if IsNull(halo) then return effect:DestroyLater() end
      Turntable.Put(halo, effect, lightSize)
    end)
    LuaHelper.GetObjectManager():LoadUIBuildModel(row.nBuildModelId, function(model)
      if IsNull(place) then return model:DestroyLater() end
      local size = Turntable.Fit(model, row.iRowCount, mostWidth, mostHeight)
      Turntable.Put(place, model, size)
      Turntable.Turn(place)
      swell(model, size)
    end, true)
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return Rise
