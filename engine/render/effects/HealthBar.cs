using Engine.Lua;

namespace Engine;

/// <summary>Shows a value from 0 to 1 as a bar that faces the camera.</summary>
[InContent, LuaBound]
public sealed class HealthBar : Component
{
    float value = 1;

    public float Value
    {
        get => value;
        set => this.value = Math.Clamp(value, 0, 1);
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy) => Value = ((HealthBar)original).Value;
}
