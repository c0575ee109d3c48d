/*
 * Pulses the device's vibration from a routine, waiting briefly between pulses until the asked
 * time is used up.
 */
using System.Collections;

namespace Client;

sealed partial class SceneManager
{
    const float Pulse = 0.5f, BetweenPulses = 0.2f;

    /// <summary>One pulse for each half second, at least one.</summary>
    [LuaBound]
    public void VibrateDevice(float duration) => StartRoutine(Vibrate(duration));

    static IEnumerator Vibrate(float duration)
    {
        Device.Vibrate();
        // A duration of 1.2 leaves 0.7, then 0.2: three pulses.
        for (duration -= Pulse; duration > 0; duration -= Pulse)
        {
            yield return new WaitSeconds(BetweenPulses);
            Device.Vibrate();
        }
    }
}
