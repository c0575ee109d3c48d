namespace Client;

// The bundle is there; now its scene.
public sealed partial class ResourceManager
{
    /// <summary>The callback comes when the scene is in, or when it cannot be loaded; it always gets nothing.</summary>
    public LoadRequest LoadSceneAsync(string head, string sceneName, bool isAdditive, Action<EngineObject?>? callback)
    {
        Util.Log($"RecourceManager.LoadSceneAsync:{head}  {sceneName}  {isAdditive}  {callback}");
        return QVResMgr.LoadSceneAsync(head, sceneName, isAdditive, OnLoadSceneComplete, callback);
    }

    void OnLoadSceneComplete(ABInfo? record, List<LoadRequest> requests, object?[]? parms)
    {
        var waiting = QVResourceMgr.TakeOut(requests, request => request.Type == E_LoadABAssetType.Scene);
        waiting.RemoveAll(request => request.IsWithdrawn);
        if (waiting.Count == 0)
            return;
        bool isAdditive = parms is [true];
        string sceneName = waiting[^1].AssetName;
        if (record == null || Scenes.LoadAsync(sceneName, isAdditive) is not { } loading)
        {
            waiting.ForEach(request => request.Fail());
            return;
        }
        if (!isAdditive)
            SceneMgr.ShowProgressValue(loading, false, sceneName);
        loading.Completed += _ =>
        {
            if (loading.Error == null)
                OnSceneLoaded(sceneName, isAdditive, waiting);
            else
                waiting.ForEach(request => request.Fail());
        };
    }

    void OnSceneLoaded(string sceneName, bool isAdditive, List<LoadRequest> waiting)
    {
        int next = SceneMgr.GetNextLoadScene();
        if (next > 0)
            MsgEvent.Broadcast(Event_Name.StartLoadAddScene, next);
        if (!isAdditive)
            MsgEvent.Broadcast(Event_Name.OnInitActiveScene, true, sceneName);
        waiting.ForEach(request => request.Answer(null));
    }
}
