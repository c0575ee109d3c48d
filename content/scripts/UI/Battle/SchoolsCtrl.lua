-- The other schools, one of which is marked: to visit it, to fight with it, or to watch it fight with another.
local Tip = require 'UI.Tip.Tip'

local SchoolsCtrl = {}

local nobody = { name = '荒山小院', about = '没有主人，田里的灵谷谁都可以收' }
local view
local schools, chosen = {}, 1

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function refresh()
  if IsNull(view) then return end
  local window = view:Child('window')
  window:Child('schools'):Show(#schools, function(index, item)
    local school = schools[index + 1]
    item.Title = school.name
    item:Child('txtLevel').Text = school.about or school.level .. '级 · 弟子 ' .. school.coatard_count .. ' 人'
    item:Child('txtStrength').Text = school == nobody and '' or '战力 ' .. tostring(school.charfightval)
    item:ControllerOf('chosen').SelectedIndex = index + 1 == chosen and 1 or 0
  end)
  window:Child('btnGo').Greyed, window:Child('btnWatch').Greyed = schools[chosen] == nobody, schools[chosen] == nobody
end

function SchoolsCtrl.Show(list)
  schools = list
  schools[#schools + 1] = nobody
  refresh()
end

local function act(call)
  return function()
    local school = schools[chosen]
    if not school then return end
    if school == nobody then return Tip.Show('那里没有人，只能去看看') end
    close()
    call(school.char_oid)
  end
end

local function visit()
  if schools[chosen] ~= nobody then return act(Visits.Go)() end
  close()
  Visits.GoToNobody()
end

function SchoolsCtrl.Open()
  Outing.Open('Battle', 'Schools', function(panel)
    close()
    view, schools, chosen = panel, {}, 1
    view.Order = 10
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnVisit').OnClick:Add(visit)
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
