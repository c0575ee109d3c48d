-- What the host asks and tells the scripts about buildings and people. Calls are remembered until they are taken.
local told = {}
now = 1000
answers = {
  ['BuildingManager.GetBuildHeadIsOpen'] = function(kind) return kind == 3, 'ItemIcon/icon_forge' end,
  ['BuildingManager.GetSceneNpcHeadIconShowCondition'] = function(id) return id == 119 end,
  ['FunctionManager.IsOpenBuild'] = function() return true end,
  ['Game.IsOpenCusSchoolLayoutTemplate'] = function() return true end,
  ['GameUtils.GetTextTemplateContent'] = function() return 'no room' end,
}
tables = {
  BuildingTemplate = setmetatable({}, { __index = function(_, id)
    return id > 1 and { nUpgradeTime = 60, fReuseA = 0, szCameraOffset = { x = 0, y = 30, z = 77 } } or nil
  end }),
  ItemTemplate = { [2001] = { iReuseC = 60, szIconPath = 'icon_2001' } },
  BiologyTemplate = { [119] = { szRealm = 'CommonPack/icon_common_lingshi' } },
  ServerParameter = { [203] = { szValue = '7,8' }, [204] = { szValue = '9,10' }, [205] = { szValue = 'all' } },
  ClientTextTemplate = { [7] = { szMsgContent = 'hello' } },
}

DataTableManager = { GetData = function(id, name) return tables[name][id] end }
ServerTime = { GetTime = function() return now end }

local function remember(name, ...)
  local words = { name }
  for i = 1, select('#', ...) do
    local value = select(i, ...)
    if type(value) == 'number' or type(value) == 'string' then words[#words + 1] = tostring(value) end
  end
  told[#told + 1] = table.concat(words, ' ')
end

-- Makes a function of the scripts that gives the answer, or remembers its calls. Some modules are classes of the host as well.
function Answer(name, answer)
  local module, member = name:match('(%w+)%.(%w+)')
  if answer then answers[name] = answer end
  _G[module] = _G[module] or {}
  rawset(_G[module], member, function(...)
    if answers[name] then return answers[name](...) end
    remember(name, ...)
    return false
  end)
end

for module, members in pairs {
  BuildingManager = { 'GetBuildHeadIsOpen', 'GetSceneNpcHeadIconShowCondition', 'GetBuildNpcInfos', 'OpenBuildingMainPanelByType', 'ShowNotPlaceBuildTip' },
  BuildingOperCtrlForLingTianCtrl = { 'Open' },
  BiologyDialogCtrl = { 'SetStorgeActive' },
  CtrlManager = { 'OpenStaticPanel', 'HideStaticPanel' },
  FunctionManager = { 'IsOpenBuild' },
  Game = { 'IsOpenCusSchoolLayoutTemplate', 'OnClickBuildModel', 'OnClickInBuilingModel', 'ShowAreaOpenTip', 'OnBuildOpenBoxOper',
    'OnLingTianPilferOper', 'OnClickSceneNpcIcon', 'OnClickCoatardNeedIcon', 'ReqUpdateBuildingMove' },
  GameUtils = { 'GetTextTemplateContent' },
} do
  for _, member in ipairs(members) do Answer(module .. '.' .. member) end
end

function Told()
  local text = table.concat(told, '\n')
  told = {}
  return text
end
