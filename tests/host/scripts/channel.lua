-- The channel: what it is asked, and what the game makes of each of its answers.
local sdk = LuaHelper.GetSdkMananger()
local phone = Phone.Start()
local heard = {}

-- Whatever the host calls is written down with its arguments.
local function listen(name, functions)
    _G[name] = {}
    for key in functions:gmatch("%w+") do
        _G[name][key] = function(...)
            local words = {}
            for i = 1, select("#", ...) do words[i] = tostring((select(i, ...))) end
            heard[#heard + 1] = name .. "." .. key .. "(" .. table.concat(words, "|") .. ")"
        end
    end
end
listen("LoginEvent", "OnInitSdkResult SendLoginFromSDK LoginSDKFailure OnLogoutGameFromSDK ShowExitDialog OnQueryAddictionResult "
    .. "OnRealNameAuthResult OnOpenQuestionSuccess OnOpenQuestionError")
listen("Game", "OnActivityResume OnReqPermissionResult OnPayResult OnCancelBuyProduct ReqQuickBuyRMBGoods")
listen("LoadingTipCtrl", "Open Close")
listen("GameUtils", "ShowQueText")
listen("RechargeCtrl", "PayFail")

local function says(message, text, expected)
    phone:Say(message, text)
    is(table.concat(heard, " "), expected)
    heard = {}
end
local function asks(expected) is(phone:TakeCalls(), expected) end

-- Before the channel is there nothing happens.
is(sdk.ChannelId, -100)
is(sdk.UserID .. sdk.UserToken .. sdk.GetServerListId, "")
is(sdk.IsLoginFromSDK or sdk.IsHasQuestion or sdk.IsChannelHasExitDialog or sdk:IsLogingSDK() or sdk:IsFunctionSupported(1), false)
sdk:LoginSDK()
sdk:UpdateRoleLevel(3, 0)
Util.UpdateRoleLevel(3)
asks("")

-- Login. A request before the channel has started is dropped.
Phone.StartChannel()
asks("setSdkListener(GameManager)")
sdk:LoginSDK()
asks("")
says("onInitFailed", '{"msg":"no network"}', "LoginEvent.OnInitSdkResult(false)")
says("onInitFailed", '{"msg":"half a letter: \\ud800"}', "LoginEvent.OnInitSdkResult(false)")
says("onInitSuccess", "", "LoginEvent.OnInitSdkResult(true)")
sdk:LoginSDK()
asks("requestLogin()")
is(Phone.Events(), "awaken_sdk")
says("onLoginFailed", "", "LoginEvent.LoginSDKFailure(nil)")
says("onLoginSuccess", "", "LoginEvent.SendLoginFromSDK(nil)")
is(sdk:IsLogingSDK(), false)
says("onLoginSuccess", "this is no JSON", "LoginEvent.SendLoginFromSDK(nil)")
is(sdk.UserID, "")
says("onLoginSuccess", '{"userId":9527,"userToken":"t0p","userName":"Ann"}', "LoginEvent.SendLoginFromSDK(nil)")
is(sdk.UserID .. " " .. sdk.UserToken, "9527 t0p")
is(sdk:IsLogingSDK() and sdk.IsLoginFromSDK, true)
says("onSwitchAccountSuccess", '{"userId":"2"}', "LoginEvent.OnLogoutGameFromSDK(nil)")
is(sdk.UserID, "9527")
is(Test.TakeLog():find("t0p"), nil)

-- Questions, age and the rest.
says("onQueryAddictionResult", "", "LoginEvent.OnQueryAddictionResult(-1|0)")
says("onQueryAddictionResult", '{"adult":"1","age":"x"}', "LoginEvent.OnQueryAddictionResult(1|0)")
says("onRealNameAuthResult", '{"adult":2,"age":30}', "LoginEvent.OnRealNameAuthResult(2|30)")
says("onOpenQuestionSuccess", "", "LoginEvent.OnOpenQuestionSuccess(nil)")
says("onOpenQuestionError", "{closed", "LoginEvent.OnOpenQuestionError({closed)")
says("onActivityResume", "", "Game.OnActivityResume(nil)")
says("onExitSuccess", "", "")
says("OnAndroidKeyBack", "", "")
GameManager.initialize = true
says("OnAndroidKeyBack", "", "LoginEvent.ShowExitDialog(nil)")
says("OnReqPermissionResult", "yes", "Game.OnReqPermissionResult(yes)")

sdk:ShowQuestion()
sdk:ShareById("7")
sdk:ShareByImagePath("/a.png")
sdk:EnterUserCenter()
sdk:RealNameRegister()
sdk:QueryAddiction()
sdk:SwitchAccountFromSDK()
asks("ShowQuestion() ShareById(7) ShareByImagePath(/a.png) enterUserCenter() requestRealNameAuth() queryAddiction() requestSwitchLogin()")
phone:Set("getChannelType", 12)
phone:Set("getServerListId", "s1")
phone:Set("IsHasQuestion", true)
is(sdk.ChannelId .. sdk.GetServerListId .. tostring(sdk.IsHasQuestion), "12s1true")
sdk:OpenQuestLogin(true)
sdk:ShowBindCertification()
sdk:ChangeAccount()
is(sdk:ShowSDKToolBar(true, 1) + sdk:ShowSDKToolBar(false, 1), 0)
is(sdk:IsWXSdkLogin(), false)
phone:TakeCalls()

-- Without a role no payment begins.
sdk:PayAndroid(1001, 6, "Gold", "a bag", "G0", "t", "s")
asks("")
is(heard[1], "Game.OnPayResult(1)")
heard = {}

-- What is empty in a role has its own word for the channel.
local role = GameRoleInfo()
role.gameRoleID, role.gameRoleName, role.partyId = "77", "Ann", "p"
sdk:EnterGame(role)
asks("requestUpdateRole(0||Ann|77|0||||p|0|||0|0)")
sdk:UpdateRoleLevel(30, 2)
asks("requestUpdateRole(0||Ann|77|0||30||p|0|||2|0)")
sdk:UpdateRoleVIP(4, 3)
sdk:UpdateRoleBalance(5, 4)
asks("requestUpdateRole(0||Ann|77|0|4|30||p|0|||3|0) requestUpdateRole(0||Ann|77|5|4|30||p|0|||4|0)")
Util.UpdateRoleLevel(31)
asks("requestUpdateRole(0||Ann|77|5|4|31||p|0|||0|0)")
sdk:UpdateRole(nil)
asks("")
local whole = GameRoleInfo()
whole.serverName, whole.serverID, whole.gameRoleName, whole.gameRoleID, whole.gameRoleBalance = "server", "1", "role", "2", "3"
whole.vipLevel, whole.gameRoleLevel, whole.partyName, whole.partyId, whole.roleCreateTime = "4", "5", "party", "6", "7"
whole.gameRoleGender, whole.gameRolePower, whole.dataType, whole.levelUpTime = "8", "9", "10", "11"
whole.professionId, whole.profession, whole.partyRoleId, whole.partyRoleName, whole.friendlist = "-", "-", "-", "-", "-"
sdk:UpdateRole(whole)
asks("requestUpdateRole(1|server|role|2|3|4|5|party|6|7|8|9|10|11)")
sdk:CreateRole(role)
phone:TakeCalls()

-- A purchase, with each end it can have.
sdk:PayAndroid(1001, 6, "Gold", "a bag", "G1", "12:00", "signed")
is(Test.Stored("vrek__PayTranInfo"), "1001,Gold")
asks("getChannelType() requestPay(1001|Gold|a bag|5|G1||77,1001|6|6|1|nil|nil|Ann|77|4|31|12:00|signed)")
says("onPayFailed", "", "Game.OnPayResult(1)")
says("onPayUnknown", "[1]", "Game.OnPayResult(-10)")
is(sdk.cpOrderId, "G1")
says("onPaySuccess", '{"orderId":"T1"}', "Game.ReqQuickBuyRMBGoods(T1|G1|9527|1001|quick)")
sdk:NotifyBuyProductResult(true)
sdk:PayIOS(1002, 8, "Jade", "", "G2", "", "")
asks("getChannelType() requestPay(1002|Jade||5|G2||77,1002|8|8|1|nil|nil|Ann|77|4|31||)")
says("onPayCancel", "", "Game.OnCancelBuyProduct(nil)")
says("SendPayFailFromSDK", "", "RechargeCtrl.PayFail(nil)")
sdk:OnRecvPayResult("what?")
is(heard[1], "Game.OnPayResult(-10)")
heard = {}

-- What was paid and never came is asked for again.
sdk:CheckReplcaceOrder("")
sdk:CheckReplcaceOrder("1003,Pearl")
sdk.cpOrderId = "G3"
sdk:OnRecvPayResult("0")
sdk:StartSendReplcaceOrder("T4", "G4", "9527, 1004 ")
sdk:StartSendReplcaceOrder("T5", "G5", "no product")
says("PayProductId", " x ", "Game.ReqQuickBuyRMBGoods(|G3|9527|1003|quick) Game.ReqQuickBuyRMBGoods(T4|G4|9527|1004|quick)")
sdk:OnRecvPayResult("0")
is(heard[1], "Game.ReqQuickBuyRMBGoods(|G4|9527|0|quick)")
heard = {}

-- An order of the other shop on the phone.
local fields = "<partnerid>a</partnerid><prepayid>b</prepayid><noncestr>c</noncestr><timestamp>d</timestamp><sign>e</sign>"
Util.OnRecvPlaceOrderResult("<xml><out_trade_no>T6</out_trade_no>" .. fields .. "<package>f</package></xml>")
asks("WeChaPay(a|b|c|d|e|f)")
for _, broken in ipairs { "", "<xml>", "<xml>" .. fields .. "</xml>", "<!DOCTYPE x [<!ENTITY a 'b'>]><xml>&a;</xml>" } do
    Util.OnRecvPlaceOrderResult(broken)
end
asks("")
is(table.concat(heard, " "), ("Game.OnPayResult(1) "):rep(4):sub(1, -2))
heard = {}

-- Login through the other program.
for code, text in pairs { ["-2"] = "微信授权取消", ["-4"] = "用户拒绝授权", ["-1"] = "微信授权登录失败" } do
    says("LoginWXFail", code, "LoadingTipCtrl.Close(nil) GameUtils.ShowQueText(" .. text .. ")")
end
local function asksForToken(answer)
    local address = Test.StartWeb(answer)
    phone:Say("GetWXToken", address .. "?secret=s3c")
    phone:Say("GetWXToken", address .. "?secret=s3c")
    for _ = 1, 300 do
        if #heard >= 3 then break end
        Test.Frames(1)
    end
    local all = table.concat(heard, " ")
    heard = {}
    is(Test.AskedOfWeb(), "GET /?secret=s3c HTTP/1.1")
    return all
end
local opened = "LoadingTipCtrl.Open(1|true|微信授权中，请稍后) "
local failed = opened .. "LoadingTipCtrl.Close(nil) GameUtils.ShowQueText(微信授权失败)"
is(asksForToken('{"errmsg":"expired"}'), failed)
is(asksForToken("no JSON"), failed)
is(asksForToken('{"access_token":"t"}'), failed)
is(asksForToken('{"access_token":"w0w","unionid":"u1","errmsg":""}'), opened .. "LoginEvent.SendLoginFromSDK(nil) LoadingTipCtrl.Close(nil)")
is(sdk.UserID .. sdk.UserToken, "u1w0w")
is(Util.GetInt("IsLoginFromWX"), 1)
local log = Test.TakeLog()
is(log:find("w0w") or log:find("s3c"), nil)
for _, message in ipairs { "WXInit", "SendReqWXPaySuccess", "ProvideContent" } do says(message, "x", "") end

says("onLogoutSuccess", "", "LoginEvent.OnLogoutGameFromSDK(nil)")
is(sdk:IsLogingSDK(), false)
sdk:LogoutGameFromSDK()
sdk:ExitGameFromSDK()
asks("requestLogout() exitGame()")
