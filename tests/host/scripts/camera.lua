-- The camera of a scene: where it stands, how near it is, whom it follows, and views of the scripts for a while.
Test.MakeCamera()
is(CameraController.Instance, nil)
local rig = CameraController.Create()
is(CameraController.Create(), rig)
local data = CameraData()
data.position, data.rotation, data.defaultFov, data.defaultZoom = Vector3(0, 60, 77), Vector3(38, 180, 0), 34, 25
data.minZoomAmount, data.maxZoomAmount, data.zoomSensitivity, data.zoomSpeed = 5, 55, 2, 5
data.upEdgeLimit, data.downEdgeLimit, data.leftEdgeLimit, data.rightEdgeLimit = 40, 200, 45, 65
data.sensitivity, data.smoothSpeed, data.isRenderGrid, data.AOV = 0.12, 8, false, E_SceneCameraAOV.Incline_45
rig:Init(data)
data.position = Vector3(9, 9, 9)            -- the record can be used again
local function at(x, y, z) return function(place) is(string.format("%.1f %.1f %.1f", place.x, place.y, place.z), string.format("%.1f %.1f %.1f", x, y, z)) end end
at(0, 60, 77)(rig.Position)
at(38, 180, 0)(rig.Rotation)
is(rig.CameraFov .. " " .. rig.DefaultFov .. " " .. rig.DefaultZoom .. " " .. rig.CurZoomAmount, "34 34 25 25")
is(rig.camera.Object.Name .. rig.cameraContainer.Name .. rig.rotationTransform.Name .. rig.moveTransform.Name, "eyeZoomTransformRotationTransformMoveTransform")
is(rig.cameraData ~= data and rig.cameraData.maxZoomAmount, 55)
rig:CheckGridRender()
rig:CheckTouchGesture()
is(rig.camera.Object:Get("GridLines") ~= nil, true)

-- The edges of the scene.
for _, case in ipairs { { 0, 100, 0, 100 }, { 80, 100, 45, 100 }, { -80, 100, -65, 100 }, { 0, 10, 0, 40 }, { 0, 300, 0, 200 } } do
  at(case[3], 60, case[4])(rig:ConstrainToMoveArea(Vector3(case[1], 60, case[2])))
end
rig.bIsLimitArea = false
at(80, 60, 10)(rig:ConstrainToMoveArea(Vector3(80, 60, 10)))
rig.bIsLimitArea = true

-- To a place at once, or by and by.
rig:SetCameraPos(Vector3(5, 0, 90), false)
at(5, 60, 90)(rig.Position)
rig:SetCameraPos(Vector3(10, 0, 100), true)
is(rig.bIsTweenPos, true)
at(10, 0, 100)(rig.idealPos)
Test.Frames(90)
at(10, 60, 100)(rig.Position)
is(rig.bIsTweenPos, false)
rig:SetCameraZoom(40, false)
is(rig.CurZoomAmount, 40)
rig:SetCameraMaxZoom(true)
is(rig.idealZoomAmount, 55)
for _ = 1, 90 do rig:UpdateInfo() Test.Frames(1) end
is(rig.CurZoomAmount, 55)
rig:SetCameraMaxZoom(false)
rig:UpdateDebugInfo()
rig.ZoomAmount = 99
is(rig.ZoomAmount, 55)
rig.CurZoomAmount = 25

-- Whom it follows.
local thing = SceneObject("somebody").Transform
thing.Position = Vector3(3, 0, 4)
rig:SetFollowTarget(thing, Vector3(0, 20, 77), false, ConsiderAxis.Y)
is(rig:IsFollowTarget() and rig.bFllowUpTarget and rig.followTarget, thing)
is(rig.considerFollowAxis, ConsiderAxis.Y)
Test.Frames(240)
is(math.abs(rig.Position.x - 3) < 0.1 and math.abs(rig.Position.z - 81) < 0.1, true)
rig:SetForceFoolowState(true)
rig:ResetFollowInfo()
is(rig:IsFollowTarget(), true)
rig:ResetForceFollowInfo()
is(rig:IsFollowTarget(), false)
rig:SetFollowTarget(thing)
at(0, 20, 77)(rig.followOffset)
rig:ResetForceFollowInfo()
rig:SetFollowPosition(thing, Vector3(1, 2, 3), ConsiderAxis.None)
at(4, 2, 7)(rig.Position)
is(rig:IsFollowTarget(), false)

