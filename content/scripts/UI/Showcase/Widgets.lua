-- A blink: the eyes close and open again.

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
