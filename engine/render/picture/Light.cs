namespace Engine;

/// <summary>Sun, sky and mist as the graphics card needs them.</summary>
readonly record struct Light(Vector3 ToSun, Vector3 Sun, Vector3 Sky, Vector3 Ground, Vector3 Fog, Vector2 FogRange,
    Vector3 SkyLow, Vector3 SkyMiddle, Vector3 SkyHigh);
