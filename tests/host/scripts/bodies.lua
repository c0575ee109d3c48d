-- The bodies of fighters, and of those who only stand about.
Test.MakeField()
local function body(kind, mind)
  local thing = SceneObject(kind)
  SceneObject('Model', thing.Transform):Add('Animator')
  if mind then thing:Add(mind) end
  return thing:Add(kind), thing
end
local function record(uid, name)
  local new = PlayerData()
  new.uid, new.name, new.StartHP = uid, name, 100
  return new
end

-- each kind knows its side
for kind, side in pairs {
  MonsterCombatCtrl = 'Monster', WorldBossCombatCtrl = 'Monster', PlayerCombatCtrl = 'Player', RobotCombatCtrl = 'Robot',
  NpcCombatCtrl = 'Npc', RambleNpcCombatCtrl = 'Npc',
} do
  local unit = body(kind)
  unit.UnitType = E_UnitType.None
  unit:OnAwake()
  is(unit.UnitType, E_UnitType[side])
end

-- a disciple, his life, and what he says
local disciple, thing = body('PlayerCombatCtrl', 'QVPlayerAIController')
disciple:Init(record('d1', '林'), E_ObjectType.None, true)
disciple:OnStart()
is(disciple.uuid .. disciple.unitData.name .. disciple.objectType, 'd1林' .. E_ObjectType.Player)
is(disciple.CurAnimtor ~= nil and disciple.aiController ~= nil, true)
disciple:InitHeadInfo()
disciple:ShowHead()
disciple:ResetHP(80, 100)
disciple:ManualUpdateHP(30, 1)
is(disciple.hp .. '/' .. disciple.maxHp, '50/100')
disciple:OnReceiveObjectDamage(Test.MakeHit('d1', 20))
disciple:OnReceiveObjectDamage(Test.MakeHit('d2', 20))
is(disciple.hp, 30)
disciple:StartDialog(0, 5, 1)
disciple:UpdateSpecDialog('你好', 2)
disciple:StopDialog()
disciple:OnRideMoveEnd(1, Vector3(-1, -1, -1), nil)
is(thing.Transform.Parent, nil)
disciple:DoDeadThing()
is(disciple.hp, 0)
disciple:DelayHideObj()
is(thing.Active, false)

-- somebody with a sign
local person, holder = body('NpcCombatCtrl')
person:Init(record('n1', '玄清'), E_ObjectType.Npc, false)
person.m_minRandomIdleTime, person.m_maxRandomIdleTime, person.showCtrlIndex = 1, 2, 1
person.isScaleIgnoreCameraZoom, person.isOnlyStory_ui3d, person.titleUrl = true, false, ''
person:StartIdleAction()
person:Show3dUI()
is(person.uiPanel_3d, nil)
person.packName_3d, person.comName_3d = 'Sample', 'Main'
person.ui3d_pos, person.ui3d_rot, person.ui3d_scale = Vector3(0, 3, 0), Vector3(0, 0, 0), Vector3(1, 1, 1)
person:Show3dUI()
is(person.uiPanel_3d.Object.Transform.LocalPosition.y, 3)
person:RefreshUI3dInfo('总管', '')
person:Hide3dUI()
person:Destroy3dUI()
is(person.uiPanel_3d, nil)
local wanderer, road = body('RambleNpcCombatCtrl')
road:SetActive(false)
wanderer:StartRambleAction(nil, nil, 2, false)
wanderer:StopExcuteAI()

-- straight to a point
local walker, walking = body('SimpleMoveToTarget')
local came
walker.moveSpeed, walker.rotSpeed, walker.stopDistance, walker.destionGridIndex = 5, 10, 0.1, 7
walker.targetRotX, walker.targetRotY, walker.targetRotZ = -1, 90, -1
walker.OnStartPath = function() came = 'begun' end
walker.OnFinishPath = function(cell, turn) came = came .. cell .. turn.y end
walker.OnStopPath = function() came = 'stopped' end
walker:StartMove(Vector3(0, 0, 1), false)
is(walker.destination.z, 1)
Test.Frames(30)
is(came, 'begun790')
walker:StopMove()
is(came, 'stopped')

-- round what is in the way
local mover, moved = body('MoveToTargetPos')
moved.Transform.Position = Vector3(9, 0, 9)
mover.speed, mover.angularSpeed, mover.arriveDistance, mover.isDebug = 4, 100, 0.2, false
is(mover.IsCanSearchPath and mover.AISeeker ~= nil and mover:IsValidPosition(Vector3(5, 0, 9)), true)
is(mover:HasPath(), false)
mover:StartNav(Vector3(5, 0, 9))
is(mover:HasPath(), true)
Test.Frames(10)
is(mover.targetPos.x, 5)
is(mover.maxWaypoint > 1 and mover.currentWaypoint > 0 and mover:GetCurrentPath() == mover.path, true)
is(mover:GetPositionByWaypoint(0).x, 9)
is(mover.targetAngle, -90)
is(mover:HasArrived(), false)
mover:StopPath(false)
is(mover:HasArrived(), true)
is(mover:SetDestination(Vector3(9, 0, 9)), true)
mover:UpdateRotation(Vector3(9, 0, 20))
is(math.abs(moved.Transform.Euler.y) < 60, true)
mover:FinishPath()
mover:OnReset()
is(mover:Velocity().x + mover.speed, 1.5)

-- a table with one seat
local table = SceneObject('table')
SceneObject('seat', table.Transform)
local seats = table:Add('ImmBanquestCtrl')
seats:InitBanquestMember(0, nil)
seats:AddNewMember(true, 5)
is(seats.curJoinMember, 2)
seats:Clear()
