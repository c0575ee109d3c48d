-- Everybody in a scene hangs below one of seven roots, which scripts may exchange.
local spawner = LuaHelper.GetSpawnerManager()
is(spawner.replisomeGroup, nil)
Util.LoadSpecNpc {}
for _, name in ipairs { "npcGroup", "specNpcGroup", "spawnGroup", "monsterGroup", "playersGroup", "robotsGroup" } do
  local before, own = spawner[name], SceneObject(name)
  is(before.Name:lower(), name == "robotsGroup" and "robotgroup" or name:lower())
  spawner[name] = own
  is(spawner[name], own)
  spawner[name] = before
end
is(spawner:GetSpawnerNPCGo("nobody"), nil)

-- After a fight the winners cheer, and the others hang their heads.
Test.MakeField()
local function fighter(name, kind)
  local mind = SceneObject(name):Add(kind)
  mind:Init(name, 1, E_UnitType.None)
  mind:OnStart()
  mind:Enable()
  return mind
end
local disciple, robot, monster = fighter("d", "QVPlayerAIController"), fighter("r", "QVRobotAIController"), fighter("m", "QVMonsterAIController")
local won, lost = E_AIFSMState.CombatVictory, E_AIFSMState.CombatFailure
for _, case in ipairs { { true, true, won, lost, nil }, { false, true, lost, won, nil }, { true, false, won, nil, lost }, { false, false, lost, nil, won } } do
  for _, mind in ipairs { disciple, robot, monster } do mind:ChangeState(E_AIFSMState.Meditate) end
  spawner:SetCombatEndUnitState(case[1], case[2], "cheer", "sigh")
  Test.Frames(1)
  for i, mind in ipairs { disciple, robot, monster } do is(mind.fsmState, case[i + 2] or E_AIFSMState.Meditate) end
end

-- Those who are at the wave already fight at once.
local fights = 0
CombatManager = { OnStartEnterCombat = function() fights = fights + 1 end }
QVGlobalData.Instance.riskBornWavePoint = 2
spawner:StartMoveWavePoint(2, 2)
is(QVGlobalData.Instance.riskBornWavePoint, 0)
