namespace Client;

/// <summary>Owns the paths of the current scene and tells the others whether they can be used.</summary>
public sealed partial class AStarPathManager : QVBehaviour
{
    const string PathTag = "AStarPath";

    static AStarPathManager? m_instance;

    readonly Listeners listeners = new();
    PathSystem? m_astarPath;

    static AStarPathManager() => App.OnReset(() => m_instance = null);

    public static AStarPathManager Instance => m_instance.OrNull() ?? new SceneObject(nameof(AStarPathManager)).Add<AStarPathManager>();

    public PathSystem? astarPath => m_astarPath.OrNull();

    /// <summary>The paths of the current scene are there, or on their way.</summary>
    public bool IsInitPath { get; set; }

    /// <summary>They are on their way; activities wait for them.</summary>
    public bool IsReqLoadData { get; set; }

    /// <summary>Grows with each change of scenes and each logout: paths that were asked for before are those of another scene.</summary>
    public int Changes { get; private set; }

    public void CheckInit()
    {
        if (astarPath != null)
            return;
        var holder = World.FindTag(PathTag) ?? new SceneObject("A*", Transform) { Tag = PathTag };
        m_astarPath = holder.GetOrAdd<PathSystem>();
        PathSystem.Active = m_astarPath;
    }

    /// <summary>For a scene without path data.</summary>
    public void InitPath()
    {
        if (IsInitPath)
            return;
        CheckInit();
        IsInitPath = true;
    }

    public void InitPath(TextAsset? data) => InitPath(data?.Bytes ?? []);

    public void InitPath(byte[] data)
    {
        CheckInit();
        IsInitPath = true;
        astarPath!.Load(data);
        MsgEvent.Broadcast(Event_Name.OnInitAstarDataComplete);
    }

    protected override void OnCreated()
    {
        m_instance = this;
        Object.KeepAcrossScenes();
        CheckInit();
        listeners.On<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
    }

    void OnClearPrevSceneData(int previous, int next) => Forget();

    void OnClearAllData() => Forget();

    void Forget()
    {
        IsInitPath = IsReqLoadData = false;
        Changes++;
    }
}
