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
    /// <summary>Kept for the scripts.</summary>
    [LuaBound] public const string LuaTempDir = "LuaTemp/";
    /// <summary>Begins the names under which settings are saved.</summary>
    [LuaBound] public const string AppPrefix = "vrek_";
    /// <summary>Ending of the files of bundles.</summary>
    [LuaBound] public const string ExtName = ".ab";
    /// <summary>Folder of the bundles, here and on the update server.</summary>
    [LuaBound] public const string AssetDir = "StreamingAssets/AssetBundles";

    // Folders of the content. What stands in one of them is asked for by this prefix and its name.
    /// <summary>Folders of the content: in the head of a bundle, one of them stands before its name.</summary>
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

    /// <summary>New content is looked for at the start. Only on a phone.</summary>
    [LuaBound] public static bool UpdateMode;
    /// <summary>This start began with the splash screens.</summary>
    [LuaBound] public static bool IsFirstLanuch;
    /// <summary>The splash screens are over; nothing else begins before.</summary>
    [LuaBound] public static bool LanunchAnimFinish;
    /// <summary>Where new content comes from; ends in "/".</summary>
    [LuaBound] public static string WebUrl = null!;
    /// <summary>Address of the list of servers.</summary>
    [LuaBound] public static string ServerUrl = null!;
    /// <summary>What the login server gave the account, as its ticket for the others.</summary>
    [LuaBound] public static uint UserLoginSession;
    [LuaBound] public static string? UserAccount;
    /// <summary>Of the login server, as is the address.</summary>
    [LuaBound] public static int SocketPort;
    [LuaBound] public static string SocketAddress = null!;
    /// <summary>Of the content.</summary>
    [LuaBound] public static string Version = null!;
    /// <summary>The screen that the interface is drawn for, in its units.</summary>
    [LuaBound] public static Vector2 DesignDPI;
    /// <summary>Without it, notes and warnings of Util.Log are dropped.</summary>
    [LuaBound] public static bool bDebugLog;

    static AppConst()
    {
        Reset();
        App.OnReset(Reset);
    }

    /// <summary>Crash reports are made.</summary>
    [LuaBound] public static bool bReleaseMode => m_releaseMode;
    /// <summary>Scripts come in bundles.</summary>
    [LuaBound] public static bool LuaBundleMode => m_luaBundleMode;
    [LuaBound] public static bool bQVGameTest => QV_Game_Test;
    /// <summary>The update server's folder for this kind of device.</summary>
    [LuaBound] public static string PlatformName => "Android/";
    public static string FrameworkRoot => Folders.Data;
    /// <summary>The language; there is one.</summary>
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
