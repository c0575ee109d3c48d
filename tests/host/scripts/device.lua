-- What the host says about the device, and handles that lead nowhere any more.
local phone = Phone.Start()
phone:Set("GetMacAddress", "02:00")
is(Util.GetMacAddress(), "02:00")
is(Util.GetDeviceIndentifier(), Util.GetSdkDeviceIndentifier())
is(Util.IsPermissionGranted("camera", true), false)     -- nobody answers
phone:Set("IsPermissionGranted", true)
is(Util.IsPermissionGranted("camera", false), true)
is(phone:TakeCalls(), "GetMacAddress() IsPermissionGranted(camera|True) IsPermissionGranted(camera|False)")

Util.DisableABAutoUnload(true)
is(Util.IsDisableABAutoUnload(), true)
Util.DisableABAutoUnload(false)
Util.UnloadUnuseAssetBundle("BuildABs/Shader/Shader", false)
is(LuaHelper.GetResManager():IsABLoadComplete("BuildABs/Shader/Shader"), false)

local gone, stays = SceneObject("gone"), SceneObject("stays")
LuaHelper.GetPanelManager():AddPackage("Sample", nil, false)
local panel = LuaHelper.GetPanelManager():CreateObj("Sample", "Main")
gone:DestroyNow()
Util.ClearDestroyComponent(-1)
is(IsNull(gone) and not IsNull(stays) and not IsNull(panel), true)
panel:Dispose()
for _ = 1, 40 do Util.ClearDestroyComponent(30) end
is(IsNull(panel) and not IsNull(stays), true)
