-- The shop. On a desktop nobody can take money, so each purchase is refused.
local bag = 1001

Showcase.Add('商铺', '一袋灵石 600 块，售价 6 元', function() Shop.Order(bag) end)
