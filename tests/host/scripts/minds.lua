-- The minds of fighters: scripts start and stop them, and strike poses with them.
local actions, strike = Test.MakeField(), E_AIFSMState
local function fighter(name, kind, uid)
    local thing = SceneObject(name)
    thing.Transform.Position = Vector3(9, 0, 9)
    local mind = thing:Add(kind)
    mind:Init(uid, 1, E_UnitType.None)
    return mind, thing
end

local disciple, body = fighter("disciple", "QVPlayerAIController", "d1")
is(disciple.uuid .. disciple.setUpPos .. disciple.cacheTranform.Name, "d11disciple")
is(disciple.holdGridIndex, disciple.initHoldIndex)
disciple:OnStart()
disciple:Enable()
is(body.Tag .. disciple.unitType .. disciple.objectType, "CombatPlayer" .. E_UnitType.Player .. E_ObjectType.Player)

-- what he knows
local record = PlayerData()
record.uid = "d1"
record:AddSkills("11,12")
disciple:SetActionList(actions, record)
is(disciple.m_skillIds[0], 11)
is(disciple.unitActionDataList ~= nil, true)
disciple.m_skillIds = nil
disciple:ReloadSkillData()
is(disciple.SkillMgr ~= nil and disciple.SharingBlackboard ~= nil and disciple.AIFSMMgr ~= nil, true)
is(disciple:GetFirstFireSkillSetpData(), nil)
is(disciple:TryGetPlayerData("d1"), false)
is(disciple:TryGetEnemyPlayerData("d1"), false)
disciple.isPVP = true
is(disciple:GetFriendlySetUpData() ~= disciple:GetEnemySetUpData(), true)
is(disciple:GetSkillDamages(11), nil)
is(disciple:GetSkillDamagesByTarget(11, 7, body.Transform), nil)
is(disciple:OnStartCalcuSkillDamage(1, nil, nil) ~= nil, true)

-- where he goes
local arrived = 0
disciple.onFinishPathCallback = function() arrived = arrived + 1 end
is(disciple:IsPathfinding(), false)
disciple:SetMoveSpeed(3)
is(disciple.moveToTarget.speed, 3)
disciple:MoveToTarget(Vector3(5, 0, 9))
Test.Frames(90)
is(arrived, 1)
disciple.onFinishPathCallback = nil
for _, go in ipairs {
    function() disciple:ChangeMoveToTargetState(Vector3(9, 0, 9)) end, function() disciple:ChangeMoveToTargetStateByIndex(23) end,
    function() disciple:MoveToTargetSetUp(3, 3) end, function() disciple:MoveToTargetSetUp(23, 1, 1) end,
} do
    go()
    Test.Frames(2)
    is(disciple.fsmState, strike.MoveTarget)
end
disciple:StopNav()
disciple:OnMoveTargetEnd(strike.MoveTarget)
disciple:SetFollowTargetInfo(nil, 1, 1)
is(disciple:GetPatrolPoint().x + disciple:GetRandomPatrolPoint().x, 0)

-- what he rides
local crane = SceneObject("crane").Transform
disciple:SetCombatRideInfo(crane)
is(disciple.moveToTarget.cacheTransform, crane)
disciple:SetCombatRideInfo(crane, nil)
disciple:ClearCombatRideInfo()
is(disciple.moveToTarget.cacheTransform, body.Transform)
is(disciple.rideAnimator, nil)
is(disciple.animator, nil)

-- how it ends
disciple:StopAttackAction()
is(disciple.IsForceStopAttack and disciple.IsCanAttack and disciple:IsCanBreakSkill(), true)
disciple:ManualNofityEnterCombat()
disciple:DelayBrcaostStartCombat()
is(disciple.IsForceStopAttack or disciple.IsPauseCombat or disciple.IsLandification, false)
disciple:UpdateAttackSpeed()
is(disciple.CoolingAttackSpeed, 0)
disciple:DoHitThing(nil, false)
disciple:RecvDamage(1)
disciple:AddBuffDamage(Test.MakeStone())
is(disciple.IsLandification, true)
disciple:RemoveBuffDamge()
Test.Frames(40)
is(disciple.IsLandification, false)
disciple:ChangeState(strike.Meditate, nil)
disciple:ChangeState(strike.CombatVictory, "shengli")
is(disciple.preFsmState, strike.Meditate)
disciple:MonoUpdate()
disciple:MonoLateUpdate()
is(disciple.fsmState, strike.CombatVictory)
disciple:DoDeadThing()
is(disciple.IsDead, true)

for kind, tag in pairs { QVMonsterAIController = "Enemy", QVWorldBossAIController = "Enemy", QVRobotAIController = "Robot" } do
    local other, thing = fighter(kind, kind, kind)
    Test.Frames(1)
    is(thing.Tag, tag)
    other:ManualNofityEnterCombat()
    other:ChangeState(strike.CombatFailure, nil)
    Test.Frames(1)
    is(other.fsmState, strike.CombatFailure)
end
