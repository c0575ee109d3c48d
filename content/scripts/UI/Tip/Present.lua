-- Shows a present under its card. Whoever closes the window without looking has it all the same.
local ScratchCard = require 'UI.Tip.ScratchCard'

local Present = {}

local view, uncover

local function close()
  if uncover then uncover() end
  if not IsNull(view) then view:Dispose() end
  view, uncover = nil, nil
end

-- things: a list of { icon, text }. wish: what stands there once the card is gone.
function Present.Show(from, things, wish)
  Panels.Open('Tip', 'Present', function(panel)
    close()
    view = panel
    view.Order = 20
    local window = view:Child('window')
    window:Child('txtFrom').Text = from
    window:Child('btnClose').OnClick:Add(close)
    window:Child('gains'):Show(#things, function(index, item)
      item:Child('icon').Address, item.Title = things[index + 1].icon, things[index + 1].text
    end)
    uncover = ScratchCard.Cover(window:Child('card'), function() window:Child('txtHint').Text = wish end)
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return Present
