namespace Client;

// Flags are the bits 0 to 31 of a number. Reading takes any position, its lowest five bits count; writing refuses 32 and above.
static partial class Util
{
    const int FlagCount = 32;

    /// <summary>Whether a bit is set. The first one is 0.</summary>
    [LuaBound]
    public static bool HasFlag(uint value, int position) => (value & 1u << position) != 0;

    /// <summary>The number with this bit set.</summary>
    [LuaBound]
    public static uint InsertFlag(uint value, int position) => position < FlagCount ? value | 1u << position : value;

    /// <summary>The number without this bit.</summary>
    [LuaBound]
    public static uint RemoveFlag(uint value, int position) => position < FlagCount ? value & ~(1u << position) : value;

    /// <summary>The number behind a value of an enum.</summary>
    [LuaBound]
    public static int ParseEnumToInt(object value) => value is Enum ? Convert.ToInt32(value) : (int)Math.Round(Convert.ToDouble(value));
}
