namespace Client;

// Scripts call what happens in the school here, in entries of one line. What they do stands in the folder of its subject, and other
// parts of the client call it there: buildings/ has their objects, models and messages; placement/ new buildings and walls; editor/
// what the player changes; areas/ the wasteland; visits/ other schools; client/disciples/ who lives here; client/ui/WindowModels.cs
// models for windows. This file lets all of them load, a little each frame, and tells them of events.

/// <summary>
/// Makes objects of the records that others put into the stores, a few at a time, from a scene that may take them until the next one
/// is asked for.
/// </summary>
[LuaBound]
public sealed partial class ObjectManager : Manager
{
    readonly Listeners listeners = new();
    bool bCanLoadModel;

    public override void MonoUpdate()
    {
        if (!bCanLoadModel)
            return;
        if (SceneMgr.isInOtherSchoolScene)
        {
            VisitedSchool.LoadWaiting();
        }
        else
        {
            BuildingLoader.Instance.LoadWaiting();
            People.Instance.LoadWaiting();
            BuildingNpcs.Instance.LoadWaiting();
        }
        GridManager.ReadPointer();
    }

    protected override void OnFirstFrame()
    {
        // others rely on this order
        listeners.On<BuildData>(Event_Name.AddBuildUnit, BuildingUpdates.OnAddBuildUnit);
        listeners.On<BuildData>(Event_Name.UpdateBuildPosInfoUnit, BuildingUpdates.OnUpdateBuildPosInfoUnit);
        listeners.On<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        listeners.On<string, BuildState>(Event_Name.CancelBuildUnit, NewBuilding.Instance.OnCancelBuildUnit);
        listeners.On<string, BuildState, bool>(Event_Name.SureBuildUnit, NewBuilding.Instance.OnSureBuildUnit);
        listeners.On<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        listeners.On<int, int>(Event_Name.OnManualBackMainScene, OnManualBackMainScene);
        listeners.On<int>(Event_Name.StartNewbieStory, OnStartNewbieStory);
        listeners.On<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
        listeners.On(Event_Name.OnReConnectingSuccess, SchoolVisit.Instance.OnReConnectingSuccess);
        listeners.On<SceneObject>(Event_Name.OnClickModel, ModelClicks.OnClickModel);
        listeners.On<PlayerData>(Event_Name.AddPlayerUnit, DiscipleNews.Add);
        listeners.On<string, int>(Event_Name.UpdatePlayerStrength, DiscipleNews.SetStrength);
        listeners.On<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
        listeners.On(Event_Name.OnBattleMeetingStart, BattleMeeting.OnBattleMeetingStart);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
        OnClearAllData();
    }
}
