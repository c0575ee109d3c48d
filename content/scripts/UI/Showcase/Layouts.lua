-- How the school would look arranged differently. Nothing is kept.
local Away = require 'UI.Showcase.Away'

local function goBack()
  Util.RestoringCustomeBuildLayout()
  Util.ShowSchoolTemplateLayout(false)
  Events.Send('StoryShown', false)
end

Showcase.Add('别样布局', '照图样摆一摆，看过再说', function()
  Showcase.Close()
  Events.Send('StoryShown', true)
  Util.ShowSchoolTemplateLayout(true)
  LuaHelper.GetObjectManager().isBuildLayoutMode = true
  Util.LoadTemplateLayoutBuild(SchoolLayoutTemplateCtrl.GetLayoutTemplateByType(1), 1)
  Away.Show('别样布局', goBack)
end)
