namespace Engine;

/// <summary>On a camera: shows the lines of every grid that wants to be seen.</summary>
[InContent]
public sealed class GridLines : Component
{
    readonly Dictionary<RectGrid, GridView> views = [];

    protected override void OnLateFrame()
    {
        foreach (var grid in RectGrid.All)
        {
            bool isSeen = grid.Render && !grid.Hide;
            if (!views.TryGetValue(grid, out var view) && isSeen)
                views[grid] = view = new GridView(grid);
            view?.Show(isSeen);
        }
    }

    protected override void OnDisabled()
    {
        foreach (var view in views.Values)
            view.Remove();
        views.Clear();
    }
}
