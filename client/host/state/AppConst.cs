namespace Client;

/// <summary>The host's settings: constants of the build, and fields that start-up, update, login and scripts change.</summary>
[LuaBound]
public static class AppConst
{
    public const bool LuaByteMode = true;
    public const bool m_luaBundleMode = true;
    public const bool ABEncryMode = false;
    public const bool m_releaseMode = true;
    public const bool QV_Game_Test = false;
    public const int TimerInterval = 1;
    public const int GameFrameRate = 30;

    [LuaBound] public const string AppName = "vrek";
    [LuaBound] public const string LuaTempDir = "LuaTemp/";
    [LuaBound] public const string AppPrefix = "vrek_";
    [LuaBound] public const string ExtName = ".ab";
    [LuaBound] public const string AssetDir = "StreamingAssets/AssetBundles";

    // Folders of the content. What stands in one of them is asked for by this prefix and its name.
    [LuaBound] public const string luaFileName = "Lua/";
    [LuaBound] public const string uiFileName = "UI/";
    [LuaBound] public const string aiConfigFileName = "BuildABs/Config/AIGraph/";
    [LuaBound] public const string animationClipFileName = "BuildABs/AnimClip/";
    [LuaBound] public const string animatorOverrideFileName = "BuildABs/AnimatorOverride/";
    [LuaBound] public const string actionConfigFileName = "BuildABs/Config/Action/";
    [LuaBound] public const string effectConfigFileName = "BuildABs/Config/Effect/";
    [LuaBound] public const string gridConfigFileName = "BuildABs/Config/GridData/";
    [LuaBound] public const string astarPathConfigFileName = "BuildABs/Config/AStarPath/";
    [LuaBound] public const string effectFileName = "BuildABs/Effect/";
    [LuaBound] public const string effectTextureFileName = "BuildABs/Effect/Texture/";
    [LuaBound] public const string uiEffectFileName = "BuildABs/Effect/UI/";
    public const string magicFileName = "BuildABs/Magic/";
    [LuaBound] public const string modelFileName = "BuildABs/Model/";
    [LuaBound] public const string soundFileName = "BuildABs/Sound/";
    public const string musicFileName = "BuildABs/Sound/Music/";
    public const string sceneFileName = "Scenes/";
    public const string shaderFileName = "BuildABs/Shader/";
    [LuaBound] public const string otherFileName = "BuildABs/Other/";
    [LuaBound] public const string commonTexFileName = "BuildABs/Other/CommonTex/";
    [LuaBound] public const string storyFileName = "BuildABs/Story/";

    [LuaBound] public static bool UpdateMode;
    [LuaBound] public static bool IsFirstLanuch;
    [LuaBound] public static bool LanunchAnimFinish;
    [LuaBound] public static string WebUrl = null!;
    [LuaBound] public static string ServerUrl = null!;
    [LuaBound] public static uint UserLoginSession;
    [LuaBound] public static string? UserAccount;
    [LuaBound] public static int SocketPort;
    [LuaBound] public static string SocketAddress = null!;
    [LuaBound] public static string Version = null!;
    [LuaBound] public static Vector2 DesignDPI;
    [LuaBound] public static bool bDebugLog;

    static AppConst()
    {
        Reset();
        App.OnReset(Reset);
    }

    [LuaBound] public static bool bReleaseMode => m_releaseMode;
    [LuaBound] public static bool LuaBundleMode => m_luaBundleMode;
    [LuaBound] public static bool bQVGameTest => QV_Game_Test;
    [LuaBound] public static string PlatformName => "Android/";
    public static string FrameworkRoot => Folders.Data;
    [LuaBound] public static int CurLocalization => 1;

    public static void SetWebUrl(string url) => WebUrl = $"{url}{PlatformName}{AssetDir}/";

    static void Reset()
    {
        (UpdateMode, IsFirstLanuch, LanunchAnimFinish) = (false, false, true);
        SetWebUrl(BuildSettings.UpdateServer + "OBT/");
        ServerUrl = BuildSettings.ServerList;
        (UserLoginSession, UserAccount) = (0, null);
        (SocketAddress, SocketPort) = ("", 0);
        Version = "1.0.1";
        DesignDPI = new Vector2(1334, 750);
        bDebugLog = true;
    }
}
