-- One small window for what can be done with a building: upgrade a house, plant or harvest a field.
local Tip = require 'UI.Tip.Tip'

local BuildingOper = {}

local seed, houses, headView = 2001, 1, 'CommonPack/BuildInfo'
local view
local touched       -- the element of the interface that the player has pressed last

Stage.Current.Root.OnTouchBegin:Add(function(event) touched = event.Sender end)

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function open(name, level, text, action, run)
  Panels.Open('BuildingMain', 'Oper', function(panel)
    close()
    view = panel
    local window = view:Child('window')
    window:Child('txtName').Text = name
    window:Child('txtLevel').Text = level
    window:Child('txtText').Text = text
    window:Child('btnClose').OnClick:Add(close)
    local button = window:Child('btnDo')
    window:ControllerOf('deed').SelectedIndex = run and 0 or 1
    button.Title = action or ''
    if run then
      button.OnClick:Add(function()
        run()
        close()
      end)
    end
  end)
end

-- Asks whether something should be done.
function BuildingOper.Ask(...) open(...) end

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
  local nextId = BuildingManager.GetBuildTempIdNextLevel(house.tempId)
  if house.completeTime > 0 then
    open(house.name, level, use .. '\n正在施工，请稍候。')
  elseif nextId == 0 then
    open(house.name, level, use .. '\n已经是最高等级。')
  else
    local seconds = DataTableManager.GetData(nextId, 'BuildingTemplate').nUpgradeTime
    open(house.name, level, use .. '\n升级需要 ' .. seconds .. ' 秒。', '升 级', function() Network.Send('Upgrade', { uid = house.uid }) end)
  end
end

function BuildingOper.OpenField(field)
  local uid = field.uid
  if field.farmseedid == 0 then
    local row = DataTableManager.GetData(seed, 'ItemTemplate')
    open(field.name, row.szName or '灵谷种', '生长需要 ' .. row.iReuseC .. ' 秒。', '种 植', function() Network.Send('Farm', { uid = uid, seed = seed }) end)
  elseif field.storage > 0 then
    open(field.name, '已经成熟', '可以收获 ' .. field.storage .. ' 份灵谷。', '收 获', function() Network.Send('Farm', { uid = uid, seed = 0 }) end)
  else
    Tip.Show('灵谷还在生长')
  end
end

Events.Add('SchoolHidden', close)
Events.Add('SchoolLeft', close)

return BuildingOper
