-- Short answers to what the host asks while the school stands. What is not part of this game yet says so here.
local Tip = require 'UI.Tip.Tip'

CtrlManager, FunctionManager, GuideManager, GameLogManager, GameUtils = {}, {}, {}, {}, {}
SchoolLayoutTemplateCtrl, BiologyDialogCtrl, PayavisitFXAnimCtrl, BuildingOperCtrlForLingTianCtrl = {}, {}, {}, {}

local finished, steward = 120014, 119

-- The host names a window by its file.
local function window(path) return require((path:gsub('/', '.'))) end

function CtrlManager.OpenStaticPanel(path) window(path).Open() end

function CtrlManager.HideStaticPanel(path) window(path).Finish() end

function FunctionManager.IsOpenBuild() return true end

function FunctionManager.IsOpenNPC() return true end

function GuideManager.OnBuildingFinishTrigger(category, kind) Events.Send('BuildingFinished', category, kind) end

function GuideManager.CheckTriggerArrow3DGuide() end

function GuideManager.ShowGiveItem(item, from, to) require('UI.Tip.Gift').Fly(item, from, to) end

function GameLogManager.RecordBuildingLog(event, _, name, level)
  if event == finished then Util.NotifyGameLogRefresh(level > 1 and name .. '升到了' .. level .. '级' or name .. '建成了') end
end

function GameUtils.GetTextTemplateContent(id) return DataTableManager.GetData(id, 'ClientTextTemplate').szMsgContent end
function GameUtils.GetDamageNumFormat(amount)
  amount = tonumber(tostring(amount))
  if amount < 10000 then return string.format('%d', amount) end
  return amount < 100000000 and string.format('%.1f万', amount / 10000) or string.format('%.1f亿', amount / 100000000)
end

function SchoolLayoutTemplateCtrl.IsSelectSchoolTemplateMode() return false end

function BiologyDialogCtrl.SetStorgeActive() end

function PayavisitFXAnimCtrl.SetTransitionValue(loaded, total) Events.Send('VisitProgress', loaded, total) end

function BuildingOperCtrlForLingTianCtrl.Open(building) require('UI.BuildingMain.BuildingOper').OpenField(building) end

function Game.IsOpenCusSchoolLayoutTemplate() return true end

function Game.OnClearPrevSceneData() end

function Game.OnPreLoadModel() end

function Game.OnStartLoadScene(scene) CutSceneCtrl.SetGoal(scene) end

function Game.OnProperlCameraEnd() end

function Game.OnLoadTemplateBuildUpdate() end

function Game.OnClickBuildModel(_, kind, _, view) require('UI.BuildingMain.BuildingOper').OpenHouse(kind, view) end

function Game.OnClickInBuilingModel(building) Tip.Show(building.name .. '正在建造') end

function Game.ShowStartFightingPanel() Tip.Show('斗仙大会开始了') end

function Game.OnClickSceneNpcIcon(id) Game.OnClickModel(id) end

-- The steward knows what there is to do; the others have a word for everybody.
function Game.OnClickModel(id)
  if id == steward then return require('UI.MainPanel.Guide').Next() end
  local person = DataTableManager.GetData(id, 'BiologyTemplate')
  if not person then return end
  local hasWords = person.iDialogEnd > person.iDialogStart
  Tip.Show(person.szName .. (hasWords and '：' .. GameUtils.GetTextTemplateContent(math.random(person.iDialogStart, person.iDialogEnd - 1)) or ''))
end

function Game.ReqDouXianChallenge(rank, won) Network.Send('RankFight', { rank = rank, won = won }) end

function Game.ReqSchoolQieCuoEnd(kind, enemy) Network.Send('SchoolFight', { kind = kind, enemy = enemy }) end

function Game.ReqConstructBuilding(id, cell, rotation)
  Network.Send('Construct', { data = { m_create_position = cell, m_create_buildid = id, m_create_rotation = rotation } })
end

function Game.ReqUpdateBuildingMove(id, from, to, rotation)
  Network.Send('MoveBuilding', { data = {
    m_move_fromposition = from, m_move_buildid = id, m_move_toposition = to, m_move_rotation = rotation,
  } })
end
