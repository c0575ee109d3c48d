-- The list of what goes on among the schools. Each module adds a card: a function that gives its icon, title and hint, or
-- nothing while there is nothing to join, and what a click does.
local ActivityPanel = {}

local cardWidth, gap, besideClock = 234, 8, 284
local cards = {}
local view
local shown = {}

function ActivityPanel.Add(describe, click) cards[#cards + 1] = { describe = describe, click = click } end

function ActivityPanel.Refresh()
  if IsNull(view) then return end
  shown = {}
  for _, card in ipairs(cards) do
    local look = card.describe()
    if look then shown[#shown + 1] = { look = look, click = card.click } end
  end
  -- no wider than its cards: what lies below it can be touched
  local list = view:Child('activities')
  list.Columns, list.Width = #shown, #shown * cardWidth - gap
  list.X = view.Width - besideClock - list.Width
  list:Show(#shown, function(index, item)
    local look = shown[index + 1].look
    item.Icon, item.Title = look.icon, look.title
    item:Child('txtHint').Text = look.hint
  end)
end

local tick = Every(1, ActivityPanel.Refresh)

local function close()
  UpdateBeat:Remove(tick)
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function show(isSeen)
  if not IsNull(view) then view.Visible = isSeen end
end

local function open()
  if not IsNull(view) then return end
  Panels.Open('Activity', 'Main', function(panel)
    close()
    if not School.IsInside() then return panel:Dispose() end
    view = panel
    view:Child('activities').OnItemClick:Add(function(event) shown[view:Child('activities'):IndexOf(event.Data) + 1].click() end)
    UpdateBeat:Add(tick)
    ActivityPanel.Refresh()
    show(Outing.IsHome())
  end)
end

Events.Add('SchoolEntered', open)
Events.Add('SchoolLeft', close)
Events.Add('SchoolSeen', show)

return ActivityPanel
