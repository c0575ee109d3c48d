namespace Client;

// The school's share of each frame, from the time when a scene's units may load until the next change of scenes.
sealed partial class ObjectManager
{
    bool bCanLoadModel;

    public override void MonoUpdate()
    {
        if (!bCanLoadModel)
            return;
        bool isOverInterface = Stage.Current.IsTouchOnUI;
        if (CameraController.Instance is { } camera)
        {
            camera.isTouchOnUI = isOverInterface;
            if (camera.IgnoreTouchOnUI)
                camera.UpdateInfo();
        }
        if (!isOverInterface && !SceneMgr.isInOtherSchoolScene && GridManager.IsInstance())
            GridManager.Instance.UpdateInfo();
    }

    protected override void OnFirstFrame()
    {
        MsgEvent.AddListener<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        MsgEvent.AddListener<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        MsgEvent.AddListener(Event_Name.ClearAllData, OnClearAllData);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MsgEvent.RemoveListener<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        MsgEvent.RemoveListener<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        MsgEvent.RemoveListener(Event_Name.ClearAllData, OnClearAllData);
    }

    void OnStartPreLoadModel(int sceneID) => bCanLoadModel = true;

    void OnClearPrevSceneData(int previous, int next) => bCanLoadModel = false;

    void OnClearAllData() => bCanLoadModel = false;
}
