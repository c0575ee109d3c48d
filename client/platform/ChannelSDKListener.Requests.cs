/*
 * Takes requests for the channel and passes them to KpwSdkHelper, adding the state they need.
 * CreateRole and EnterGame keep the role that Pay and the reports of level, VIP and balance use
 * later, so one of them must come first. Pay also remembers its order number, which FindOrder puts
 * into answers that lack one. What this channel does not offer returns a fixed value or does
 * nothing.
 */
using System.Globalization;

namespace Client;

// What the manager asks of the channel.
public sealed partial class ChannelSDKListener
{
    GameRoleInfo? m_gameRoleInfo;
    string m_curCPOrder = "";

    /// <summary>The role with which the player has entered the game.</summary>
    public GameRoleInfo? gameRoleInfo => m_gameRoleInfo;

    public int ChannelType => KpwSdkHelper.Instance.ChannelType();

    public string ChannelName => KpwSdkHelper.Instance.ChannelName();

    public string GetServerListId() => KpwSdkHelper.Instance.GetServerListId();

    /// <summary>Nothing happens before the channel has started.</summary>
    public void LoginSDK()
    {
        if (!m_isInitSuccess)
            return;
        Manager.SendAnalyticsTrack("awaken_sdk", null);
        Util.Log("ChannelSDKListener.LoginSDK:请求KPW_SDK登录");
        KpwSdkHelper.Instance.Login();
    }

    public void LogoutSDK()
    {
        Util.Log("ChannelSDKListener.LogoutSDK:请求KPWSDK注销");
        KpwSdkHelper.Instance.Logout();
    }

    public void SwitchAccount() => KpwSdkHelper.Instance.SwitchAccount();

    /// <summary>
    /// onLogoutSuccess empties the uid but keeps the object, so a user object alone does not prove
    /// a login.
    /// </summary>
    public bool IsLogingSDK() => m_userInfo != null && m_userInfo.uid != "";

    /// <summary>Without a role nobody could deliver what was bought, so the purchase has failed before it begins.</summary>
    public void Pay(string productId, string productName, double amount, string cpOrderId, string timeStamp, string sign, int count, string goodsDesc)
    {
        // Kept before the role is checked, so it names the last order asked for, even one refused
        // below.
        m_curCPOrder = cpOrderId;
        if (m_gameRoleInfo == null)
        {
            EngineLog.Error($"The order {cpOrderId} is not paid: the channel does not know the player's role yet");
            // The same result that onPayFailed sends, so the manager sees an ordinary failed
            // payment.
            Manager.OnRecvPayResult("1");
            return;
        }
        // The extras join role and product: role 1001 and product gem6 give "1001,gem6".
        var order = new OrderInfo
        {
            goodsID = productId, goodsName = productName, goodsDesc = goodsDesc, amount = amount, count = count, cpOrderID = cpOrderId,
            timeStamp = timeStamp, sign = sign, extrasParams = $"{m_gameRoleInfo.gameRoleID},{productId}",
        };
        Util.Log(string.Create(CultureInfo.InvariantCulture,
            $"准备发起KPWSDK支付请求--->{productId}  {productName}  {amount}  {cpOrderId}  channelId:{ChannelType}"));
        KpwSdkHelper.Instance.Pay(order, m_gameRoleInfo);
    }

    /// <summary>
    /// Stores the role, then sends it. Null forgets the role, after which Pay refuses and Report
    /// does nothing. The object is kept, not copied, so later reports change the caller's own.
    /// </summary>
    public void CreateRole(GameRoleInfo? roleInfo) => KpwSdkHelper.Instance.CreateRole(m_gameRoleInfo = roleInfo);

    public void EnterGame(GameRoleInfo? roleInfo) => KpwSdkHelper.Instance.EnterGame(m_gameRoleInfo = roleInfo);

    /// <summary>
    /// Sends a role without keeping it: Pay goes on using the one from CreateRole or EnterGame.
    /// </summary>
    public void UpdateRole(GameRoleInfo? roleInfo) => KpwSdkHelper.Instance.UpdateRole(roleInfo);

    public void UpdateRoleLevel(int level, int dataType) => Report(dataType, role => role.gameRoleLevel = TextOf(level));

    public void UpdateRoleVIP(int vip, int dataType) => Report(dataType, role => role.vipLevel = TextOf(vip));

    public void UpdateRoleBalance(int balance, int dataType) => Report(dataType, role => role.gameRoleBalance = TextOf(balance));

    public void ShowQuestion() => KpwSdkHelper.Instance.ShowQuestion();

    public bool IsHasQuestion() => KpwSdkHelper.Instance.IsHasQuestion();

    public void ShareById(string shareId) => KpwSdkHelper.Instance.ShareById(shareId);

    public void ShareByImagePath(string imagePath) => KpwSdkHelper.Instance.ShareByImagePath(imagePath);

    public void ExitGame() => KpwSdkHelper.Instance.ExitGame();

    public void EnterUserCenter() => KpwSdkHelper.Instance.EnterUserCenter();

    public void RealNameRegister() => KpwSdkHelper.Instance.RealNameRegister();

    public void QueryAddiction() => KpwSdkHelper.Instance.QueryAddiction();

    public void ShowBindCertification() => KpwSdkHelper.Instance.ShowBindCertification();

    // this channel has none of these

    public int ShowToolBar(int place) => 0;

    public int HideToolBar() => 0;

    public bool IsFunctionSupported(int funcType) => false;

    public bool IsChannelHasExitDialog() => false;

    public void OpenGuestLogin(bool isOpen) { }

    public void AntiAddictionQuery() { }

    static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Changes the kept role, writes the kind of report into it and sends the whole role again:
    /// UpdateRoleLevel(12, 3) sets gameRoleLevel to "12" and dataType to "3". Without a role the
    /// change is dropped, not saved for later.
    /// </summary>
    void Report(int dataType, Action<GameRoleInfo> change)
    {
        if (m_gameRoleInfo == null)
            return;
        change(m_gameRoleInfo);
        m_gameRoleInfo.dataType = TextOf(dataType);
        UpdateRole(m_gameRoleInfo);
    }

    /// <summary>An answer that names no order means the last one.</summary>
    void FindOrder(PayResult result)
    {
        // Fills the answer in place, so the caller must read cpOrderId after this call; before the
        // first order it stays empty.
        if (string.IsNullOrEmpty(result.cpOrderId) && m_curCPOrder != "")
            result.cpOrderId = m_curCPOrder;
    }
}
