namespace Client;

// Every key of the host and the scripts gets a prefix. Keys with one underscore, such as those of the sound, are used directly.
static partial class Util
{
    /// <summary>The name under which the settings of this game are kept.</summary>
    [LuaBound]
    public static string GetKey(string key) => AppConst.AppPrefix + "_" + key;

    /// <summary>Whether a setting is saved.</summary>
    [LuaBound]
    public static bool HasKey(string key) => Settings.Has(GetKey(key));

    /// <summary>A saved setting; 0 when there is none.</summary>
    [LuaBound]
    public static int GetInt(string key) => Settings.Get(GetKey(key), 0);

    /// <summary>A saved setting; 0 when there is none.</summary>
    [LuaBound]
    public static float GetFloat(string key) => Settings.Get(GetKey(key), 0f);

    /// <summary>A saved setting; empty when there is none.</summary>
    [LuaBound]
    public static string GetString(string key) => Settings.Get(GetKey(key), "");

    /// <summary>Saves a setting.</summary>
    [LuaBound]
    public static void SetInt(string key, int value) => Settings.Set(GetKey(key), value);

    /// <summary>Saves a setting.</summary>
    [LuaBound]
    public static void SetFloat(string key, float value) => Settings.Set(GetKey(key), value);

    /// <summary>Saves a setting.</summary>
    [LuaBound]
    public static void SetString(string key, string value) => Settings.Set(GetKey(key), value);

    /// <summary>Forgets a saved setting.</summary>
    [LuaBound]
    public static void RemoveData(string key) => Settings.Delete(GetKey(key));
}
