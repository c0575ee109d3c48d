-- Fights that the server has decided.
DataTableManager = { GetData = function(id, name) return name == "SceneTemplate" and id == 101 and { nSceneType = 1 } or nil end }
Test.EnterSchool()
local function told() return table.concat(Util.GetSchoolQieCuoInfo():ToTable(), " ") end

-- A dungeon: it is won when a disciple is left.
local function round(id, from, to) return { m_my_coatard_info = { { m_sb_coatard_id = id, m_sh_coatard_start_hp = from, m_sh_coatard_end_hp = to } }, m_enemy_coatard_info = {} } end
Util.OnNotifyTranscirptBattleConfirmenemyResult({ m_roundReport = { round(7, 9, 5), round(7, 5, 5) } }, 2)
Util.ForceEndSchoolBattleRound()
Util.ForceEndSchoolBattleRound()
Util.OnNotifyTranscirptBattleConfirmenemyResult({}, 0)
Util.ClearSchoolBattleData()

-- Reports with parts missing end half-way.
Util.OnNotifySchoolbattleConfirmenemyResult({}, nil, 0, 0)
Util.OnNotifySchoolbattleConfirmenemyResult({ m_charBrief = { name = "云隐", char_oid = 5 } }, nil, 3, 0)
Util.OnNotifyDiffSchoolbattleConfirmenemyResult({ charFightReport = {} }, nil, 1, 1, 0)
Test.TakeLog()
is(told(), "")
is(Test.TakeLog():match("挑战的队伍不存在:(%-?%d+)"), "-1")

-- Without rounds and disciples there is still somebody to look at.
Util.OnNotifySchoolbattleConfirmenemyResult({
    m_bWin = true, m_charBrief = { name = "云隐", face_id = 3, level = 12, charfightval = 2^40, fbcoatardfightvalue = 8, char_oid = 4000000000 },
    m_charCoatardsBrief = { { m_coatard_brief_id = 1 } },
}, nil, 0, 0)
is(told(), "1 4000000000 云隐 1099511627776 12 3 8")

Util.OnStartEnterSceneCombat({ sceneType = 10, sceneId = 5003, rowSetpNum = 3, posX = 1, posY = 2, posZ = 3, rotX = 0, rotY = 0, rotZ = 0, fielView = 4 })
is(LuaHelper.GetSceneManager().sceneID, 5003)
Util.UIFXAnimPlayComplete(false)
is(Clock.Scale, 1)
Util.UIFXAnimPlayComplete(true)
is(Clock.Scale, 2)
Util.BackMainScene(101)
is(Clock.Scale, 1)
is(LuaHelper.GetSceneManager().prevSceneID, 5003)
Util.BackMainScene(102)
is(Test.TakeLog():match("找不到:102  prevId:101") ~= nil, true)
