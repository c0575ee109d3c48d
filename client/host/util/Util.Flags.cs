namespace Client;

// Flags are the bits 0 to 31 of a number. Reading takes any position, its lowest five bits count; writing refuses 32 and above.
static partial class Util
{
    const int FlagCount = 32;

    [LuaBound]
    public static bool HasFlag(uint value, int position) => (value & 1u << position) != 0;

    [LuaBound]
    public static uint InsertFlag(uint value, int position) => position < FlagCount ? value | 1u << position : value;

    [LuaBound]
    public static uint RemoveFlag(uint value, int position) => position < FlagCount ? value & ~(1u << position) : value;

    [LuaBound]
    public static int ParseEnumToInt(object value) => value is Enum ? Convert.ToInt32(value) : (int)Math.Round(Convert.ToDouble(value));
}
