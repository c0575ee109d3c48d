-- Managers by name.
is(LuaHelper.GetSceneManager(), World.Find("GameManager"):Get("SceneManager"))
for _, getter in ipairs { "GetPanelManager", "GetNetManager", "GetSoundManager", "GetSpawnerManager", "GetSdkMananger", "GetPlayerAIManager", "GetGameManager" } do
    is(LuaHelper[getter]() ~= nil, true)
end
is(LuaHelper.GetResManager() ~= nil and LuaHelper.GetDataTableManager() ~= nil and LuaHelper.GetDeviceManager() ~= nil, true)
Test.Frames(1)
is(Util.GetDeviceStatusBarHeight(), 0)
is(Util.GetDeviceSafeArea().width, 1334)

-- A component's share of the frame.
local timer = Test.AddTimer()
timer.isReqUpdate, timer.isReqLateUpdate, timer.isReqFixedUpdate = false, true, true
is(timer.isReqLateUpdate and timer.isReqFixedUpdate and not timer.isReqUpdate, true)
timer:MonoUpdate()
timer:MonoLateUpdate()
timer:MonoFixedUpdate()

-- Records that are called once in each interval.
local record = TimerInfo.New("Counter", Test.AddCounter())
is(record.className .. record.target.Name, "Countercounter")
timer:AddTimerEvent(record)
timer:StopTimer()
timer:StartTimer(1)
Test.Frames(45)
is(record.tick, 2)
timer:StopTimer()
timer:StartTimer(0.5)
is(timer.Interval, 0.5)
timer:StopTimerEvent(record)
is(record.stop, true)
Test.Frames(30)
is(record.tick, 2)
timer:RemoveTimerEvent(record)
is(record.delete, true)
timer:ResumeTimerEvent(record)
is(record.delete, false)
