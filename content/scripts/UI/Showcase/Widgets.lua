-- Small arts of the interface.
local modes = { '一次', '循环', '随机', '往返', '随机往返' }

Showcase.Add('飞花', '花瓣沿着曲线飞：点一次换一种飞法', (function()
  local mode = -1
  return function()
    mode = (mode + 1) % #modes
    local flight = CBezierCuverAni()
    local stage = Showcase.Stage(function() flight:Destroy() end)
    local petal = stage:Child('imgFly')
    petal.Visible = true
    flight.speed, flight.radius = 260, 12
    flight:SetUIValue(petal, Vector3(60, 400, 0), Vector3(380, -160, 0), Vector3(650, 380, 0))
    flight:SetRandomRange(Vector3(40, 320, 0), Vector3(120, 440, 0), Vector3(-200, 100, 0), Vector3(0, 300, 0),
      Vector3(560, 100, 0), Vector3(680, 420, 0))
    flight:SetAnimType(mode)
    flight.endEvent = function() Showcase.Say('飞到了') end
    flight:Start()
    Showcase.Say('飞法：' .. modes[mode + 1])
  end
end)())

Showcase.Add('刮刮看', '按住画片，刮开六成', function()
  local card = CEraseMask()
  local stage = Showcase.Stage(function() card:Destroy() end)
  local picture = stage:Child('imgCard')
  stage:Child('wish').Visible = true
  picture.Address, picture.Alpha, picture.Visible = 'Showcase/card', 1, true
  card.brushSize = 34
  card.startEvent = function() Showcase.Say('继续……') end
  card.endEvent = function() Showcase.Say('愿你今日好运') end
  card:InitInfo(picture, 60, true)
end)

-- Names and signs over houses and heads.
local function showSigns(isShown)
  for _, signs in ipairs { HeadBuildInfoMgr.Instance, HeadUnitInfoMgr.Instance } do
    if isShown then signs:ShowRoot() else signs:HideRoot() end
  end
end

-- Whoever goes elsewhere meanwhile has his eyes open there.
Events.Add('SceneEntered', function() showSigns(true) end)

Showcase.Add('眨眼', '闭上眼睛，再睁开', function()
  showSigns(false)
  Util.StartEyeBlinkEffect('MainCamera', function() Showcase.Say('闭') end, function()
    Showcase.Say('睁')
    showSigns(true)
  end, { smothness = 0.96, loopCnt = 1, fadeOutDelay = 0.4, localTime = 0.8 })
end)

Showcase.Add('起落', '一片花瓣起起落落', function()
  local moving
  local stage = Showcase.Stage(function() TweenUtils.Kill(moving) end)
  local petal = stage:Child('imgFly')
  petal.Visible, petal.X = true, 358
  moving = TweenUtils.TweenFloat(420, 120, 0.9, function(y) petal.Y = y end)
  TweenUtils.SetEase(moving, 6)
  TweenUtils.SetLoops(moving, 6, true)
  TweenUtils.OnComplete(moving, function() Showcase.Say('落定') end)
end)
