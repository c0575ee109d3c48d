-- Who goes into which dungeon. The five strongest who are free are marked at first.
local Tip = require 'UI.Tip.Tip'

local ChooseCtrl = {}

local dungeon, most = 11, 5
local view
local people, places, chosen = {}, {}, {}
local place = 1

local function close()
  UpdateBeat:Remove(ChooseCtrl.Tick)
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function chosenList()
  local uids = {}
  for _, person in ipairs(people) do
    if chosen[person.uid] then uids[#uids + 1] = person.uid end
  end
  return uids
end

local function fillPerson(index, item)
  local person = people[index + 1]
  local isHome = Disciples.IsFree(person.uid)
  item.Title = person.name
  item:Child('txtLevel').Text = person.level .. '级'
  item:Child('txtDoing').Text = isHome and '战力 ' .. person.fightValue or '正在' .. PlayerAIManager.NameOf(Util.GetPlayerCurAIType(person.uid))
  item:ControllerOf('chosen').SelectedIndex = chosen[person.uid] and 1 or 0
  item:ControllerOf('place').SelectedIndex = isHome and 0 or 1
end

local function fillPlace(index, item)
  local row = DataTableManager.GetData(places[index + 1], 'SceneTemplate')
  item.Title = row.szName
  item:Child('txtHint').Text = row.szHint
  item:Child('txtSilver').Text = tostring(row.iSilver)
  item:ControllerOf('chosen').SelectedIndex = index + 1 == place and 1 or 0
end

local function refresh()
  if IsNull(view) then return end
  local window = view:Child('window')
  window:Child('txtCount').Text = '同行 ' .. #chosenList() .. ' 人'
  window:Child('people'):Show(#people, fillPerson)
  window:Child('places'):Show(#places, fillPlace)
  window:Child('btnGo').Greyed = #chosenList() == 0
end

-- Somebody may leave with others while the player is choosing. Tells whether all who are marked are still there.
local function areAllHere()
  local left = {}
  for _, person in ipairs(people) do
    if chosen[person.uid] and not Disciples.IsFree(person.uid) then
      chosen[person.uid] = nil
      left[#left + 1] = person.name
    end
  end
  refresh()
  if #left > 0 then Tip.Show(table.concat(left, '、') .. '刚刚离开了') end
  return #left == 0
end

ChooseCtrl.Tick = Every(1, areAllHere)

local function choose(person)
  if chosen[person.uid] then
    chosen[person.uid] = nil
  elseif not Disciples.IsFree(person.uid) then
    Tip.Show(person.name .. '正在' .. PlayerAIManager.NameOf(Util.GetPlayerCurAIType(person.uid)))
  elseif #chosenList() == most then
    Tip.Show('一队最多 ' .. most .. ' 人')
  else
    chosen[person.uid] = true
  end
  refresh()
end

local function go()
  if not areAllHere() then return end
  local uids = chosenList()
  if #uids == 0 then return Tip.Show('请先点选同行的弟子') end
  close()
  Dungeon.Start(places[place], uids)
end

-- The server tells how those who are at home would fare there.
local function foresee()
  close()
  Duels.Foresee(places[place])
end

local function read()
  people, places, chosen = Disciples.All(), {}, {}
  table.sort(people, function(a, b)
    local isFirst, isSecond = Disciples.IsFree(a.uid), Disciples.IsFree(b.uid)
    if isFirst ~= isSecond then return isFirst end
    return a.level > b.level or a.level == b.level and a.uid < b.uid
  end)
  for i = 1, math.min(most, #people) do
    if Disciples.IsFree(people[i].uid) then chosen[people[i].uid] = true end
  end
  for id, row in pairs(DataTableManager.GetAllData('SceneTemplate')) do
    if row.nSceneType == dungeon then places[#places + 1] = id end
  end
  table.sort(places)
end

function ChooseCtrl.Open()
  Outing.Open('Battle', 'Choose', function(panel)
    close()
    view = panel
    view.Order = 10
    read()
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnGo').OnClick:Add(go)
    window:Child('btnForesee').OnClick:Add(foresee)
    window:Child('people').OnItemClick:Add(function(event) choose(people[window:Child('people'):IndexOf(event.Data) + 1]) end)
    window:Child('places').OnItemClick:Add(function(event)
      place = window:Child('places'):IndexOf(event.Data) + 1
      refresh()
    end)
    UpdateBeat:Add(ChooseCtrl.Tick)
    refresh()
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return ChooseCtrl
