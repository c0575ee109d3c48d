-- Without a story nothing is found, and nothing goes wrong.
is(Util.FindStoryGoByName(3, "actor"), nil)
is(Util.FindStoryGoHeadPoint(3, "actor"), nil)
is(Util.FindStoryGoUIComponent(12, "panel"), nil)
Util.PlayStoryEffects(3, "dust")
Util.PlayAndAddDissolve(nil, {})

Test.MakeCamera()
-- Eyes close at once and open along their curve; then comes one more time.
local closed, open = 0, 0
Util.StartEyeBlinkEffect("MainCamera", function() closed = closed + 1 end, function() open = open + 1 end, {})
Test.Frames(10)
is(closed, 1)
Test.Frames(80)
is(closed, 2)
is(open, 2)
Util.RemoveEyeBlinkEffect("MainCamera")
Util.StartEyeBlinkEffect("Nobody", function() end, function() end, nil)

-- Tweens: every value arrives, the end once.
local values, ends, last = 0, 0, nil
local tween = TweenUtils.TweenFloat(0, 10, 0.5, function(value) values, last = values + 1, value end)
local me = {}
TweenUtils.OnComplete(tween, function(self) ends = ends + (self == me and 1 or 0) end, me)
TweenUtils.SetLoops(tween, 2, true)
is(TweenUtils.IsTweening(tween), true)
Test.Frames(40)
is(last, 0)
is(ends, 1)
is(TweenUtils.IsTweening(tween), false)
is(TweenUtils.IsTweening(nil), false)

tween = TweenUtils.TweenVector3(Vector3(0, 0, 0), Vector3(0, 6, 0), 1, function(value) last = value.y end)
TweenUtils.SetEase(tween, 1)
TweenUtils.SetDelay(tween, 0.2)
TweenUtils.Pause(tween)
Test.Frames(20)
is(last, 0)
TweenUtils.Play(tween)
Test.Frames(60)
is(last, 6)

local panel = Test.MakeComponent()
Stage.Current.Root:Add(panel)
tween = TweenUtils.TweenVector2(Vector2(0, 0), Vector2(1, 1), 5, function() end)
TweenUtils.SetTarget(tween, panel.Display.Object)
TweenUtils.Kill(panel)
is(TweenUtils.IsTweening(tween), false)
tween = TweenUtils.TweenFloat(0, 10, 1, function(value) last = value end)
TweenUtils.ChangeEndValue(tween, 5)
Test.Frames(40)
is(last, 5)
TweenUtils.Kill(tween)
