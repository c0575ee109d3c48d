-- What can be bought with money: one bag of silver. Where nobody can take money, the purchase is refused.
local Turntable = require 'Common.Turntable'

local ShopPanel = {}

local bag = 1001
local rise, seconds, gently = 10, 1.4, 4      -- how the bag floats
local view, floating

local function close()
  if floating then TweenUtils.Kill(floating) end
  if not IsNull(view) then view:Dispose() end
  view, floating = nil, nil
end

local function float(thing)
  local y = thing.Y
  floating = TweenUtils.TweenFloat(y, y - rise, seconds, function(now) thing.Y = now end)
  TweenUtils.SetEase(floating, gently)
  TweenUtils.SetLoops(floating, -1, true)
end

-- Asks the window for it: whoever holds the lamp itself until then would hold it for ever when the window closes before.
local function calm()
  local place = not IsNull(view) and view:Child('window'):Child('lamp')
  if place and place.Wrapper then Util.SetSkeletonAnimationName(place.Wrapper.Target, 'idle', 0, nil) end
end

-- It swings as the door opens, and hangs quietly from then on.
local function hang(place)
  LuaHelper.GetObjectManager():LoadSkeletonAnimation('sk_lamp', function(lamp)
    if IsNull(place) then return lamp:DestroyLater() end
    Turntable.Hang(place, lamp, 1)
    Util.SetSkeletonAnimationName(lamp, 'play', 1, calm)
  end, true, true)
end

function ShopPanel.Open()
  Outing.Open('MainPanel', 'Shop', function(panel)
    close()
    view = panel
    view.Order = 10
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnBuy').OnClick:Add(function()
      close()
      Shop.Order(bag)
    end)
    float(window:Child('bag'))
    hang(window:Child('lamp'))
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return ShopPanel
