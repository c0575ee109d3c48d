-- The school's people: what each of them does, and the teams in which they set out.
local Tip = require 'UI.Tip.Tip'
local DiscipleCtrl = require 'UI.BuildingMain.DiscipleCtrl'

TeamCtrl = {}

local scene, mostInTeam, mostInSquad, outside = 301, 5, 4, 101
local resting = 13
local view
local people, teams = {}, {}
local chosen, chosenTeam = {}, nil        -- uids as keys; the number of a team

local function close()
  UpdateBeat:Remove(TeamCtrl.Tick)
  if not IsNull(view) then view:Dispose() end
  view, chosen, chosenTeam = nil, {}, nil
end

local function nameOf(uid)
  for _, person in ipairs(people) do
    if person.uid == uid then return person.name end
  end
  return ''
end

-- The host tells its teams as one list of texts: number, members, a line, state, seconds, scene, an end.
local function readTeams()
  local words, found, i = Util.GetAllTeamMembers():ToTable(), {}, 1
  while words[i] do
    local team = { id = tonumber(words[i]), members = {}, isAway = true }
    i = i + 1
    while words[i] ~= '-----' do
      team.members[#team.members + 1] = words[i]
      i = i + 1
    end
    team.state, team.seconds = words[i + 1], tonumber(words[i + 2])
    team.name = nameOf(team.members[1]) .. '的队伍'
    i = i + 5
    found[#found + 1] = team
  end
  return found
end

-- Squads are teams that stay together: number, name, how many places, who has them.
local function readSquads()
  local words, found, i = Util.GetPreviewTeamInfos():ToTable(), {}, 1
  while words[i] do
    local squad = { id = tonumber(words[i]), name = words[i + 1], members = {} }
    local places = tonumber(words[i + 2])
    for place = 1, places do
      local uid = words[i + 2 + place]
      if uid ~= '' then squad.members[#squad.members + 1] = uid end
    end
    i = i + 3 + places
    found[#found + 1] = squad
  end
  return found
end

local function isFree(uid)
  for _, team in ipairs(teams) do
    if team.isAway then
      for _, member in ipairs(team.members) do
        if member == uid then return false end
      end
    end
  end
  return Util.GetPlayerCurAIType(uid) ~= resting
end

local function read()
  people = Disciples.All()
  teams = readTeams()
  local isOut = {}
  for _, team in ipairs(teams) do isOut[team.id] = true end
  for _, squad in ipairs(readSquads()) do
    if #squad.members > 0 and not isOut[squad.id + outside] then teams[#teams + 1] = squad end
  end
  for uid in pairs(chosen) do
    if not isFree(uid) or nameOf(uid) == '' then chosen[uid] = nil end
  end
end

local function clock(seconds) return string.format('%d:%02d', math.floor(seconds / 60), seconds % 60) end

local function stateOf(team)
  if not team.isAway then return '在校' end
  if team.state == '3' then return team.seconds > 0 and '历练中 ' .. clock(team.seconds) or '正在归来' end
  return team.state == '2' and '正在出发' or '集合中 ' .. clock(team.seconds)
end

local function fillPerson(index, item)
  local person = people[index + 1]
  local isHome = isFree(person.uid)
  item.Title = person.name
  item:Child('txtLevel').Text = person.level .. '级'
  item:Child('txtDoing').Text = PlayerAIManager.NameOf(Util.GetPlayerCurAIType(person.uid))
  local bar = item:Child('barStrength')
  bar.Value = person.strength
  item:Child('txtLeft').Text = person.strength .. '/' .. bar.Maximum
  item:ControllerOf('chosen').SelectedIndex = chosen[person.uid] and 1 or 0
  item:ControllerOf('place').SelectedIndex = isHome and 0 or 1
  local info, uid = item:Child('btnInfo'), person.uid
  info.OnClick:Clear()
  info.OnClick:Add(function(event)
    event:Stop()
    DiscipleCtrl.Open(uid)
  end)
end

local function fillTeam(index, item)
  local team, names = teams[index + 1], {}
  for i, uid in ipairs(team.members) do names[i] = nameOf(uid) end
  item.Title = team.name
  item:Child('txtState').Text = stateOf(team)
  item:Child('txtMembers').Text = table.concat(names, '、')
  item:ControllerOf('chosen').SelectedIndex = team.isAway and team.id == chosenTeam and 1 or 0
  item:ControllerOf('place').SelectedIndex = team.isAway and 1 or 0
end

local function chosenList()
  local list = {}
  for _, person in ipairs(people) do
    if chosen[person.uid] then list[#list + 1] = person.uid end
  end
  return list
end

-- The squad that is marked, as a whole and with nobody else.
local function chosenSquad()
  local count = #chosenList()
  for _, squad in ipairs(readSquads()) do
    local isMarked = count > 0 and #squad.members == count
    for _, uid in ipairs(squad.members) do isMarked = isMarked and chosen[uid] end
    if isMarked then return squad end
  end
end

local function refresh()
  if IsNull(view) then return end
  read()
  local window, count = view:Child('window'), #chosenList()
  window:Child('txtCount').Text = '弟子 ' .. #people .. ' 人'
  window:Child('people'):Show(#people, fillPerson)
  window:Child('teams'):Show(#teams, fillTeam)
  window:Child('txtNoTeam').Visible = #teams == 0
  window:Child('btnSend').Title = count > 0 and '派出 ' .. count .. ' 人' or '全体历练'
  window:Child('btnSquad').Title = chosenSquad() and '解散小队' or '编为小队'
end

TeamCtrl.Tick = Every(1, refresh)

local function choosePerson(uid)
  if chosen[uid] then
    chosen[uid] = nil
  elseif not isFree(uid) then
    Tip.Show(nameOf(uid) .. '正在' .. PlayerAIManager.NameOf(Util.GetPlayerCurAIType(uid)))
  elseif #chosenList() == mostInTeam then
    Tip.Show('一队最多 ' .. mostInTeam .. ' 人')
  else
    chosen[uid] = true
  end
  refresh()
end

-- One that is away can be called back; a squad at home is marked, ready to go.
local function chooseTeam(team)
  if team.isAway then
    chosenTeam = team.id ~= chosenTeam and team.id or nil
  else
    chosen = {}
    for _, uid in ipairs(team.members) do chosen[uid] = true end
  end
  refresh()
end

-- The squads at home to which some of them belong.
local function squadsOf(uids)
  local found = {}
  for _, squad in ipairs(readSquads()) do
    for _, member in ipairs(squad.members) do
      if uids[member] then
        found[#found + 1] = squad
        break
      end
    end
  end
  return found
end

local function send(uids)
  LuaHelper.GetObjectManager():NotifyInnerTeamExperRisk(scene, false, uids[1], uids[2] or '', uids[3] or '', uids[4] or '', uids[5] or '')
end

local function sendAll()
  local group, isAnybodyAway = {}, false
  for _, team in ipairs(teams) do isAnybodyAway = isAnybodyAway or team.isAway end
  if not isAnybodyAway and #teams == 0 then return Util.FroceFreePlayersToExperRisk(scene) end
  for _, person in ipairs(people) do
    if isFree(person.uid) and #squadsOf { [person.uid] = true } == 0 then group[#group + 1] = person.uid end
    if #group == mostInTeam then
      send(group)
      group = {}
    end
  end
  if #group > 0 then send(group) end
end

local function onSend()
  local isForAll = next(chosen) == nil
  read()      -- somebody may have joined others since the last look
  local uids = chosenList()
  if isForAll then
    sendAll()
  elseif #squadsOf(chosen) > 1 then
    return Tip.Show('他们分属两个小队，不能同行')
  elseif #uids > mostInSquad and #squadsOf(chosen) > 0 then
    return Tip.Show('小队同行最多 ' .. mostInSquad .. ' 人')      -- the server keeps no fifth
  elseif #uids > 0 then
    send(uids)
  end
  chosen = {}
  refresh()
end

local function onRecall()
  local away = {}
  for _, team in ipairs(teams) do
    if team.isAway and (not chosenTeam or team.id == chosenTeam) then away[#away + 1] = team end
  end
  if #away == 0 then return Tip.Show('没有在外的队伍') end
  if #away > 1 then return Tip.Show('请先点选一支队伍') end
  LuaHelper.GetObjectManager():RecallTeamMembers(away[1].members[1])
  chosenTeam = nil
  refresh()
end

local function saveSquad(id, name, uids)
  local squad = { m_battlearray_id = id, name = name, memberCount = mostInSquad }
  for i = 1, mostInSquad do squad['m_battlearray_pos' .. i] = uids[i] or '' end
  Util.RefreshPrevTeamInfo(squad)
end

-- Makes a squad of those who are marked, changes the one that they come from, or ends it when it is marked as a whole.
local function onSquad()
  local uids, squads = chosenList(), squadsOf(chosen)
  if #uids == 0 or #uids > mostInSquad then return Tip.Show('请先点选 1 到 ' .. mostInSquad .. ' 名弟子') end
  if #squads > 1 then return Tip.Show('他们分属两个小队') end
  local squad = squads[1]
  if not squad then
    local id = 1                           -- those that have ended may be missing on the list
    for _, known in ipairs(readSquads()) do id = math.max(id, known.id + 1) end
    saveSquad(id, '第' .. id .. '小队', uids)
  else
    saveSquad(squad.id, squad.name, chosenSquad() and {} or uids)
  end
  chosen = {}
  refresh()
end

function TeamCtrl.Open()
  Outing.Open('BuildingMain', 'Team', function(panel)
    close()
    view = panel
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnSend').OnClick:Add(onSend)
    window:Child('btnRecall').OnClick:Add(onRecall)
    window:Child('btnSquad').OnClick:Add(onSquad)
    window:Child('people').OnItemClick:Add(function(event)
      choosePerson(people[window:Child('people'):IndexOf(event.Data) + 1].uid)
    end)
    window:Child('teams').OnItemClick:Add(function(event)
      chooseTeam(teams[window:Child('teams'):IndexOf(event.Data) + 1])
    end)
    UpdateBeat:Add(TeamCtrl.Tick)
    refresh()
  end)
end

Events.Add('DisciplesChanged', refresh)
Events.Add('DiscipleFollowed', close)
Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return TeamCtrl
