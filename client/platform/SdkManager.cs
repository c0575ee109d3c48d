namespace Client;

/// <summary>
/// The scripts' way to the channel: login, account, role, sharing, questions, shop. Before the channel is there nothing happens,
/// and questions have harmless answers.
/// </summary>
[LuaBound]
public sealed partial class SdkManager : Manager
{
    const int NoChannel = -100;

    ChannelSDKListener? m_sdkListener;

    public ChannelSDKListener? GetSdkListener => m_sdkListener;

    /// <summary>A secret of the player.</summary>
    [LuaBound] public string UserToken => m_sdkListener?.userInfo?.token ?? "";

    [LuaBound] public string UserID => m_sdkListener?.userInfo?.uid ?? "";
    [LuaBound] public int ChannelId => m_sdkListener?.ChannelType ?? NoChannel;
    [LuaBound] public string GetServerListId => m_sdkListener?.GetServerListId() ?? "";
    [LuaBound] public bool IsLoginFromSDK => m_sdkListener?.isLoginFromSDK == true;
    [LuaBound] public bool IsChannelHasExitDialog => m_sdkListener?.IsChannelHasExitDialog() == true;
    [LuaBound] public bool IsHasQuestion => m_sdkListener?.IsHasQuestion() == true;

    /// <summary>Lets the channel start. Its answer goes to the scripts.</summary>
    public void InitSDK() => m_sdkListener = Object.GetOrAdd<ChannelSDKListener>();

    [LuaBound]
    public void LoginSDK()
    {
        Util.Log("SdkManager--->>>.LoginSDK" + m_sdkListener);
        m_sdkListener?.LoginSDK();
    }

    [LuaBound] public void LogoutGameFromSDK() => m_sdkListener?.LogoutSDK();

    [LuaBound] public void SwitchAccountFromSDK() => m_sdkListener?.SwitchAccount();

    [LuaBound] public void ExitGameFromSDK() => m_sdkListener?.ExitGame();

    [LuaBound] public void OpenQuestLogin(bool isOpen) => m_sdkListener?.OpenGuestLogin(isOpen);

    [LuaBound] public void ShowBindCertification() => m_sdkListener?.ShowBindCertification();

    [LuaBound] public void QueryAddiction() => m_sdkListener?.QueryAddiction();

    [LuaBound] public void RealNameRegister() => m_sdkListener?.RealNameRegister();

    [LuaBound] public void ShowQuestion() => m_sdkListener?.ShowQuestion();

    [LuaBound] public void EnterUserCenter() => m_sdkListener?.EnterUserCenter();

    [LuaBound] public void ShareById(string shareId) => m_sdkListener?.ShareById(shareId);

    [LuaBound] public void ShareByImagePath(string imagePath) => m_sdkListener?.ShareByImagePath(imagePath);

    [LuaBound] public void CreateRole(GameRoleInfo? roleInfo) => m_sdkListener?.CreateRole(roleInfo);

    [LuaBound] public void UpdateRole(GameRoleInfo? roleInfo) => m_sdkListener?.UpdateRole(roleInfo);

    /// <summary>From now on the channel knows the role, which payments need.</summary>
    [LuaBound] public void EnterGame(GameRoleInfo? roleInfo) => m_sdkListener?.EnterGame(roleInfo);

    [LuaBound] public void UpdateRoleLevel(int level, int dataType) => m_sdkListener?.UpdateRoleLevel(level, dataType);

    [LuaBound] public void UpdateRoleVIP(int vip, int dataType) => m_sdkListener?.UpdateRoleVIP(vip, dataType);

    [LuaBound] public void UpdateRoleBalance(int balance, int dataType) => m_sdkListener?.UpdateRoleBalance(balance, dataType);

    [LuaBound] public bool IsLogingSDK() => m_sdkListener?.IsLogingSDK() == true;

    [LuaBound] public int ShowSDKToolBar(bool isShow, int place) => isShow ? ShowToolBar(place) : HideToolBar();

    [LuaBound] public bool IsFunctionSupported(int funcType) => m_sdkListener?.IsFunctionSupported(funcType) == true;

    [LuaBound] public void ChangeAccount() { }

    [LuaBound] public bool IsWXSdkLogin() => false;

    public int ShowToolBar(int place) => m_sdkListener?.ShowToolBar(place) ?? 0;

    public int HideToolBar() => m_sdkListener?.HideToolBar() ?? 0;

    public void InitAdSDK() { }

    public void InitIAPSDK() { }

    public bool IsCanPay() => true;

    public void SendLoginFromSDK() => Util.CallMethod("LoginEvent.SendLoginFromSDK");

    public void LoginSDKFailure() => Util.CallMethod("LoginEvent.LoginSDKFailure");

    public void SendLogoutFromSDK() => Util.CallMethod("LoginEvent.OnLogoutGameFromSDK");

    public void SendSwitchAccountFromSDK() => Util.CallMethod("LoginEvent.OnLogoutGameFromSDK");
}
