namespace Client;

/// <summary>Joins the models of many units of a kind. Switched off unless somebody wants it.</summary>
public sealed class CMeshCombineMgr : Component
{
    static CMeshCombineMgr? _instance;

    readonly List<CMeshCombineOperation> _operations = [];

    public bool isEnable;

    static CMeshCombineMgr() => App.OnReset(() => _instance = null);

    public static CMeshCombineMgr Instance
    {
        get
        {
            if (_instance.IsAlive())
                return _instance;
            var holder = new SceneObject(nameof(CMeshCombineMgr));
            holder.KeepAcrossScenes();
            return _instance = holder.Add<CMeshCombineMgr>();
        }
    }

    public void AddCombineGo(E_UnitType unitType, SceneObject? go, bool isSkinnedRender, bool isRefresh)
    {
        if (!isEnable || !go.IsAlive())
            return;
        if (Find(unitType, isSkinnedRender) is not { } operation)
            _operations.Add(operation = new CMeshCombineOperation(Transform, unitType, isSkinnedRender));
        operation.Sources.Add(go);
        if (isRefresh)
            operation.Refresh();
    }

    public void RemoveCombineGo(E_UnitType unitType, SceneObject? go, bool isSkinnedRender, bool isRefresh)
    {
        if (!isEnable || go == null || Find(unitType, isSkinnedRender) is not { } operation)
            return;
        operation.Sources.Remove(go);
        if (isRefresh)
            operation.Refresh();
    }

    public void Refresh(E_UnitType unitType, bool isSkinnedRender)
    {
        if (isEnable)
            Find(unitType, isSkinnedRender)?.Refresh();
    }

    public void DisableSrcRender(E_UnitType unitType, bool isSkinnedRender) => EnableSrcRender(unitType, isSkinnedRender, false);

    public void EnableSrcRender(E_UnitType unitType, bool isSkinnedRender, bool isShow)
    {
        if (isEnable)
            Find(unitType, isSkinnedRender)?.Combiner.ShowSources(isShow);
    }

    public void DestroyAllCombined()
    {
        foreach (var operation in _operations)
        {
            operation.Combiner.Clear();
            operation.Combiner.Object.DestroyNow();
        }
        _operations.Clear();
    }

    CMeshCombineOperation? Find(E_UnitType unitType, bool isSkinned) =>
        _operations.Find(operation => operation.UnitType == unitType && operation.Combiner.IsSkinned == isSkinned);
}

/// <summary>The units of one kind.</summary>
sealed class CMeshCombineOperation
{
    public CMeshCombineOperation(Transform parent, E_UnitType unitType, bool isSkinned)
    {
        UnitType = unitType;
        Combiner = new SceneObject(nameof(CMeshCombineOperation), parent).Add<MeshCombiner>();
        Combiner.IsSkinned = isSkinned;
    }

    public E_UnitType UnitType { get; }
    public MeshCombiner Combiner { get; }
    public List<SceneObject> Sources { get; } = [];

    /// <summary>Drawing joins equal models by itself, so the list is all that there is to bring up to date.</summary>
    public void Refresh()
    {
        Combiner.Clear();
        foreach (var source in Sources.Where(source => source.IsAlive()))
            Combiner.Add(source);
    }
}
