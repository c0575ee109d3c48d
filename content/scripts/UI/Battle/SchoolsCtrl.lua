-- The other schools, one of which is marked: to fight with it, or to watch it fight with another.
local SchoolsCtrl = {}

local view
local schools, chosen = {}, 1

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function refresh()
  if IsNull(view) then return end
  view:Child('window'):Child('schools'):Show(#schools, function(index, item)
    local school = schools[index + 1]
    item.Title = school.name
    item:Child('txtLevel').Text = school.level .. '级 · 弟子 ' .. school.coatard_count .. ' 人'
    item:Child('txtStrength').Text = '战力 ' .. tostring(school.charfightval)
    item:ControllerOf('chosen').SelectedIndex = index + 1 == chosen and 1 or 0
  end)
end

function SchoolsCtrl.Show(list)
  schools = list
  refresh()
end

local function act(call)
  return function()
    local school = schools[chosen]
    if not school then return end
    close()
    call(school.char_oid)
  end
end

function SchoolsCtrl.Open()
  Panels.Open('Battle', 'Schools', function(panel)
    close()
    view, schools = panel, {}
    view.Order = 10
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnGo').OnClick:Add(act(Duels.Challenge))
    window:Child('btnWatch').OnClick:Add(act(Duels.Watch))
    window:Child('schools').OnItemClick:Add(function(event)
      chosen = window:Child('schools'):IndexOf(event.Data) + 1
      refresh()
    end)
    Network.Send('Schools', { list = {} })
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return SchoolsCtrl
