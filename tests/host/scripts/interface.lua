local root = Stage.Current.Root
local panel = Test.MakeComponent()
root:Add(panel)
panel.X, panel.Y = 30, 40
local cover = Test.MakeGraph()
panel:Add(cover)
Util.SetGObjectFullScreen(cover)
is(cover.Width, root.Width)
is(cover.Height, root.Height)
is(cover.Y, -40)
Util.SetGObjectFullScreen(nil)

Util.ChangGObjectFilter(cover, 1, 0, 0, 0)
local filter = Test.GiveFilter(cover)
Util.ChangGObjectFilter(cover, 0.5, 0, 0, 0)
is(Test.Brightness(filter), 0.5)

local clicks = 0
local button = Test.MakeButton()
button.OnClick:Add(function() clicks = clicks + 1 end)
Util.ClickCall(button, false)
Util.ClickCall(button, true)
is(clicks, 2)

local gear = cover:GearOf(0)
Util.SetGearTween(gear, true)
is(gear.Tween, true)
Util.SetGearTween(nil, true)

Stage.Current.Object:Add("SoundSource")
Util.ToggleUISound(false)
is(Stage.Current.Object:Get("SoundSource").Enabled, false)

-- Another design size counts only together with another way of fitting it.
Util.SetContentScaleFactor(667, 375, 0)
is(root.ContentScale, 1)
Util.SetContentScaleFactor(667, 375, 1)
is(root.ContentScale, 2)
