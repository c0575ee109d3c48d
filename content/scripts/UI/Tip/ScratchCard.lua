-- A card over something that the player finds out by scratching. Beside it, everything goes on as if it were not there.
local ScratchCard = {}

local brush, enough = 34, 60       -- the share of the card that must be gone, in hundredths
local speed, toAndFro = 150, 3     -- of the petal that shows how to do it

-- card: made from Tip/Card. opened is called when enough of it is gone. Returns what takes the card away.
function ScratchCard.Cover(card, opened)
  local picture, petal, mask, flight = card:Child('picture'), card:Child('petal'), CEraseMask(), CBezierCuverAni()
  card.Visible = true
  flight.speed = speed
  flight:SetUIValue(petal, Vector3(36, 40, 0), Vector3(142, -6, 0), Vector3(248, 40, 0))
  flight:SetAnimType(toAndFro)
  flight:Start()
  mask.brushSize = brush
  mask.startEvent = function()
    flight:Destroy()
    petal.Visible, card:Child('txt').Visible = false, false
  end
  mask.endEvent = function()
    card.Touchable = false
    if opened then opened() end
  end
  mask:InitInfo(picture, enough, true)
  return function()
    flight:Destroy()
    mask:Destroy()
  end
end

return ScratchCard
