namespace Client;

/// <summary>The grid of a scene as its content describes it.</summary>
[InContent]
public sealed class GridDataAgent : DataAsset
{
    public bool useCustomRenderRange, useSeparateRenderColor, relativeSize, renderGrid, hideGrid;
    public Vector3 spacing;
    public Vector3 renderFrom, renderTo;
    public int debugRow, debugColum;
    public int renderLineWidth;
    public Vector3 position;
    public Vector3 eulerAngles;
    public bool[] hideAxis = [false, true, false];
    public Colour[] axisColors = [new(1, 0, 0, 0.5f), new(0, 1, 0, 0.5f), new(0, 0, 1, 0.5f)];
}
