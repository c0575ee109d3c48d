namespace Client;

// Every key of the host and the scripts gets a prefix. Keys with one underscore, such as those of the sound, are used directly.
static partial class Util
{
    static readonly string[] Secrets = ["UserPassword", "UserLoginSession"];

    static bool isProtecting;

    /// <summary>The name under which the settings of this game are kept.</summary>
    [LuaBound]
    public static string GetKey(string key) => AppConst.AppPrefix + "_" + key;

    [LuaBound]
    public static bool HasKey(string key) => Settings.Has(GetKey(key));

    [LuaBound]
    public static int GetInt(string key) => Settings.Get(GetKey(key), 0);

    [LuaBound]
    public static float GetFloat(string key) => Settings.Get(GetKey(key), 0f);

    [LuaBound]
    public static string GetString(string key) => Settings.Get(GetKey(key), "");

    [LuaBound]
    public static void SetInt(string key, int value) => Settings.Set(KeyForWriting(key), value);

    [LuaBound]
    public static void SetFloat(string key, float value) => Settings.Set(KeyForWriting(key), value);

    [LuaBound]
    public static void SetString(string key, string value) => Settings.Set(KeyForWriting(key), value);

    [LuaBound]
    public static void RemoveData(string key) => Settings.Delete(GetKey(key));

    static string KeyForWriting(string key)
    {
        if (!isProtecting)
            Settings.Protect(Secrets.Select(GetKey));
        isProtecting = true;
        return GetKey(key);
    }
}
