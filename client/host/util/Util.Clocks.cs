namespace Client;

static partial class Util
{
    /// <summary>Milliseconds since 1970, by this machine's clock.</summary>
    [LuaBound]
    public static long GetTime() => (long)(Clock.UtcTime - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Seconds by the server's clock, which the scripts keep; 0 while they have none.</summary>
    public static int GetServerTime() => (int)Math.Round(Convert.ToDouble(CallMethod("ServerTime.GetTime")?[0]));
}
