-- A model goes into a window and comes back: its cloth changes with it, its effects keep their colour.
local unit = Test.Make("unit")
local body = unit.Transform:Find("body").Object:Get("MeshView")
local sparks = unit.Transform:Find("sparks").Object:Get("MeshView")
Util.ChangeObjShader(unit, "")
is(body.Materials[0].Shader.Name, "SimpleUnlitCutout")
is(body.Materials[0].Queue, 3000)
is(sparks.Materials[0].Shader.Name, "Cloth")
Util.ChangeEffectShader(unit, true)
is(sparks.Materials[0].Shader.Name, "Cloth-UI")
is(sparks.Materials[0].Colour.r, 1)
Util.ChangeEffectShader(unit, true)
is(sparks.Materials[0].Shader.Name, "Cloth-UI")
Util.ChangeEffectShader(unit, false)
is(sparks.Materials[0].Shader.Name, "Cloth")

Util.ResetCutoutModelParam(unit, true, true)
is(body.Overrides:GetNumber("Stencil Comparison"), 3)
Util.ResetCutoutModelParam(unit, false, false)
is(body.Overrides:GetNumber("Stencil Comparison"), 8)
is(body.Overrides:GetNumber("Stencil Read Mask"), 255)
Util.ChangeModelColor(unit, Colour(0, 1, 0, 1), "")
is(body.Materials[0].Colour.g, 1)
Util.ChangeModelLayer(unit, "Player", true)
is(body.Object.Layer, unit.Layer)
Util.ShowGoSimpleShadow(unit)

-- Nobody to change, nothing to do.
for _, name in ipairs { "ChangeObjShader", "ChangeEffectShader", "ResetCutoutModelParam", "ChangeModelColor", "ChangeModelLayer" } do
  is(Util[name] ~= nil, true)
end
Util.ShowGoSimpleShadow(nil)
is(Util.IsAnimState(nil, "attack_01", 0), false)
is(Util.IsHasAnimClip(unit, "run"), false)
Util.LoadAnimatorController(nil, "none", function() end)
local given
Util.LoadAnimatorController(unit, "none", function(...) given = select("#", ...) end)
Test.Frames(5)
is(given, 0)

-- Flat figures.
Util.SetSkeletonAnimationName(unit, "idle", 0, function() end)
Util.SetSkeletonAnimationAlpha(unit, 0.5)
Util.StopSkeletonAnimation(unit, "idle")
Util.SetSkeletonAnimationTimescale(unit, 2)
Util.SetSkeletonFlip(unit, true, false)
Util.ClearSkeletonAnimationData(unit)
Util.ClearAllSkeletonAnimationData()

-- Two places of a window exchange what they show, and again.
local first, second = Test.MakeGraph(), Test.MakeGraph()
first.Wrapper = ObjectWrapper(unit)
Util.SwapGoWrapper(first, second)
is(second.Wrapper.Target, unit)
is(first.Wrapper.Target, nil)
Util.SwapGoWrapper(first, second)
is(first.Wrapper.Target, unit)
is(Util.IsUIInternalVisible(first), true)
is(Util.IsUIInternalVisible(nil), false)
is(Util.IsUIPosChange(first, Vector2(0, 0)), false)
is(Util.IsUIPosChange(first, Vector2(0, 0.001)), true)
Util.SetCameraZoom(5, false)
Util.WWWLoadTexture("http://127.0.0.1:1/none.png", Test.MakeLoader())
local loader = Test.MakeLoader() -- without a size
Util.WWWLoadTexture(Test.StartWeb("no picture"), loader)
for _ = 1, 300 do
    if loader.Texture then break end
    Test.Frames(1)
end
is(loader.Texture ~= nil, true)
