-- One small window for what can be done with a building: upgrade a house, plant or harvest a field.
local Tip = require 'UI.Tip.Tip'
local Fields = require 'Module.Fields'
local Rooms = require 'Module.Rooms'
local Turntable = require 'Common.Turntable'

local BuildingOper = {}

local seed, houses, headView = 2001, 1, 'CommonPack/BuildInfo'
local mostWidth, mostHeight, askedSize, askedRise = 200, 190, 36, 46      -- of the models
local view
local touched       -- the element of the interface that the player has pressed last

Stage.Current.Root.OnTouchBegin:Add(function(event) touched = event.Sender end)

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

-- load(put) brings what is shown beside the text. enter leads into the house, where it has a room.
local function open(name, level, text, load, action, run, enter)
  Outing.Open('BuildingMain', 'Oper', function(panel)
    close()
    view = panel
    local window = view:Child('window')
    window:Child('txtName').Text = name
    window:Child('txtLevel').Text = level
    window:Child('txtText').Text = text
    window:Child('btnClose').OnClick:Add(close)
    local button, place = window:Child('btnDo'), window:Child('stage'):Child('house')
    window:ControllerOf('deed').SelectedIndex = (run and 1 or 0) + (enter and 2 or 0)
    if enter then window:Child('btnEnter').OnClick:Add(enter) end
    button.Title = action or ''
    if run then
      button.OnClick:Add(function()
        run()
        close()
      end)
    end
    Turntable.Turn(place)
    load(function(model, ...)
      if IsNull(place) then model:DestroyLater() else Turntable.Put(place, model, ...) end
    end)
  end)
end

local function modelOf(building)
  local row = DataTableManager.GetData(building.tempId, 'BuildingTemplate')
  return function(put)
    LuaHelper.GetObjectManager():LoadUIBuildModel(row.nBuildModelId, function(model)
      Fields.Dress(model, building)
      put(model, Turntable.Fit(model, row.iRowCount, mostWidth, mostHeight))
    end, true)
  end
end

-- Asks whether something should be done with what a model shows.
function BuildingOper.Ask(name, text, model, action, run)
  open(name, '', text, function(put)
    LuaHelper.GetObjectManager():LoadUIModelAsync(model, function(thing) put(thing, askedSize, askedRise) end, true)
  end, action, run)
end

-- Of several houses of a kind the view over it tells which one is meant.
local function find(kind, viewId)
  for _, house in ipairs(LuaHelper.GetObjectManager():GetBuildDatasByType(houses, kind):ToTable()) do
    local head = not house.isStorage and HeadBuildInfoMgr.Instance:GetHeadInfo(house.uid)
    if head and head.mainView.Id == viewId then return house end
  end
end

-- The player has touched the sign over a house.
function BuildingOper.OpenTouchedHouse(kind)
  while not IsNull(touched) and touched.Address ~= headView do touched = touched.Parent end
  if not IsNull(touched) then BuildingOper.OpenHouse(kind, touched.Id) end
end

function BuildingOper.OpenHouse(kind, viewId)
  local house = find(kind, viewId)
  if not house then return end
  local level = '等级 ' .. house.level
  local use = GameUtils.GetTextTemplateContent(DataTableManager.GetData(house.tempId, 'BuildingTemplate').nBuildDescId) .. '。'
  local enter = Rooms.Has(house) and function() Rooms.Enter(house) end
  local nextId = BuildingManager.GetBuildTempIdNextLevel(house.tempId)
  if house.completeTime > 0 then
    open(house.name, level, use .. '\n正在施工，请稍候。', modelOf(house))
  elseif nextId == 0 then
    open(house.name, level, use .. '\n已经是最高等级。', modelOf(house), nil, nil, enter)
  else
    local seconds = DataTableManager.GetData(nextId, 'BuildingTemplate').nUpgradeTime
    open(house.name, level, use .. '\n升级需要 ' .. seconds .. ' 秒。', modelOf(house), '升 级', function()
      Network.Send('Upgrade', { uid = house.uid })
    end, enter)
  end
end

function BuildingOper.OpenField(field)
  local uid = field.uid
  if field.farmseedid == 0 then
    local row = DataTableManager.GetData(seed, 'ItemTemplate')
    open(field.name, row.szName or '灵谷种', '生长需要 ' .. row.iReuseC .. ' 秒。', modelOf(field), '种 植', function()
      Network.Send('Farm', { uid = uid, seed = seed })
    end)
  elseif field.storage > 0 then
    open(field.name, '已经成熟', '可以收获 ' .. field.storage .. ' 份灵谷。', modelOf(field), '收 获', function()
      Network.Send('Farm', { uid = uid, seed = 0 })
    end)
  else
    Tip.Show('灵谷还在生长')
  end
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return BuildingOper
