namespace Client;

/// <summary>Hears the answers of the channel.</summary>
public sealed partial class ChannelSDKListener : Component
{
    public bool m_isInitSuccess { get; private set; }

    protected override void OnCreated() => DeviceInfoManager.GetCurActivity().Call("setSdkListener", Object.Name);

    [ByName]
    public void onInitSuccess(string msg)
    {
        Util.Log("ChannelSDKListener.onInitSuccess:初始化渠道SDK成功");
        m_isInitSuccess = true;
        Util.CallMethod("LoginEvent.OnInitSdkResult", true);
    }

    [ByName]
    public void onInitFailed(string msg)
    {
        Util.LogWarning("ChannelSDKListener.onInitFailed:初始化渠道SDK失败-->" + msg);
        m_isInitSuccess = false;
        Util.CallMethod("LoginEvent.OnInitSdkResult", false);
    }
}
