/*
 * Turns typed requests into calls by name on the current activity, with arguments matched by
 * position. Requests such as Login or Pay return nothing here, and their outcome reaches the
 * listener named in SetListener, which should therefore be called first. Queries with a result
 * type return their answer at once. The class holds no state besides its single instance; the role
 * and the order come from the caller.
 */
using System.Globalization;

namespace Client;

/// <summary>What can be asked of the channel. It answers later, with messages to its listener: see <see cref="QVSdkListener"/>.</summary>
public sealed class KpwSdkHelper
{
    public static KpwSdkHelper Instance => field ??= new KpwSdkHelper();

    /// <summary>
    /// Fetched for each call, so a changed Device.Activity takes effect with the next request.
    /// </summary>
    static IMainActivity Activity => DeviceInfoManager.GetCurActivity();

    /// <summary>
    /// The channel gets the object's name, not the object, so the name must be final before this
    /// call.
    /// </summary>
    public void SetListener(QVSdkListener listener) => Activity.Call("setSdkListener", listener.Object.Name);

    public void Login() => Activity.Call("requestLogin");

    public void Logout() => Activity.Call("requestLogout");

    public void SwitchAccount() => Activity.Call("requestSwitchLogin");

    /// <summary>Whether there is a page for questions.</summary>
    public bool IsHasQuestion() => Activity.Call<bool>("IsHasQuestion");

    public void ShowQuestion() => Activity.Call("ShowQuestion");

    public void ShareById(string shareId) => Activity.Call("ShareById", shareId);

    public void ShareByImagePath(string imagePath) => Activity.Call("ShareByImagePath", imagePath);

    /// <summary>
    /// The order of the arguments is the contract with the other side, so a new one cannot simply
    /// be put between them. The order's amount is for one piece and the total is worked out here:
    /// amount 6 and count 3 send "6", "18" and "3". Rounding to 15 digits hides binary remainders:
    /// 0.1 times 3 is sent as "0.3".
    /// </summary>
    public void Pay(OrderInfo order, GameRoleInfo role) => Activity.Call("requestPay",
        order.goodsID, order.goodsName, order.goodsDesc, role.gameRoleBalance, order.cpOrderID, "", order.extrasParams,
        TextOf(order.amount), TextOf(order.amount * order.count), order.count.ToString(CultureInfo.InvariantCulture),
        role.serverName, role.serverID, role.gameRoleName, role.gameRoleID, role.vipLevel, role.gameRoleLevel, order.timeStamp, order.sign);

    public void UpdateRole(GameRoleInfo? role)
    {
        if (role == null)
            return;
        // Missing texts become empty and missing numbers "0", so no argument is null even when the
        // scripts filled only part of the role.
        Activity.Call("requestUpdateRole", NumberOf(role.serverID), role.serverName ?? "", role.gameRoleName ?? "", role.gameRoleID ?? "",
            NumberOf(role.gameRoleBalance), role.vipLevel ?? "", role.gameRoleLevel ?? "", role.partyName ?? "", role.partyId ?? "",
            NumberOf(role.roleCreateTime), role.gameRoleGender ?? "", role.gameRolePower ?? "", NumberOf(role.dataType), NumberOf(role.levelUpTime));
    }

    public void CreateRole(GameRoleInfo? role) => UpdateRole(role);

    /// <summary>
    /// Creating, entering and updating send the same call; only role.dataType tells them apart, so
    /// it must be set beforehand.
    /// </summary>
    public void EnterGame(GameRoleInfo? role) => UpdateRole(role);

    public string UserId() => Activity.Call<string>("getUserId");

    public string GetServerListId() => Activity.Call<string>("getServerListId");

    public string ChannelName() => Activity.Call<string>("getChannelName");

    public string ChannelVersion() => Activity.Call<string>("getChannelVersion");

    public int ChannelType() => Activity.Call<int>("getChannelType");

    public string SDKVersion() => Activity.Call<string>("getSDKVersion");

    public string GetConfigValue(string key) => Activity.Call<string>("getConfigValue", key);

    public void ExitGame() => Activity.Call("exitGame");

    public bool IsChannelHasExitDialog() => Activity.Call<bool>("isChannelHasExitDialog");

    /// <summary>
    /// The 0 is fixed and says nothing about whether the page opened.
    /// </summary>
    public int EnterUserCenter()
    {
        Activity.Call("enterUserCenter");
        return 0;
    }

    public void QueryAddiction() => Activity.Call("queryAddiction");

    public void RealNameRegister() => Activity.Call("requestRealNameAuth");

    // this channel has none of these

    public int ShowToolBar() => 0;

    public int HideToolBar() => 0;

    public bool IsFunctionSupported() => false;

    public void ShowBindCertification() { }

    /// <summary>Up to 15 digits, with a point in every language.</summary>
    static string TextOf(double amount) => amount.ToString("G15", CultureInfo.InvariantCulture);

    /// <summary>
    /// Only null and empty are replaced; other text passes unchecked, so "12" stays "12".
    /// </summary>
    static string NumberOf(string? text) => string.IsNullOrEmpty(text) ? "0" : text;
}
