-- How a fight has ended. What a run brings lies under a card as soon as the server has said so.
local ScratchCard = require 'UI.Tip.ScratchCard'

local ResultPanel = {}

local silverIcon = 'ItemIcon/silver'
local view, run, uncover

function ResultPanel.Close()
  if uncover then uncover() end
  if not IsNull(view) then view:Dispose() end
  view, run, uncover = nil, nil, nil
end

-- For a fight that brings nothing home. The first telling holds.
function ResultPanel.Tell(result, place, text, hint)
  if not IsNull(view) then return end
  Outing.Open('Battle', 'Result', function(panel)
    if not IsNull(view) then return panel:Dispose() end
    view = panel
    view.Order = 20
    local window = view:Child('window')
    window:Child('txtResult').Text, window:Child('txtPlace').Text = result, place
    window:Child('txtText').Text, window:Child('txtGain').Text = text, hint
    window:ControllerOf('gain').SelectedIndex = 1
    window:Child('btnBack').OnClick:Add(Outing.Back)
  end)
end

local function gains()
  local list = {}
  if run.gains and run.gains.silver > 0 then list[1] = { icon = silverIcon, text = tostring(run.gains.silver) } end
  for _, item in ipairs(run.gains and run.gains.items or {}) do
    list[#list + 1] = { icon = 'ItemIcon/' .. DataTableManager.GetData(item.templateId, 'ItemTemplate').szIconPath, text = '×' .. tostring(item.count) }
  end
  return list
end

function ResultPanel.Refresh()
  if IsNull(view) or not run then return end
  local window, list = view:Child('window'), gains()
  local minutes, seconds = math.floor(run.seconds / 60), math.floor(run.seconds % 60)
  local time = minutes > 0 and minutes .. ' 分 ' .. seconds .. ' 秒' or seconds .. ' 秒'
  window:Child('txtResult').Text = run.isWon and '大获全胜' or '败下阵来'
  window:Child('txtPlace').Text = DataTableManager.GetData(run.scene, 'SceneTemplate').szName
  window:Child('txtText').Text = run.isWon and '击退了全部 ' .. run.waves .. ' 波妖物，用时 ' .. time
    or '止步于第 ' .. run.wave .. ' / ' .. run.waves .. ' 波，坚持了 ' .. time
  window:Child('txtGain').Text = #list > 0 and '带回学校' or not run.gains and '正在清点…' or '空手而归，养好精神再来'
  window:ControllerOf('gain').SelectedIndex = run.gains and #list == 0 and 1 or 0
  window:Child('gains'):Show(#list, function(index, item)
    item:Child('icon').Address = list[index + 1].icon
    item.Title = list[index + 1].text
  end)
  if #list > 0 and not uncover then uncover = ScratchCard.Cover(window:Child('card')) end
end

function ResultPanel.Open(shown)
  Outing.Open('Battle', 'Result', function(panel)
    ResultPanel.Close()
    view, run = panel, shown
    view.Order = 20
    view:Child('window'):Child('btnBack').OnClick:Add(Outing.Back)
    ResultPanel.Refresh()
  end)
end

return ResultPanel
