-- The list of stories.
local Stories = require 'UI.Showcase.Stories'

local Showcase = {}

local view

local function close()
  if not IsNull(view) then view:Dispose() end
  view = nil
end

local function fill(index, item)
  local story = Stories[index + 1]
  item.Title, item.Icon, item:Child('txtAbout').Text = story.title, story.picture, story.about
end

function Showcase.Open()
  Outing.Open('Showcase', 'Main', function(panel)
    close()
    view = panel
    local list = view:Child('window'):Child('list')
    view:Child('window'):Child('btnClose').OnClick:Add(close)
    list:Show(#Stories, fill)
    list.OnItemClick:Add(function(event) Stories[list:IndexOf(event.Data) + 1].run() end)
  end)
end

Events.Add('SchoolLeft', close)
Events.Add('SchoolHidden', close)
Events.Add('EditorShown', function(isEditing)
  if isEditing then close() end
end)

return Showcase
