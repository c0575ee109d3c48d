-- Every field of the records keeps what scripts write into it.
local function keeps(record, values)
  for field, value in pairs(values) do
    record[field] = value
    if record[field] ~= value then error(field .. " became " .. tostring(record[field]), 2) end
  end
end
local function numbers(names)
  local values, number = {}, 0
  for name in names:gmatch("[%w_]+") do
    number = number + 1
    values[name] = number
  end
  return values
end
local function flags(names)
  local values = {}
  for name in names:gmatch("[%w_]+") do values[name] = true end
  return values
end

local disciple = PlayerData()
is(disciple.unitType, 1)
keeps(disciple, numbers [[.gridIndex .aiType .appointPosition .raceType .healCompleteTime .excuteTime .strength .exp .boundaryLevel .schoolType .coinCount
  .curSceneId .fightValue .mountModelId .spellpointCnt .spellpointCompletetime .lastStageId .recoverTimes .fairymagicCnt .animalId .finalAttrQualitySum
  .revengeBattleRecoverTimes .lastGuildBattleId .guildBattleRecoverTimes .coatardLastSchoolparty .m_coatard_last_expellroundid
  .m_coatard_expell_recover_times .coatardAddperSkill1Id .coatardAddperSkill2Id .coatardAddperSkill3Id .coatardAddperSkill4Id .coatardAddperSkill5Id]])
keeps(disciple, flags [[.isInitOnline .isExistTeam .normalBattleTodayState .revengeBattleTodayState .isTeamIgnoreSpecAI .isRideCombat .isShowPercentBar .isHasHandleNeed]])
keeps(disciple, { uid = "c1", name = "{0}", secondName = "剑痴" })
is(disciple.attribute ~= disciple.addBuffAtt, true)
is(disciple.CoatardFinalSilveroutput + disciple.CoatardFinalLingguoutput + disciple.CoatardFinalLingguconsume + disciple.CoatardFinalKnockvalue, 0)
is(disciple.StartHP, disciple.fightValue)
disciple.StartHP = 500
is(disciple.m_startHP, 500)
disciple:AddSkills("1,,2,")
is(disciple.skillIds[0] + disciple.skillIds[1] + disciple.skillIds.Count, 5)
disciple:AddSkills("null")
is(disciple.skillIds.Count, 2)
is(disciple:ToString():find("弟子uuid:c1   名称：{0}", 1, true), 1)
local copy = disciple:Clone()
is(copy.uid .. copy.aiType .. copy.strength, "c10" .. disciple.strength)
disciple:ClearData()
is(disciple.uid .. disciple.strength .. disciple.secondName, "c10")
is(disciple.coatardAddperSkill5Id > 0, true)
disciple:Destroy()

local robot = RobotData()
keeps(robot, numbers ".weaponId .protectId .trumpId")
is(robot.unitType, 4)
local person, place = NpcData(), SceneObject("place")
keeps(person, { gridIndex = 3, ["parent"] = place.Transform })
person.position, person.rotation, person.scale = Vector3(1, 2, 3), Vector3(0, 90, 0), Vector3(2, 2, 2)
is(person.position.z + person.rotation.y + person.scale.x, 95)
is(person:ToString():find("NPC ID:0", 1, true), 1)

local build = BuildData.CreateObject()
keeps(build, numbers [[.charOid .tempId .gridIndex .cusGridIndex .rotationAngle .cusRotationAngle .rowCount .columCount .completeTime .farmlastproducetime
  .produceTime .farmseedid .farmseedcnt .storage .modelId .payavisitCharOid .buildCategory .buildTypeId .buildState]])
keeps(build, flags ".cansteal .isPayavisit .isNotCanMove .isTemplateLayout .isStorage")
build.scale = Vector3(2, 2, 2)
is(build:Clone().rotationAngle, build.rotationAngle)
is(type(build:ToString()), "string")
is(BuildData.HasObject(build), false)
BuildData.ReclaimObject(build)
is(BuildData.HasObject(build), true)
is(build.scale.x + build.storage, 1)
BuildData.ClearPool()
is(BuildData.HasObject(build), false)
is(BuildData.LockedArea + BuildData.WallGroup + BuildData.StoredFrom, -1 - 100 - 9999)

-- Who stands where in a team, who leads it, and how many they are.
local team = PlayerTeamInfo()
keeps(team, numbers ".teamId .battleType .durationTime .startGatherTime .sceneId")
keeps(team, flags [[.isStartOff .isStartCollect .isRecall .isReqCreateReality .isReality .isFirstTran .isSortRace .isReqSettlement .isSettlement .isTemp .isDataChanged]])
keeps(team, { teamName = "first" })
team:Reset()
is(team.teamId .. team.teamName .. tostring(team.isTemp), "-1false")
team:AddTeamMember("a", 1)
team:AddTeamMember(2, "c", 4)
team:ReplaceTeamMember(3, "d", 2)
is(table.concat(team:GetMemberList():ToTable(), ","), "a,,c,d,,")
is(team.m_posUuidList, team:GetMemberList())
is(team.memberCount .. team.leadUuid, "3a")
is(team:GetPos("c") * 10 + team:GetRealityPos("c"), 32)
is(team:IsExistInTeam("d") and team:IsLeadTeam("a") and not team:IsCanJoinTeamByRace(4), true)
is(team:ReplaceRacePosInfo("c", 3) and not team:ReplaceRacePosInfo("x", 3), true)
team:SortRacePos()
is(table.concat(team:GetMemberList():ToTable(), ","), "d,,a,c,,")
is(team.m_racePosList[0], 2)
team:RemoveTeamMember("a")
team:SetLead("c")
is(team:GetLeadUuid(), "c")
team:RemoveTeamMemberByPos(3)
is(team.memberCount .. team:GetLeadUuid(), "1d")
team:InitMemberPosLength(2)
is(team:GetMemberList().Count, 2)
team:InitInfo()
is(team:GetMemberList().Count, 6)
is(team.IsAtHome, false)
team:Destroy()
