namespace Client;

// Everybody stops for a change of scene, a visit or a lost connection, and goes on afterwards.
sealed partial class PlayerAIManager
{
    /// <summary>From the end of a change of scene until the next one begins.</summary>
    bool isSceneReady;

    /// <summary>Lets everybody in the scene go on, or begin.</summary>
    /// <param name="isNotInitInfo">Whoever has a place already stays there.</param>
    public void StartSceneAllAI(bool isNotInitInfo)
    {
        // an answer that a change or a lost connection has swallowed is asked for again
        foreach (var team in PlayerDataMgr.Instance.GetAllTeam().Values)
            team.Ask(team is { isReqCreateReality: true, isReality: true });
        bool isVisit = SceneMgr.isInOtherSchoolScene;
        if (!isVisit)
            Util.SetGoGroupActive(People.Instance.Group, true);
        StartAllBNUpdate();
        foreach (var unit in Units(People.Instance.Disciples))
        {
            if (isVisit && unit.PlayerUnitData?.unitType == E_UnitType.Player)
                continue;
            if (unit is { curExcuteAI: E_AIType.JoinTeam, PlayerUnitData.aiType: E_AIType.JoinTeam })
                unit.ReqCreateRealityTeamData();
            else if (unit.isRiding)
                unit.ResetStartRide();
            else
                unit.CheckLoadSceneEndStart(isNotInitInfo);
        }
        foreach (var unit in Units(People.Instance.Others))
            unit.CheckLoadSceneEndStart(isNotInitInfo);
        foreach (var wanderer in SpawnerMgr.NpcCtrlsDict.Values.OfType<RambleNpcCombatCtrl>().ToArray())
            wanderer.StartRambleAction(null, null, IgnoreAxis.Y, false);
    }

    /// <summary>Stops the own disciples. Whoever rides has arrived.</summary>
    /// <param name="isDestroyModel">Otherwise their models only wait out of sight.</param>
    public void StopSceneAllAI(bool isDestroyModel)
    {
        foreach (var unit in Units(People.Instance.Disciples))
        {
            unit.StopExcuteAI();
            if (isDestroyModel)
                unit.modelTran?.Object.DestroyNow();
            else
                unit.ShowModel(false);
            if (!unit.isRiding || unit.Transform.Parent == People.Instance.Group.Transform)
                continue;
            unit.DestroyRide();
            unit.Transform.LocalPosition = unit.rideTargetPos;
            unit.OnRideMoveEnd(false);
        }
    }

    public void StartAllBNUpdate() => Trees.StartAll();

    /// <summary>Holds everybody where he is.</summary>
    public void StopAllBNUpdate() => Trees.StopAll();

    void StartCurSceneAllAI()
    {
        if (SceneMgr.isEnterGame && SceneMgr.sceneType is E_SceneType.Main or E_SceneType.Indoor)
            StartSceneAllAI(true);
    }

    void OnLoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        isSceneReady = true;
        if (bReloadScene)
            StartCurSceneAllAI();
    }

    /// <summary>Nobody has begun anything while the ways were missing.</summary>
    void OnInitAstarDataComplete()
    {
        if (isSceneReady)
            StartCurSceneAllAI();
    }

    void OnClearPrevSceneData(int preSceneID, int changeSceneID)
    {
        isSceneReady = false;
        InitConfig();
        ForgetHealPoints();
        Trees.Global.Set("CurSceneID", changeSceneID);
        StopSceneAllAI(SceneData.Find(changeSceneID)?.Type is not (E_SceneType.Main or E_SceneType.Indoor));
        AbandonLoad();
        CheckLoadStrcut();
        AskForDeletionsAgain();
    }

    void ForgetScene()
    {
        isSceneReady = false;
        Trees.Global.Set("CurSceneID", 0);
    }

    void OnStartReConnecting()
    {
        m_isCanLoadAI = false;
        told.Clear(); // the last of it may have been lost
        foreach (var unit in Units(People.Instance.Disciples))
            unit.StopExcuteAI();
    }

    void OnReConnectingSuccess()
    {
        m_isCanLoadAI = true;
        AskForDeletionsAgain();
        // the answer to these has been lost too
        foreach (var team in PlayerDataMgr.Instance.GetAllTeam().Values.Where(team => team.isReqSettlement).ToArray())
            Util.CallMethod("PlayerAIManager.ReqExperRisk", team.teamId, team.sceneId);
        StartCurSceneAllAI();
    }

    /// <summary>A copy, as units come and go while it is walked.</summary>
    static List<PlayerUnitCtrl> Units(Dictionary<string, SceneObject> things)
    {
        var units = new List<PlayerUnitCtrl>(things.Count);
        foreach (var thing in things.Values)
        {
            if (thing.OrNull()?.Get<PlayerUnitCtrl>() is { } unit)
                units.Add(unit);
        }
        return units;
    }
}
