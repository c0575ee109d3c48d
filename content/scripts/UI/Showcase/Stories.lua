-- Stories and the recruits' walk. While one plays, its lines stand below the picture.
local Stories = {}

NewbieStoryCtrl = {}

local scenes = function() return LuaHelper.GetSceneManager() end

-- From which second on who says what.
local lines = {
  [2] = {
    { 0.2, '师父', '剑未出鞘，心要先静。' }, { 3.2, '师父', '影子不过是你自己的迟疑。' }, { 6.8, '弟子', '弟子明白了。' },
  },
  [4] = {
    { 0.3, '', '清晨，石阶上来了一个人。' }, { 3.6, '师父', '山路难行，你还是来了。' },
    { 6.7, '来客', '听说这里的人，都能做自己喜欢的事。' }, { 9.4, '师父', '那就先去看看，你喜欢什么。' },
  },
  [9] = { { 0.5, '', '湖的那一边，云雾散开的地方……' }, { 5.8, '', '有一所小小的学校。' } },
  [12] = { { 0, '', '从高处看，一切都很小。' } },
}

local eye = 'MainCamera'

-- The second at which the shadow falls to dust.
local dustAt = { [2] = 3.9 }

local view, playing, length, isPaused
local isSeen        -- until then it is dark
local isDust = false

-- A story that its scene takes along tells nobody.
local function look()
  if playing and not scenes().isInStory then Outing.End() end
end

-- The player opens his eyes in the story, as soon as its camera shows something.
local function openEyes()
  if not World.FindTag(eye) then return end
  LateUpdateBeat:Remove(openEyes)
  isSeen = true
  if not IsNull(view) then view:Child('dark').Visible = false end
  Util.StartEyeBlinkEffect(eye, nil, nil, { smothness = 0.96, isReverse = true, loopCnt = 0 })
end

local function close()
  UpdateBeat:Remove(look)
  LateUpdateBeat:Remove(openEyes)
  if not IsNull(view) then view:Dispose() end
  view, playing = nil, nil
end

local function show(id)
  Outing.Open('Showcase', 'Story', function(panel)
    if playing ~= id then return panel:Dispose() end
    if not IsNull(view) then view:Dispose() end
    view, isPaused = panel, false
    view.Order = 50
    view:Child('dark').Visible = not isSeen
    view:Child('btnEnd').OnClick:Add(Outing.Back)
    view:Child('btnPause').OnClick:Add(function()
      isPaused = not isPaused
      view:Child('btnPause').Title = isPaused and '继 续' or '暂 停'
      if isPaused then scenes():PauseNewbieStory(playing) else scenes():ContinueNewbieStory(playing) end
    end)
  end)
end

local function leave() scenes():EndNewbieStory(playing) end

-- One may lead into the next.
function NewbieStoryCtrl.Play(id)
  if not playing and not Outing.Begin { back = leave, close = close } then return end
  playing, isDust, isSeen = id, false, false
  show(id)
  scenes():StartNewbieStory(id, true)
  UpdateBeat:Remove(look)
  UpdateBeat:Add(look)
end

-- It is about to begin: the school's own camera rests already.
function NewbieStoryCtrl.SetMaxStoryTime(seconds)
  length = seconds
  LateUpdateBeat:Add(openEyes)
end

function NewbieStoryCtrl.SwitchStoryCom(id) playing = id end

function Game.UpdateStoryTime(seconds)
  if not isDust and dustAt[playing] and seconds >= dustAt[playing] then
    isDust = true
    Util.PlayStoryEffects(playing, 'dust')
  end
  if IsNull(view) then return end
  local name, text = '', ''
  for _, line in ipairs(lines[playing] or {}) do
    if seconds >= line[1] then name, text = line[2], line[3] end
  end
  view:Child('txtName').Text, view:Child('txtLine').Text = name, text
  view:Child('time').Value = length > 0 and 100 * seconds / length or 0
end

-- The first story leads into the next one.
function Game.EndNewbieStory(id)
  if id == 9 then NewbieStoryCtrl.Play(4) elseif playing then Outing.End() end
end

function Game.GetSchoolName() return MainCharData.name .. '学校' end

function Game.GetSchoolBounaryLevel() return 2 end

local function leaveGate()
  scenes():EndRecruPlayerStory()
  scenes():ResetRecruPlayerCamera()
end

function Game.OnEndRecruitStory()
  leaveGate()
  Outing.End()
end

-- The school's name lights up over its gate.
local function shine()
  local panel = SolidSchoolNamePanel.instance
  if not panel or not Outing.Begin { back = Outing.End, close = function() scenes():RestoreDebugCamera(true) end } then return end
  scenes():SetDaMenMingZi(true, true)
  panel:PlaySchoolBoundaryFX()
  scenes():EnableDebugCamera(Vector3(0, 7.5, 66), Vector3(14, 180, 0), 0.1, true, true, -1)
  Outing.After(4, Outing.End)
end

local function receive()
  if not Outing.Begin { back = Outing.End, close = leaveGate } then return end
  scenes():TriggerRecruPlayerStory('2001,2002', '2001', '', function() end, 1, 2)
end

local function add(title, about, picture, run)
  Stories[#Stories + 1] = { title = title, about = about, picture = 'Showcase/' .. picture, run = run }
end

add('初见', '从湖边到大殿，再到山门前的来客', 'meeting', function() NewbieStoryCtrl.Play(9) end)
add('来客', '有人沿着石阶走来', 'guest', function() NewbieStoryCtrl.Play(4) end)
add('习剑', '樱花树旁的一课', 'sword', function() NewbieStoryCtrl.Play(2) end)
add('山门生辉', '学校的名声传开了', 'gate', shine)
add('广开山门', '想拜师的人走向山门', 'recruits', receive)

return Stories
