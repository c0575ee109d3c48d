namespace Client;

// What the phone's side says by itself, and the login through another program on it: that gives an address, at which the host
// fetches the player's token.
public sealed partial class SdkManager
{
    const string Cancelled = "-2", Refused = "-4", TokenTag = "-100";
    const float LongestTokenWait = 20;

    bool m_isReqWXOp;

    /// <summary>On a computer it is another key.</summary>
    protected override void OnFrame()
    {
        if (!Device.IsPhone && Keys.Down("Escape"))
            OnAndroidKeyBack("");
    }

    [ByName]
    public void OnAndroidKeyBack(string text)
    {
        if (GameManager.initialize)
            Util.CallMethod("LoginEvent.ShowExitDialog");
    }

    /// <param name="address">Has secrets in it and is never logged.</param>
    [ByName]
    public void GetWXToken(string address)
    {
        if (m_isReqWXOp)
            return;
        Util.CallMethod("LoadingTipCtrl.Open", 1, true, "微信授权中，请稍后");
        m_isReqWXOp = true;
        NetManager.HttpPost(new HttpRequestData(HttpRequestType.GET, address, TokenTag), OnToken, () => OnToken(""), LongestTokenWait);
    }

    [ByName]
    public void LoginWXFail(string code) => EndTokenRequest(code switch
    {
        Cancelled => "微信授权取消",
        Refused => "用户拒绝授权",
        _ => "微信授权登录失败",
    });

    [ByName]
    public void WXInit(string result) => Util.Log("微信app注册结果:" + result);

    [ByName]
    public void SendReqWXPaySuccess(string text) { }

    [ByName]
    public void ProvideContent(string receipt) { }

    [ByName]
    public void SendPayFailFromSDK(string text) => Util.CallMethod("RechargeCtrl.PayFail");

    /// <summary>An answer without a player is a failure like any other.</summary>
    void OnToken(string answer)
    {
        m_isReqWXOp = false;
        var payload = new Payload(answer);
        var (token, id) = (payload["access_token"], payload["unionid"]);
        if (payload["errmsg"] != "" || token == "" || id == "")
        {
            EndTokenRequest("微信授权失败");
            return;
        }
        Util.SetInt("IsLoginFromWX", 1);
        m_sdkListener?.onLoginSuccess(new UserInfo { uid = id, token = token });
        Util.CallMethod("LoadingTipCtrl.Close");
        Util.Log("微信用户信息:" + id);
    }

    static void EndTokenRequest(string reason)
    {
        Util.CallMethod("LoadingTipCtrl.Close");
        Util.CallMethod("GameUtils.ShowQueText", reason);
    }
}
