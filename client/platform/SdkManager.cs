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

    /// <summary>The channel's id of the player; empty while nobody is logged in.</summary>
    [LuaBound] public string UserID => m_sdkListener?.userInfo?.uid ?? "";
    /// <summary>−100 while there is no channel.</summary>
    [LuaBound] public int ChannelId => m_sdkListener?.ChannelType ?? NoChannel;
    /// <summary>Names the list of servers that this channel plays on.</summary>
    [LuaBound] public string GetServerListId => m_sdkListener?.GetServerListId() ?? "";
    /// <summary>Players log in through the channel, not with a name and password of the game.</summary>
    [LuaBound] public bool IsLoginFromSDK => m_sdkListener?.isLoginFromSDK == true;
    /// <summary>The channel asks itself whether the player wants to leave.</summary>
    [LuaBound] public bool IsChannelHasExitDialog => m_sdkListener?.IsChannelHasExitDialog() == true;
    /// <summary>The channel has a list of questions for the player to answer.</summary>
    [LuaBound] public bool IsHasQuestion => m_sdkListener?.IsHasQuestion() == true;

    /// <summary>Lets the channel start. Its answer goes to the scripts.</summary>
    public void InitSDK() => m_sdkListener = Object.GetOrAdd<ChannelSDKListener>();

    /// <summary>The answer goes to "LoginEvent" of the scripts.</summary>
    [LuaBound]
    public void LoginSDK()
    {
        Util.Log("SdkManager--->>>.LoginSDK" + m_sdkListener);
        m_sdkListener?.LoginSDK();
    }

    /// <summary>The answer goes to "LoginEvent" of the scripts.</summary>
    [LuaBound] public void LogoutGameFromSDK() => m_sdkListener?.LogoutSDK();

    /// <summary>Lets the player log in with another account of the channel.</summary>
    [LuaBound] public void SwitchAccountFromSDK() => m_sdkListener?.SwitchAccount();

    /// <summary>Ends the game through the channel.</summary>
    [LuaBound] public void ExitGameFromSDK() => m_sdkListener?.ExitGame();

    /// <summary>Nothing happens: this channel has no login for guests.</summary>
    [LuaBound] public void OpenQuestLogin(bool isOpen) => m_sdkListener?.OpenGuestLogin(isOpen);

    /// <summary>Lets the player tie his account to his papers.</summary>
    [LuaBound] public void ShowBindCertification() => m_sdkListener?.ShowBindCertification();

    /// <summary>Asks how old the player is, for the limits of young ones.</summary>
    [LuaBound] public void QueryAddiction() => m_sdkListener?.QueryAddiction();

    /// <summary>Lets the player tell his real name and age.</summary>
    [LuaBound] public void RealNameRegister() => m_sdkListener?.RealNameRegister();

    /// <summary>Shows the channel's list of questions.</summary>
    [LuaBound] public void ShowQuestion() => m_sdkListener?.ShowQuestion();

    /// <summary>Opens the channel's own page about the account.</summary>
    [LuaBound] public void EnterUserCenter() => m_sdkListener?.EnterUserCenter();

    /// <summary>Shares what the channel has prepared under an id.</summary>
    [LuaBound] public void ShareById(string shareId) => m_sdkListener?.ShareById(shareId);

    /// <summary>Shares a picture, by its path.</summary>
    [LuaBound] public void ShareByImagePath(string imagePath) => m_sdkListener?.ShareByImagePath(imagePath);

    /// <summary>Tells the channel that the player has made this role.</summary>
    [LuaBound] public void CreateRole(GameRoleInfo? roleInfo) => m_sdkListener?.CreateRole(roleInfo);

    /// <summary>Tells the channel what has changed about the role.</summary>
    [LuaBound] public void UpdateRole(GameRoleInfo? roleInfo) => m_sdkListener?.UpdateRole(roleInfo);

    /// <summary>From now on the channel knows the role, which payments need.</summary>
    [LuaBound] public void EnterGame(GameRoleInfo? roleInfo) => m_sdkListener?.EnterGame(roleInfo);

    /// <summary>Tells the channel the player's level.</summary>
    [LuaBound] public void UpdateRoleLevel(int level, int dataType) => m_sdkListener?.UpdateRoleLevel(level, dataType);

    /// <summary>Tells the channel the player's rank as a customer.</summary>
    [LuaBound] public void UpdateRoleVIP(int vip, int dataType) => m_sdkListener?.UpdateRoleVIP(vip, dataType);

    /// <summary>Tells the channel how much money of the game the player has.</summary>
    /// <param name="dataType">What kind of report it is.</param>
    [LuaBound] public void UpdateRoleBalance(int balance, int dataType) => m_sdkListener?.UpdateRoleBalance(balance, dataType);

    /// <summary>The channel has let somebody in.</summary>
    [LuaBound] public bool IsLogingSDK() => m_sdkListener?.IsLogingSDK() == true;

    /// <summary>Always 0: this channel has no bar.</summary>
    [LuaBound] public int ShowSDKToolBar(bool isShow, int place) => isShow ? ShowToolBar(place) : HideToolBar();

    /// <summary>False for all that this channel knows.</summary>
    [LuaBound] public bool IsFunctionSupported(int funcType) => m_sdkListener?.IsFunctionSupported(funcType) == true;

    /// <summary>Does nothing; SwitchAccountFromSDK does.</summary>
    [LuaBound] public void ChangeAccount() { }

    /// <summary>Always false.</summary>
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
