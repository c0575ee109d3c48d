namespace Client;

/// <summary>Lets the texture of a surface run on from its beginning whenever it is switched on.</summary>
[InContent]
public sealed class Red_UVScroller : Component
{
    public float speedX, speedY = 0.5f;

    readonly Overrides m_matProp = new();
    Renderer? m_render;
    Vector4 _timeWentVec;

    protected override void OnFirstFrame()
    {
        (m_render, _timeWentVec) = TextureScroll.Begin(this);
        OnEnabled();
    }

    protected override void OnEnabled() => _timeWentVec = _timeWentVec with { Z = 0, W = 0 };

    protected override void OnFrame()
    {
        if (m_render == null)
            return;
        _timeWentVec += new Vector4(0, 0, speedX, speedY) * Clock.Delta;
        TextureScroll.Show(m_render, m_matProp, _timeWentVec);
    }
}
