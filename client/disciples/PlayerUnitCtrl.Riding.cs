namespace Client;

// On a mount: to an adventure, home again, or out of the school for good.
public sealed partial class PlayerUnitCtrl
{
    /// <summary>Where the ride ends.</summary>
    public Vector3 rideTargetPos;

    /// <summary>A mount carries him, or is on its way to him.</summary>
    public bool isRiding => ride.IsUnderWay;

    /// <summary>While another school is visited nobody of the own one flies about.</summary>
    static bool CanRide => Scene.sceneType == E_SceneType.Main && !Scene.isInOtherSchoolScene;

    /// <summary>Calls a mount, which carries him to a place.</summary>
    public void OnStartRide(Vector3 pos)
    {
        StopExcuteAI();
        DestroyRide();
        rideTargetPos = pos;
        ride.Begin(OnMountCome);
    }

    /// <summary>Flies on after the scene was started anew.</summary>
    public void ResetStartRide() => ride.GoOn();

    /// <summary>The mount has brought him there.</summary>
    /// <param name="isExcuteNextAI">He goes on by himself.</param>
    public void OnRideMoveEnd(bool isExcuteNextAI)
    {
        if (PlayerUnitData is not { } record)
            return;
        if (prevExcuteAI == E_AIType.None && curExcuteAI == E_AIType.ExperRisk)
            prevExcuteAI = E_AIType.ExperRisk;
        if (record.unitType == E_UnitType.OutPlayer)
        {
            LeaveForGood(record);
            return;
        }
        DestroyRide();
        if (curExcuteAI == E_AIType.JoinTeam)
        {
            ShowModel(false);
            OnHideHeadInfo(true);
            ReqCreateRealityTeamData();
        }
        else if (curExcuteAI == E_AIType.ExperRisk && Team != null)
        {
            ShowModel(false);
            Heads.HideHeadInfo(Uid);
        }
        else if (isExcuteNextAI && prevExcuteAI == E_AIType.ExperRisk)
        {
            CheckExcuteNextAI();
        }
        else if (isExcuteNextAI)
        {
            StartCheckExcuteAI(record.aiType);
        }
    }

    /// <summary>Gets off the mount.</summary>
    public void DestroyRide()
    {
        if (CacheTransform is { } me)
            ride.GetOff(me, People.Instance.Group.Transform);
    }

    /// <summary>A visitor rides home.</summary>
    [ByName]
    void DelayRideMoveOutSchool()
    {
        float x = Chance.Range(-45.1f, 40.7f), z = Chance.Range(149f, 162);
        OnStartRide(new Vector3(x, Chance.Range(-2.8f, 14.6f), z));
    }

    /// <summary>Rides off as soon as he has a model. Without one, or where nobody rides, the ride is over at once.</summary>
    void RideWithModel(Vector3 pos)
    {
        WithModel(() =>
        {
            ShowModel(true);
            if (CanRide && Object.ActiveInScene)
                OnStartRide(pos);
            else
                EndAt(pos);
        }, () => EndAt(pos));

        void EndAt(Vector3 end)
        {
            PutAt(end);
            OnRideMoveEnd(true);
        }
    }

    void OnMountCome(SceneObject? found)
    {
        if (CacheTransform is not { } me || !CanRide || modelTran is not { } model)
        {
            found?.DestroyNow();
            PutAt(rideTargetPos);
            ride.End();
            if (CanRide)
                OnRideMoveEnd(true);
            return;
        }
        ShowHead();
        ride.GetOn(found ?? new SceneObject("EmptyRide", People.Instance.Group.Transform), me, model, rideTargetPos, () =>
        {
            if (this.IsAlive())
                OnRideMoveEnd(true);
        });
    }

    void LeaveForGood(PlayerData record)
    {
        StopAllInvoke();
        HeadBuildInfoMgr.Instance.RemoveHeadInfo(Uid);
        Heads.RemoveHeadInfo(Uid);
        var self = Object;
        ride.End();
        self.OrNull()?.DestroyNow(); // his mount may not have taken him up yet
        record.Destroy();
    }
}
