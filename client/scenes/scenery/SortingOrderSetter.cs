namespace Client;

/// <summary>Gives a renderer its place among clear things.</summary>
[InContent]
public sealed class SortingOrderSetter : Component
{
    public int sortIndex;
    /// <summary>Without one, that of its own object.</summary>
    public Renderer? r;

    protected override void OnFirstFrame()
    {
        if ((r.OrNull() ?? Object.Get<Renderer>()) is { } view)
            view.SortingOrder = sortIndex;
    }
}
