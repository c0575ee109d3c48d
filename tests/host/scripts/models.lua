-- Colours and order of a unit's model. What is tagged "Fx" keeps its own.
local unit = Test.Make("unit")
local cloth = Util.Child(unit, "body"):Get("MeshView").Materials
local sparks = Util.Child(unit, "sparks")
sparks:SetActive(true)

Util.SetSceneObjectGray(unit, true, "")
is(cloth[0].Shader.Name, "RoleGray")
is(cloth[0].Queue, 3000)
is(sparks:Get("MeshView").Materials[0].Shader.Name, "Cloth")
Util.SetSceneObjectGray(unit, false, nil)
is(cloth[0].Shader.Name, "SimpleUnlitTransparent")
is(cloth[0].Colour.g, 1)
Util.SetSceneObjectGray(unit, false, "Cloth")
is(cloth[0].Shader.Name, "Cloth")

Util.ChangeGoRenderQue(unit, 3001, "Fx")
is(cloth[0].Queue, 3001)
is(sparks:Get("MeshView").Materials[0].Queue, 2000)
Util.ChangeGoRenderQue(sparks, 3001, "Fx")
is(sparks:Get("MeshView").Materials[0].Queue, 3001)

Util.SetHealthBarValue(unit, 0.25)
is(Util.Child(unit, "ProgressBar"):Get("HealthBar").Value, 0.25)

sparks:SetActive(false)
Util.PlayParticle(unit)
is(sparks.Active, true)
is(sparks:Get("ParticleView").IsPlaying, true)
Util.PlayParticle(nil)

-- Outlines.
Util.AddHighlighter(unit, 1)
is(unit:Get("Highlight"), nil)
local camera = SceneObject("camera")
camera.Tag = "MainCamera"
camera:Add("Camera")
Util.AddHighlighter(unit, { tween = true, rgba = "#f00", rgba2 = "LightGrey", tweenDuration = 2.5, tweenLoop = 1, iterations = 3, fillAlpha = 0.5 })
local outline = unit:Get("Highlight")
is(outline.IsFlashing and not outline.IsConstant, true)
is(outline.FlashFrom.r - outline.FlashFrom.g, 1)
is(math.floor(outline.FlashTo.b * 255 + 0.5), 211)
is(outline.FlashDuration, 2.5)
is(camera:Get("HighlightView").Iterations, 3)
Util.AddHighlighter(unit, 2)
is(outline.IsConstant and not outline.IsFlashing, true)
Util.AddHighlighter(unit, { rgba = "#00ff00" })
is(unit:Get("Highlight"), outline)
Util.RemoveHighlighter(nil, false)
is(camera:Get("HighlightView"), nil)
Util.RemoveHighlighter(unit, false)
is(unit:Get("Highlight"), nil)

-- The building of a kind, by the table of the scripts.
DataTableManager = { GetData = function(id, name) return name == "BuildingTemplate" and id == 7 and { nBuildCateGory = 1, nBuildTypeId = 4 } or nil end }
local building = BuildData()
building.uid, building.tempId, building.buildTypeId = "b1", 7, 4
BuildDataMgr.Instance:AddData("b1", building)
is(LuaHelper.GetObjectManager():GetBuildDataByType(1, 4), building)
is(LuaHelper.GetObjectManager():GetBuildDataByType(1, 5), nil)
Util.SetBuildHighlighter(1, 4, false, false, nil)
