namespace Client;

// Fights in a scene that is there already: into them and back.
public static partial class Util
{
    /// <summary>Begins a fight in the scene that is there already.</summary>
    [LuaBound]
    public static void OnStartEnterSceneCombat(LuaTable? dataTable)
    {
        if (dataTable == null)
            return;
        var scene = LuaHelper.GetSceneManager()!;
        scene.sceneType = (E_SceneType)dataTable.Whole("sceneType");
        (scene.prevSceneID, scene.sceneID) = (scene.sceneID, dataTable.Whole("sceneId"));
        QVCombatGridMgr.Instance.rowSetpNum = (short)dataTable.Whole("rowSetpNum");
        CameraController.Instance?.EnableDebugCamera(
            new Vector3(dataTable.Whole("posX"), dataTable.Whole("posY"), dataTable.Whole("posZ")),
            new Vector3(dataTable.Whole("rotX"), dataTable.Whole("rotY"), dataTable.Whole("rotZ")), dataTable.Whole("fielView"), -1);
        LuaHelper.GetSpawnerManager()!.OnStartEnterSceneCombat();
    }

    /// <summary>Back to the scene that has been there all the time.</summary>
    [LuaBound]
    public static void BackMainScene(int mainSceneId)
    {
        DisableABAutoUnload(false);
        Clock.Scale = 1;
        var scene = LuaHelper.GetSceneManager()!;
        (scene.prevSceneID, scene.sceneID) = (scene.sceneID, mainSceneId);
        if (SceneData.Find(mainSceneId) is { } row)
            scene.sceneType = row.Type;
        else
            LogError($"Util.BackMainScene--->要切换的场景，在场景配置表中找不到:{mainSceneId}  prevId:{scene.prevSceneID}");
        InitSetBattleConfig(false, false, false);
        MsgEvent.Broadcast(Event_Name.OnManualBackMainScene, scene.prevSceneID, scene.sceneID);
        PreSpawnData.ClearData();
    }

    /// <summary>The curtain is up: whoever waits on a mount rides in.</summary>
    [LuaBound]
    public static void UIFXAnimPlayComplete(bool isSchoolQieCuo)
    {
        if (!isSchoolQieCuo)
            return;
        QVGlobalData.Instance.isStartCombat = true;
        if (LuaHelper.GetSpawnerManager()!.playersGroup.OrNull()?.Transform is { } players)
        {
            for (int i = 0; i < players.ChildCount; i++)
                players.Child(i).Object.Below<SimpleMoveToTarget>(inactive: true)?.StartMove(false);
        }
        if (TranscriptMgr.Instance.GetPlayerLiveCount() == 0)
            MsgEvent.Broadcast(Event_Name.OnMovePlayersCombatUnitEnd); // there is nobody to wait for
        Clock.Scale = 2;
    }
}
