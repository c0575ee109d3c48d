-- The scripts' own host. There is one state, which no script can end.
local manager = World.Find("GameManager"):Get("LuaManager")
is(manager.isInitEnv, true)
fails(manager.InitLuaEnv, manager)
fails(manager.Close, manager)
fails(manager.InitStart, manager)
fails(manager.DoFile, manager, "Missing")
manager:AddLuaBundle("missing")
manager:DoString("answer = 42")
is(answer, 42)
Answers = { Two = function(a, b) return b, a end }
is(manager:CallFunction("Answers.Two", 1, 2)[0], 2)
is(manager:CallFunction("Answers.None"), nil)
manager:LuaGC()

is(LuaHelper.GetType("BuildData"), BuildData():GetType())
is(LuaHelper.GetType("NoSuchClass"), nil)
local heard
LuaHelper.OnCallLuaFunc("a\0b", function(bytes) heard = bytes end)
is(heard, "a\0b")
LuaHelper.OnJsonCallFunc("{}", function(text) heard = text end)
is(heard, "{}")
