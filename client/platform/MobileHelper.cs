/*
 * Grades the device from LEVEL_1, the best, to LEVEL_3 and keeps the grade in one static field.
 * The Init methods grade by graphics chip or by model name and hand the finding to Take, which
 * settles what an unknown device gets. SetDeviceLevel overrides the grade directly. Until one of
 * these has run, and after a reset of the App, GetDeviceLevel returns UNKNOWN.
 */
namespace Client;

/// <summary>Grades what the device can bear, for the quality of the picture.</summary>
public static class MobileHelper
{
    const int FewestCores = 4;

    static DeviceLevel device_level;

    /// <summary>
    /// Runs once, before the first use of the class, so the reset is registered only once.
    /// </summary>
    static MobileHelper() => App.OnReset(() => device_level = DeviceLevel.UNKNOWN);

    public static DeviceLevel GetDeviceLevel() => device_level;

    /// <summary>
    /// The number is not checked against the enum; 0 makes the level UNKNOWN again.
    /// </summary>
    public static void SetDeviceLevel(int devicelLevel) => device_level = (DeviceLevel)devicelLevel;

    /// <summary>What nobody knows is taken for weak.</summary>
    public static void InitDeviceLevelByCPUAndRAM() => Take(Device.Kind switch
    {
        DeviceKind.Android => GradeGraphics(),
        DeviceKind.IPhone => GradeModel(),
        _ => null,
    });

    public static void InitDeviceLevelByGPUAndCPU() => Take(GradeGraphics());

    public static void InitDeviceLevelByGPU() => Take(GradeGraphics());

    static void Take(DeviceLevel? found)
    {
        // Null means no finding and keeps an earlier grade; only a level that is still UNKNOWN
        // falls to LEVEL_3.
        device_level = found ?? device_level;
        if (device_level == DeviceLevel.UNKNOWN)
            device_level = DeviceLevel.LEVEL_3;
    }

    static DeviceLevel? GradeGraphics()
    {
        string name = Device.GraphicsName;
        bool hasCores = Device.Cores >= FewestCores;
        switch (Device.GraphicsVendor)
        {
            case "Qualcomm" when name.StartsWith("Adreno", StringComparison.Ordinal):
                // Both bounds belong to the middle: with four cores, 612, 618 and 620 are LEVEL_2
                // and 640 is LEVEL_1. Fewer cores always give LEVEL_3.
                return hasCores && IsAbove(name, "Adreno (TM) 620") ? DeviceLevel.LEVEL_1
                    : hasCores && !IsAbove("Adreno (TM) 612", name) ? DeviceLevel.LEVEL_2
                    : DeviceLevel.LEVEL_3;
            case "ARM" when name.StartsWith("Mali-G", StringComparison.Ordinal):
                // Unlike Adreno, a Mali-G below G52 or with too few cores gives null, so Take may
                // keep an earlier grade.
                return hasCores && IsAbove(name, "Mali-G57") ? DeviceLevel.LEVEL_1
                    : hasCores && !IsAbove("Mali-G52", name) ? DeviceLevel.LEVEL_2
                    : null;
            case "ARM" when name.StartsWith("Mali-T", StringComparison.Ordinal):
                return hasCores && !IsAbove("Mali-T830", name) ? DeviceLevel.LEVEL_2 : DeviceLevel.LEVEL_3;
            // Must stay below the two narrower ARM cases, as it takes whatever they leave.
            case "ARM":
                return DeviceLevel.LEVEL_3;
            case "IMG" when name == "PowerVR 7XTP" && hasCores:
                return DeviceLevel.LEVEL_1;
            case "IMG" when name is "PowerVR G6200" or "PowerVR GE8320":
                return DeviceLevel.LEVEL_2;
            default:
                return null;
        }
    }

    static DeviceLevel? GradeModel() =>
        Device.Model.StartsWith("iPhone", StringComparison.Ordinal) ? Grade("iPhone11,2", "iPhone10,2")
        : Device.Model.StartsWith("iPad", StringComparison.Ordinal) ? Grade("iPad6,7", "iPad6")
        : null;

    /// <summary>
    /// The bound comes first in each comparison, so a model equal to it still passes: iPhone11,2 is
    /// LEVEL_1 and iPhone10,4 is LEVEL_2.
    /// </summary>
    static DeviceLevel Grade(string best, string good) =>
        !IsAbove(best, Device.Model) ? DeviceLevel.LEVEL_1 : !IsAbove(good, Device.Model) ? DeviceLevel.LEVEL_2 : DeviceLevel.LEVEL_3;

    /// <summary>
    /// Compares as text, not by number, and equal names are not above each other.
    /// </summary>
    static bool IsAbove(string name, string other) => string.Compare(name, other, StringComparison.InvariantCulture) > 0;
}

/// <summary>What the device can bear; 1 is the best.</summary>
public enum DeviceLevel { UNKNOWN = 0, LEVEL_1 = 1, LEVEL_2 = 2, LEVEL_3 = 3 }
