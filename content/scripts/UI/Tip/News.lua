-- What the server has to say about the school itself, such as that it could not be kept. It is read at home.
local texts, isHome = {}, false

local function show()
  if not isHome or #texts == 0 then return end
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

Events.Add('SchoolEntered', function()
  isHome = true
  show()
end)
Events.Add('SchoolHidden', function() isHome = false end)
Events.Add('SchoolLeft', function() isHome = false end)
