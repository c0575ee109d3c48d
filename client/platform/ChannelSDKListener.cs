/*
 * Receives the channel's answers about start, login, logout, payment and identity, keeps what
 * later requests need, and passes the outcome to the SdkManager or by name to the scripts.
 * OnCreated registers this object with the channel, so that answers have somewhere to go.
 * onInitSuccess then opens the way for LoginSDK, and onLoginSuccess stores the user. Each payment
 * answer ends in a result code or a cancellation.
 */
namespace Client;

/// <summary>Hears the channel's answers and passes them on to the scripts.</summary>
public sealed partial class ChannelSDKListener : QVSdkListener
{
    UserInfo? m_userInfo;
    /// <summary>
    /// Guards LoginSDK: false until onInitSuccess, and false again after onInitFailed.
    /// </summary>
    bool m_isInitSuccess;

    /// <summary>Players can log in through the channel.</summary>
    public bool isLoginFromSDK { get; private set; }

    /// <summary>Whoever logged in last; after a logout without an id.</summary>
    public UserInfo? userInfo => m_userInfo;

    /// <summary>
    /// Looked up at each use, so the SdkManager has to exist when an answer comes, not when this
    /// object is made.
    /// </summary>
    static SdkManager Manager => LuaHelper.GetSdkMananger()!;

    protected override void OnCreated()
    {
        isLoginFromSDK = true;
        KpwSdkHelper.Instance.SetListener(this);
    }

    public override void onInitSuccess()
    {
        Util.Log("ChannelSDKListener.onInitSuccess:初始化渠道SDK成功");
        m_isInitSuccess = true;
        Util.CallMethod("LoginEvent.OnInitSdkResult", true);
    }

    public override void onInitFailed(ErrorMsg message)
    {
        Util.LogWarning("ChannelSDKListener.onInitFailed:初始化渠道SDK失败-->" + message.errMsg);
        m_isInitSuccess = false;
        Util.CallMethod("LoginEvent.OnInitSdkResult", false);
    }

    public override void onLoginSuccess(UserInfo userInfo)
    {
        Util.Log("ChannelSDKListener.onLoginSuccess:登陆第三方SDK成功");
        Util.Log("uid:" + userInfo.uid);
        Util.Log("userName:" + userInfo.userName);
        // Stored before the manager is told, so whoever handles the login can already read
        // userInfo.
        m_userInfo = userInfo;
        Manager.SendLoginFromSDK();
    }

    public override void onSwitchAccountSuccess(UserInfo userInfo)
    {
        Util.Log("ChannelSDKListener.onSwitchAccountSuccess:渠道SDK切换账号成功");
        Manager.SendSwitchAccountFromSDK();
    }

    public override void onLoginFailed(ErrorMsg errMsg)
    {
        Util.LogWarning("ChannelSDKListener.onLoginFailed:登陆渠道SDK失败-->" + errMsg.errMsg);
        Manager.LoginSDKFailure();
    }

    public override void onLogoutSuccess()
    {
        Util.Log("ChannelSDKListener.onLogoutSuccess:登出渠道SDK成功");
        // Only the uid is emptied, which makes IsLogingSDK false; the object stays, and whoever
        // holds it sees the change. A logout without an earlier login is still passed on.
        if (m_userInfo != null)
            m_userInfo.uid = "";
        Manager.SendLogoutFromSDK();
    }

    public override void onOpenQuestionSuccess() => Util.CallMethod("LoginEvent.OnOpenQuestionSuccess");

    public override void onActivityResume()
    {
        Util.LogWarning("ChannelSDKListener.onActivityResume:");
        Util.CallMethod("Game.OnActivityResume");
    }

    public override void onOpenQuestionError(ErrorMsg errMsg) => Util.CallMethod("LoginEvent.OnOpenQuestionError", errMsg.errMsg);

    public override void onPaySuccess(PayResult payResult)
    {
        Util.LogWarning("ChannelSDKListener.onPaySuccess:渠道SDK支付成功" + Describe(payResult));
        // Has to come before cpOrderId is read, since it may fill in the number from the last Pay.
        FindOrder(payResult);
        Manager.cpOrderId = payResult.cpOrderId ?? "";
        Manager.PayTransactionId(payResult.orderId ?? "");
        // Sent last, so that both order numbers are with the manager when the success is handled.
        Manager.OnRecvPayResult("0");
    }

    public override void onPayFailed(PayResult payResult)
    {
        Util.LogWarning("ChannelSDKListener.onPayFailed:渠道SDK支付失败" + Describe(payResult));
        // A failure hands over no order numbers, only the result.
        Manager.OnRecvPayResult("1");
    }

    public override void onPayCancel(PayResult payResult)
    {
        Util.LogWarning("ChannelSDKListener.onPayCancel:渠道SDK支付取消:" + Describe(payResult));
        // A cancellation has a call of its own and sends no result code from here.
        Manager.CancelPay();
    }

    public override void onPayUnknown(PayResult payResult)
    {
        Util.LogWarning("ChannelSDKListener.onPayFailed:渠道SDK支付Unknow" + Describe(payResult));
        FindOrder(payResult);
        // Without an order number the manager's earlier numbers stay untouched; the result "-10"
        // is sent either way.
        if (!string.IsNullOrEmpty(payResult.cpOrderId))
        {
            Manager.cpOrderId = payResult.cpOrderId;
            Manager.PayTransactionId(payResult.orderId ?? "");
        }
        Manager.OnRecvPayResult("-10");
    }

    public override void onQueryAddictionResult(RealNameResult realNameResult)
    {
        Util.Log($"ChannelSDKListener.onQueryAddictionResult:实名认证查询结果:{realNameResult.code}  age:{realNameResult.age}");
        Util.CallMethod("LoginEvent.OnQueryAddictionResult", realNameResult.code, realNameResult.age);
    }

    public override void onRealNameAuthResult(RealNameResult realNameResult)
    {
        Util.Log($"ChannelSDKListener.onRealNameAuthResult:实名认证结果:{realNameResult.code}  age:{realNameResult.age}");
        Util.CallMethod("LoginEvent.OnRealNameAuthResult", realNameResult.code, realNameResult.age);
    }

    static string Describe(PayResult result) => $"{result.orderId}  {result.cpOrderId}   extram:{result.extraParam}";
}
