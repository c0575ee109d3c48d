namespace Client;

static partial class Util
{
    /// <summary>Milliseconds since 1970, by this machine's clock.</summary>
    [LuaBound]
    public static long GetTime() => (long)(Clock.UtcTime - DateTime.UnixEpoch).TotalMilliseconds;
}
