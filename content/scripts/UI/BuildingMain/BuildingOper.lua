-- One small window for what can be done with a building: upgrade a house, plant or harvest a field.
local Tip = require 'UI.Tip.Tip'

local BuildingOper = {}

local seed = 2001
local view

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
    button.Visible = run ~= nil
    button.Title = action or ''
    if run then
      button.OnClick:Add(function()
        run()
        close()
      end)
    end
  end)
end

function BuildingOper.OpenHouse(category, kind)
  local house = LuaHelper.GetObjectManager():GetBuildDataByType(category, kind)
  if not house then return end
  local level = '等级 ' .. house.level
  local nextId = BuildingManager.GetBuildTempIdNextLevel(house.tempId)
  if house.completeTime > 0 then
    open(house.name, level, '正在施工，请稍候。')
  elseif nextId == 0 then
    open(house.name, level, '已经是最高等级。')
  else
    local seconds = DataTableManager.GetData(nextId, 'BuildingTemplate').nUpgradeTime
    open(house.name, level, '升级需要 ' .. seconds .. ' 秒。', '升 级', function() Network.Send('Upgrade', { uid = house.uid }) end)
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

Events.Add('SchoolLeft', close)

return BuildingOper
