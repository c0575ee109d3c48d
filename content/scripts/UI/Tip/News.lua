-- What the server has to say about the school itself, such as that it could not be kept. The player reads it at home.
local texts = {}

local function show()
  if #texts == 0 or not Outing.IsHome() then return end
  local text = table.concat(texts, '\n\n')
  texts = {}
  Panels.Open('Tip', 'News', function(view)
    view.Order = 80
    view:Child('window'):Child('txtText').Text = text
    view:Child('window'):Child('btnClose').OnClick:Add(function() view:Dispose() end)
  end)
end

Network.On('News', function(body)
  texts[#texts + 1] = body.text
  show()
end)
Events.Add('SchoolSeen', show)
