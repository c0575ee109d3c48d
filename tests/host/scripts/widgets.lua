-- Things that move along a curve, cards to scratch, stories that tell how they get on, and models that tell what they do.
local function x(place) return math.floor(place.x + 0.5) end

-- Once, again and again, and there and back.
local Normal, Loop, PingPong = 0, 1, 3
for _, case in ipairs { { Normal, 1, 100 }, { Loop, 3, nil }, { PingPong, 3, nil } } do
  local thing, ends = SceneObject("thing"), 0
  local way = CBezierCuverAni()
  way.speed, way.radius, way.maxSegments = 200, 5, 30
  way.endEvent = function() ends = ends + 1 end
  way:SetGoValue(thing, Vector3(0, 0, 0), Vector3(50, 0, 0), Vector3(100, 0, 0))
  way:SetRandomRange(Vector3(0, 0, 0), Vector3(1, 0, 0), Vector3(0, 0, 0), Vector3(0, 0, 0), Vector3(9, 0, 0), Vector3(10, 0, 0))
  way:SetAnimType(case[1])
  way:Start(true)
  is(way.target, thing.Transform)
  Test.Frames(7)
  way:Pause()
  local place = x(thing.Transform.Position)
  is(place > 20 and place < 80, true)
  Test.Frames(10)
  is(x(thing.Transform.Position), place)
  way:Resume()
  Test.Frames(45)
  is(ends, case[2])
  if case[3] then is(x(thing.Transform.Position), case[3]) end
  way:Stop()
  way:Destroy()
  is(way.target, nil)
end
local element = Test.MakeComponent()
local way = CBezierCuverAni()
way:SetUIValue(element, Vector3(5, 6, 0), Vector3(5, 6, 0), Vector3(20, 6, 0))
is(way.uiTarget, element)
way:Start()
Test.Frames(30)
is(element.X, 20)

-- A card without a picture is refused, and one that nobody has touched ends as it was.
local card = CEraseMask()
card.brushSize, card.distance, card.radius = 20, 2, 5
card.startEvent, card.endEvent = function() end, function() end
is(card.completePercent, 100)
fails(function() card:InitInfo(Test.MakeImage(false), 60, true) end)
local picture = Test.MakeImage(true)
card:InitInfo(picture, 60, true)
is(card.completePercent, 60)
card:Destroy()
is(card.endEvent, nil)

-- A story of one second.
local told = {}
local function tell(name) return function() told[#told + 1] = name end end
local story = Test.Make("story"):Get("SequenceDirectorCtrl")
is(story.Duration .. story.id, "1-1")
local started, paused, resumed, stopped, finished, frames = tell "start", tell "pause", tell "resume", tell "stop", tell "finish", 0
local function playing() frames = frames + 1 end
story:add_PlaybackStarted(started) story:add_PlaybackPaused(paused) story:add_PlaybackResume(resumed)
story:add_PlaybackStopped(stopped) story:add_PlaybackFinished(finished) story:add_Playbacking(playing)
story:SetSequenceByGroup("unknown")
story:Play()
Test.Frames(10)
is(story.isPlaying and not story.isPause, true)
story:Pause()
is(story.isPause and not story.isPlaying, true)
local before = frames
Test.Frames(40)
is(frames, before)
story:Resume()
Test.Frames(40)
is(table.concat(told, " "), "start pause resume stop finish")
told = {}
story:remove_PlaybackStarted(started) story:remove_PlaybackPaused(paused) story:remove_PlaybackResume(resumed)
story:remove_PlaybackStopped(stopped) story:remove_PlaybackFinished(finished) story:remove_Playbacking(playing)
story.isPlaying = true
story.isPlaying = false
is(#told, 0)
story.id = 4
story:Reset()
is(story.id, -1)
story:Stop()

-- Clips of a model in a window.
local model = SceneObject("model"):Add("SimpleUnitCtrl")
model.effectFireFunc, model.audioFireFunc = function(name) told[#told + 1] = "effect " .. name end, function(name) told[#told + 1] = "sound " .. name end
model:OnEffectFireEvent("attack_01")
model:OnAudioFireEvent("skill_01")
is(table.concat(told, ","), "effect attack_01,sound skill_01")

-- The sign over the gate, without a panel to write on.
local sign = SceneObject("sign"):Add("SolidSchoolNamePanel")
is(SolidSchoolNamePanel.instance, sign)
is(sign.mainView, nil)
sign:Awake()
sign:SetSchoolName("name", true)
sign:SetSchoolBoundary(3)
sign:SetActive(false)
sign:PlaySchoolBoundaryFX()

-- An effect grows with its object, unless the scripts size what flies out of it.
local sparks = Test.Make("unit").Transform:Find("sparks").Object
sparks:SetActive(true)
local size, emitter = sparks:Add("ParticlesSize"), sparks:Get("ParticleView")
local usual = emitter.Size.x
Test.Frames(2)
size:ScaleParticleSystem(3)
is(math.abs(emitter.Size.x - 3 * usual) < 0.001, true)
size.isScaleStartSize = true
size:ScaleStartSize(4, 4)
is(emitter.Size.x, 4)
