-- Clocks and addresses.
local before = Util.GetTime()
Test.Frames(30)
is(Util.GetTime() - before, 1000)
is(Util.GetLocalIPByConnect(), "")
is(Util.GetLocalIPs()[0]:match("^%d+%.%d+%.%d+%.%d+$") ~= nil, true)

Test.SetNetwork(0)
is(Util.NetAvailable or Util.IsWifi or Util.IsNet, false)
Test.SetNetwork(1)
is(Util.NetAvailable and Util.IsNet and not Util.IsWifi, true)
Test.SetNetwork(2)
is(Util.NetAvailable and Util.IsWifi and not Util.IsNet, true)

-- The log has its own switch, which works on the engine's log as well.
Util.EnableDebugLog(true)
Test.TakeLog()
Util.Log("one")
Util.LogWarning("two")
Util.LogError("three")
is(Test.TakeLog():gsub("%[%d%d:%d%d:%d%d%]", "at"), "at one\nat two\nat three")
Util.EnableDebugLog(false)
Util.Log("nobody hears this")
is(Test.TakeLog(), "")
Util.EnableDebugLog(true)

-- The game stands still while it connects again.
Util.StartReConnecting(true)
is(Clock.Scale, 0)
Util.StartReConnecting(false)
is(Clock.Scale, 1)

-- A logout clears the player's data.
QVGlobalData.Instance.charName = "青云"
Util.ReturnBackLogin()
is(QVGlobalData.Instance.charName, "")

local thing = SceneObject("thing")
is(Util.DictGetValue(Test.Things("a", thing), "a"), thing)
is(Util.DictGetValue(Test.Things("a", thing), "b"), nil)
is(Util.DictGetValue(nil, "a"), nil)
is(Util.IsUserdataBeRemove(thing), false)
Util.CollectGC()
Util.CollectLuaGC()
Util.ClearMemory()

-- A picture of the screen, inside the folder for pictures alone.
local picture
Util.ScreenCapture("shot", 0, 0, 64, 64, 64, 64, 0, function(path) picture = path end)
Test.Frames(5)
is(picture:match("/ShareData/shot%.png$"), "/ShareData/shot.png")
is(Util.IsExistFile(picture), true)
Util.ScreenCapture("../../shot", 0, 0, 64, 64, 64, 64, 0, function(path) picture = path end)
Test.Frames(5)
is(picture, "")

-- Crash reports, from the time when their writer has been started.
Util.ReportException("Early", "nobody", "listens")
is(Test.CrashReports(), "")
Util.SetCrashReportUserId("u7")
Util.ReportException("ScriptError", "no such panel", "Main.lua:3")
is(Test.CrashReports():match('user "u7" ScriptError: no such panel\nMain.lua:3') ~= nil, true)

Util.QuitGame()
is(Test.IsQuitting, true)
