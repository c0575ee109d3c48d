-- The shop. On a desktop nobody can take money, so each purchase is refused.
local bag = 1001

Showcase.Add('商铺', '买一袋灵石', function() Shop.Order(bag) end)
