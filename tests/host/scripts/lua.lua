-- The scripts' own manager.
local manager = World.Find("GameManager"):Get("LuaManager")
is(manager.isInitEnv, true)
manager:DoString("Answer = 42 function Sum(...) local sum = 0 for _, value in ipairs { ... } do sum = sum + value end return sum, 'done' end")
is(Answer, 42)
local results = manager:CallFunction("Sum", 1, 2, 3)
is(results.Count, 2)
is(results[0] .. results[1], "6done")
is(manager:CallFunction("Nobody", 1), nil)
fails(manager.DoFile, manager, "Nope")
manager:AddLuaBundle("lua.nope")
is(Test.TakeLog():find("LuLoader.AdddBundle-->lua.nope", 1, true) ~= nil, true)
manager:LuaGC()

-- What would end the running script, or start it twice, is refused.
fails(manager.Close, manager)
fails(manager.InitLuaEnv, manager)
fails(manager.InitStart, manager)
is(manager:CallFunction("Sum", 4)[0], 4)

-- Functions that the host calls once.
is(LuaHelper.GetType("SceneManager"), typeof(SceneManager))
is(LuaHelper.GetType("BuildData"), BuildData():GetType())
is(LuaHelper.GetType("Nobody"), nil)
local heard = {}
LuaHelper.OnCallLuaFunc("a\0b", function(data) heard[1] = data end)
LuaHelper.OnJsonCallFunc("{}", function(text) heard[2] = text end)
is(heard[1] .. heard[2], "a\0b{}")
is(Test.TakeLog():find("OnJsonCallback data:>>{} lenght:>>2", 1, true) ~= nil, true)
