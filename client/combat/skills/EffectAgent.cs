namespace Client;

/// <summary>The effects of one kind that fights can show.</summary>
[InContent]
public sealed class EffectAgent : DataAsset
{
    public List<EffectData> effectDataList = [];
}

public sealed class EffectData
{
    public string? title;
    /// <summary>What it is asked for by.</summary>
    public string? effectName;
    /// <summary>Seconds until it goes; 0 or less for never.</summary>
    public float deadTime;
    public SceneObject? effectPrefab;
    public Vector3 offset;
    public E_EffectFireType effectFireType;
    public float angle;
    /// <summary>Of a straight flight, metres in a second; of one that seeks its target, the part of the way.</summary>
    public float speed;
    public float radius, delay, repeatFrequncy;
    /// <summary>Seconds from the blow to its damage.</summary>
    public float damageDelay;
    public bool bLinkTarget;
}

public enum E_EffectFireType : sbyte
{
    None = 0,
    /// <summary>Flies straight on.</summary>
    Line = 1,
    /// <summary>Flies to its target.</summary>
    Track = 2,
    /// <summary>Appears at each target.</summary>
    Point = 3,
    Self = 4,
}
