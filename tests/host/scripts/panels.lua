local panels = LuaHelper.GetPanelManager()
local root = Stage.Current.Root
local made

-- A panel arrives over the whole screen once its package is there; only the late form centres it.
panels:CreatePanel("Sample", "Main", function(panel) made = panel end)
is(made, nil)
Test.Frames(5)
is(made.Display.Object.Name, "Sample")
is(panels:HasPackage("Sample"), true)
is(made:Child("ground").Width, root.Width)
local late
panels:CreatePanel("Sample", "Main", function(panel) late = panel end, true, false, true)
is(late, nil)
Test.Frames(3)
is(math.floor(late:Child("ground").Width), 1600)

-- Nobody is called for what does not exist.
panels:CreatePanel("Sample", "Nothing", function() error("called") end)
panels:CreatePanel("Nothing", "Main", function() error("called") end)
panels:CreatePanel("", "Main", function() error("called") end)
Test.Frames(5)
is(panels:CreateObj("Sample", "Nothing"), nil)

local view = panels:CreateObj("Sample", "Main", true)
is(view.Width, 1334)
panels:SetMainViewFillScreen(view)
is(view.Pivot.x, 0.5)
panels:SetMainViewCenter(view)
panels:AddRelationSize(view:Child("ground"))

-- Pictures come back after their package was away.
local dot = view:Child("dot")
panels:RemovePackage("Sample", nil)
is(dot.Texture.IsDisposed, true)
local isError
panels:AddPackToReLoadImg("Sample", view, function(failed) isError = failed end)
Test.Frames(5)
is(isError, false)
is(dot.Texture.IsDisposed, false)
panels:RemovePackage("Sample", view)
is(view.IsDisposed, true)
panels:RemovePackage("Sample", made)
is(made.IsDisposed, false)

local answers = 0
panels:AddPackage("Sample")
panels:AddPackage("Sample", function() answers = answers + 1 end)
panels:AddPackage("Nothing", function() answers = answers + 1 end)
panels:AddPackage("Nothing", function() error("called") end, false)
Test.Frames(5)
is(answers, 2)

-- The main screen shows clock and battery before the scripts get it.
panels:CreatePanel("MainPanel", "Main", function(panel) made = panel end)
Test.Frames(5)
is(made:Child("btnInfo"):Child("batteryInfo").Value, 100)
is(made:Child("btnInfo"):Child("signalInfo").Title, "")

is(panels:WorldToStagePoint(nil, 1), Vector3(0, 0, 0))