-- Other views, and back.
rig:SetCameraViewPos(Vector3(1, 50, 2), Vector3(30, 180, 0), 20)
at(1, 50, 2)(rig.Position)
is(rig.CurZoomAmount, 20)
rig:EnableDebugCamera(Vector3(7, 8, 9), Vector3(10, 20, 0), 15, -1)
is(rig.bDebugParam and not rig.BPropeLook, true)
at(7, 8, 9)(rig.Position)
rig:DisableDebugCamera(-1)
at(1, 50, 2)(rig.Position)
is(rig.bDebugParam, false)
rig:EnableDebugCamera(Vector3(7, 50, 9), Vector3(30, 180, 0), 15, 8)
is(rig.BPropeLook, true)
Test.Frames(90)
is(rig.BPropeLook, false)
rig:DisableSpecDebugCamera(Vector3(2, 50, 3), Vector3(38, 180, 0), 25, -1)
at(2, 50, 3)(rig.Position)
local editor = CameraData()
editor.position, editor.rotation, editor.defaultFov, editor.maxZoomAmount = Vector3(0, 80, 60), Vector3(60, 180, 0), 40, 60
rig:EnableOtherCameraData(editor)
is(rig.IsOtherCameraData and rig.CameraFov, 40)
at(0, 80, 60)(rig.Position)
rig:DisableOtherCameraData()
is(rig.IsOtherCameraData, false)
at(2, 50, 3)(rig.Position)
rig:CacheFovBeforeFollowTarget(true)
rig.Position = Vector3(0, 0, 0)
rig:RestoreBeforeCameraInfo()
at(2, 50, 3)(rig.Position)
rig.Rotation = Vector3(45, 180, 0)
at(45, 180, 0)(rig.rotationTransform.LocalEuler)

for axis, along in pairs { WorldX = { 1, 0, 0 }, WorldY = { 0, 1, 0 }, WorldZ = { 0, 0, 1 }, ObjectX = { 1, 0, 0 } } do
  rig.rotationAxis = E_RotationAxis[axis]
  at(unpack(along))(rig:GetRotationAxis())
end

-- What scripts may set and hear.
local moves = 0
local function hear() moves = moves + 1 end
rig:add_OnPanMove(hear)
rig:remove_OnPanMove(hear)
rig.onGesturePinchValueChange = function() end
rig.onGesturePinchValueChange = nil
is(rig.IsInDrag or rig.IsInZoom or rig.IsMoveBuilding or rig.bMovingBuilding or rig.bDebugFollow, false)
is(rig.IgnoreTouchOnUI and not rig.isTouchOnUI, true)
rig.followSmooth, rig.defaultFollowRefY, rig.axisFollowDistance, rig.rotationSensitivity, rig.rotaionSmoothSpeed = 1, 2, 3, 4, 5
is(rig.followSmooth + rig.defaultFollowRefY + rig.axisFollowDistance + rig.rotationSensitivity + rig.rotaionSmoothSpeed, 15)
rig.distance, rig.targetAngle, rig.DefaultOrthoSize = 6, 7, 8
is(rig.distance + rig.targetAngle + rig.DefaultOrthoSize, 21)
is(rig.zoomMethod, ZoomMethod and ZoomMethod.Position or rig.zoomMethod)
rig:Disable()
is(rig.Object.Active, false)
rig:Enable()
is(rig.Object.Active, true)
