-- What there is to see besides the daily life of the school. Each file of this folder adds its own entries.
Showcase = {}

local entries = {}
local view

-- run(stage) may show things on the stage, which is there while it needs it: see Showcase.Stage.
function Showcase.Add(title, about, run) entries[#entries + 1] = { title = title, about = about, run = run } end

function Showcase.Say(text)
  if not IsNull(view) then view:Child('window'):Child('txtOut').Text = text end
end

function Showcase.Close()
  Showcase.LeaveStage()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local leave

-- Shows the place beside the list. left is called when it closes.
function Showcase.Stage(left)
  Showcase.LeaveStage()
  if IsNull(view) then return end
  local stage = view:Child('stage')
  stage.Visible, leave = true, left
  return stage
end

function Showcase.LeaveStage()
  local left = leave
  leave = nil
  if left then left() end
  Showcase.Say('')
  if not IsNull(view) then view:Child('stage').Visible = false end
end

local function fill(index, item)
  local entry = entries[index + 1]
  item.Title, item:Child('txtAbout').Text = entry.title, entry.about
end

-- Does what a click on the entry does.
function Showcase.Run(title)
  Showcase.LeaveStage()
  for _, entry in ipairs(entries) do
    if entry.title == title then return entry.run() end
  end
end

function Showcase.Open()
  Panels.Open('Showcase', 'Main', function(panel)
    Showcase.Close()
    if not School.IsInside() then return panel:Dispose() end
    view = panel
    local window = view:Child('window')
    window:Child('btnClose').OnClick:Add(Showcase.Close)
    view:Child('stage'):Child('btnDone').OnClick:Add(Showcase.LeaveStage)
    window:Child('list'):Show(#entries, fill)
    window:Child('list').OnItemClick:Add(function(event)
      Showcase.Run(event.Data.Title)
    end)
  end)
end

Events.Add('SchoolLeft', Showcase.Close)
Events.Add('SchoolHidden', Showcase.Close)
Events.Add('EditorShown', function(isEditing)
  if isEditing then Showcase.Close() end
end)

require 'UI.Showcase.Stories'
require 'UI.Showcase.Widgets'
require 'UI.Showcase.Rooms'
require 'UI.Showcase.Windows'
require 'UI.Showcase.Visits'
require 'UI.Showcase.Layouts'

return Showcase
