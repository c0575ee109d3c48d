namespace Client;

/// <summary>The building as an obstacle for walkers: its model, or boxes of its own.</summary>
public sealed partial class BuildSnapUnit
{
    readonly List<DynamicObstacle> boxes = [];

    /// <summary>None for a building with boxes of its own.</summary>
    public DynamicObstacle? DynamicObstacle { get; private set; }

    void FindObstacles()
    {
        if (m_modelTran.Find("Box_1") == null)
        {
            DynamicObstacle = m_modelTran.Object.GetOrAdd<DynamicObstacle>();
            return;
        }
        for (int i = 0; i < m_modelTran.ChildCount; i++)
        {
            var child = m_modelTran.Child(i);
            if (child.Name.StartsWith("Box_", StringComparison.Ordinal) && child.Object.Get<DynamicObstacle>() is { } box)
                boxes.Add(box);
        }
    }

    void RefreshObstacles()
    {
        Refresh(DynamicObstacle);
        boxes.ForEach(Refresh);

        static void Refresh(DynamicObstacle? obstacle)
        {
            if (!obstacle.IsAlive())
                return;
            (obstacle.UpdateError, obstacle.CheckTime) = (0.1f, 0);
            obstacle.Apply();
        }
    }

    void UpdateObstaclesAtOnce()
    {
        if (!Object.ActiveInScene)
            return;
        DynamicObstacle.OrNull()?.UpdateNow();
        boxes.ForEach(box => box.OrNull()?.UpdateNow());
    }
}
