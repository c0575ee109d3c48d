-- One disciple: how he looks and is, what he does, and what the player can ask of him.
local Tip = require 'UI.Tip.Tip'
local Turntable = require 'Common.Turntable'

local DiscipleCtrl = {}

local adventure, healing, gathering, school = 8, 13, 14, 101
local crane = 5001                    -- on which everybody travels
local sizes = { [0] = 118, [crane] = 76 }
local view, shown, mount
local doubleClick = 0.6
local asked                           -- when the player was asked whether he shall go for good

local function close()
  UpdateBeat:Remove(DiscipleCtrl.Tick)
  if not IsNull(view) then view:Dispose() end
  view, shown, asked = nil, nil, nil
end

-- He changes behind the scenes, so that his place is never empty.
local function present(wanted)
  mount = wanted
  local stage, disciple = view:Child('window'):Child('stage'), Disciples.Find(shown)
  view:Child('window'):Child('btnMount').Title = mount == crane and '下 鹤' or '骑 鹤'
  local model = DataTableManager.GetData(disciple.tempId, 'CoatardTemplate').nModelId
  LuaHelper.GetObjectManager():LoadUIModelAsync(model, disciple.uid, mount, function(rider, animal)
    if IsNull(stage) or mount ~= wanted then return (animal or rider):DestroyLater() end
    Turntable.PutRider(stage:Child('aside'), rider, animal, sizes[wanted])
    Util.SwapGoWrapper(stage:Child('person'), stage:Child('aside'))
  end, true)
end

local function refresh()
  if IsNull(view) then return end
  local disciple = Disciples.Find(shown)
  if not disciple then return close() end
  local window, activity = view:Child('window'), Util.GetPlayerCurAIType(shown)
  local isBusy = activity == adventure or activity == gathering
  window:Child('txtName').Text = disciple.name
  window:Child('txtInfo').Text = (disciple.secondName ~= '' and '“' .. disciple.secondName .. '”  ' or '') .. disciple.level .. '级   战力 ' .. disciple.fightValue
  window:Child('txtDoing').Text = '正在' .. PlayerAIManager.NameOf(activity)
  window:Child('barStrength').Value = disciple.strength
  window:Child('txtHint').Text = asked and '再点一次，就真的走了。' or isBusy and '队伍回来以后，才能安排别的事。' or '疗伤去百草庐，带回的东西在百机堂换成灵石。'
  window:Child('btnDiscard').Title = asked and '确定逐出' or '逐出师门'
  window:Child('btnFind').Greyed = activity == adventure
  window:Child('btnHeal').Greyed = isBusy or activity == healing
  window:Child('btnSell').Greyed = isBusy or activity == healing
end

DiscipleCtrl.Tick = Every(0.5, refresh)

-- His team would wait for him for ever.
local function ask(run)
  local activity = Util.GetPlayerCurAIType(shown)
  if activity == adventure or activity == gathering then return Tip.Show('要等队伍回来') end
  if activity == healing then return Tip.Show('正在疗伤') end
  run(shown)
  refresh()
end

local function find()
  if Util.GetPlayerCurAIType(shown) == adventure then return Tip.Show('下山历练去了') end
  local uid = shown
  close()
  Events.Send('DiscipleFollowed')
  LuaHelper.GetObjectManager():StartTrackPlayerPos(uid, school, Vector3(0, 52, 77))
end

-- The second half of a double click is no answer.
local function discard()
  if not asked then
    asked = Clock.Real
    refresh()
  elseif Clock.Real - asked > doubleClick then
    Network.Send('Dismiss', { uid = shown })
    close()
  end
end

function DiscipleCtrl.Open(uid)
  Outing.Open('BuildingMain', 'Disciple', function(panel)
    close()
    view, shown = panel, uid
    view.Order = 10
    local window = view:Child('window')
    window:Child('barStrength').Maximum = 60
    window:Child('btnClose').OnClick:Add(close)
    window:Child('btnMount').OnClick:Add(function() present(mount == crane and 0 or crane) end)
    window:Child('btnFind').OnClick:Add(find)
    window:Child('btnHeal').OnClick:Add(function() ask(function(who) LuaHelper.GetObjectManager():ForceExcuteAI(who, healing) end) end)
    window:Child('btnSell').OnClick:Add(function() ask(Util.ForceIdleCoatardToSaleItem) end)
    window:Child('btnDiscard').OnClick:Add(discard)
    UpdateBeat:Add(DiscipleCtrl.Tick)
    refresh()
    if IsNull(view) then return end     -- he is gone already
    Turntable.Turn(window:Child('stage'):Child('person'))
    present(Util.GetPlayerCurAIType(uid) == adventure and crane or 0)
  end)
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return DiscipleCtrl
