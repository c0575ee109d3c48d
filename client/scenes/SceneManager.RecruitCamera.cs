namespace Client;

// Where the camera stands while candidates come, or while it looks somebody in the face.
sealed partial class SceneManager
{
    const float LookSpeed = 15, AtOnce = -1, LookDistance = 5;

    /// <summary>Looks at the keeper of the gate, where recruits arrive.</summary>
    [LuaBound]
    public void SetRecruPlayerCamera()
    {
        if (FindRig() is not { } rig)
            return;
        if (FindGateKeeper() is { } keeper)
        {
            using var row = Tables.Row(GateKeeper, "BiologyTemplate");
            if (TextOf(row?.Get<int>("iDialogId") ?? 0) is { } talk)
                keeper.UpdateSpecDialog(talk, -1);
        }
        rig.ResetForceFollowInfo();
        rig.EnableDebugCamera(new Vector3(-15.8f, 26.11f, 106.4f), new Vector3(31.1f, -3.8f, 0), 5, AtOnce);
    }

    /// <summary>Looks closely at somebody, or goes back.</summary>
    /// <param name="isLook">False leads the camera back.</param>
    [LuaBound]
    public void SetLookBiologyCamera(SceneObject? lookObj, Vector3 offset, bool isLook, bool isTween)
    {
        if (FindRig() is not { } rig)
            return;
        if (!isLook)
        {
            rig.DisableDebugCamera(LookSpeed);
            return;
        }
        if (!lookObj.IsAlive())
            return;
        var seen = lookObj.Transform;
        var position = seen.LocalPosition + LookDistance * Vector3.Transform(Vector3.UnitZ, seen.LocalRotation) + offset;
        rig.ResetForceFollowInfo();
        rig.EnableDebugCamera(position, new Vector3(20, seen.LocalEuler.Y, 0), 0, LookSpeed);
    }

    /// <summary>Looks at the school again.</summary>
    [LuaBound]
    public void ResetRecruPlayerCamera()
    {
        if (CameraController.Instance is not { } rig)
            return;
        rig.DisableDebugCamera(AtOnce);
        FindGateKeeper()?.StopDialog();
    }

    static CameraController? FindRig()
    {
        if (CameraController.Instance == null)
            EngineLog.Warning("CameraController组件对象还有初始化完成没有");
        return CameraController.Instance;
    }

    NpcCombatCtrl? FindGateKeeper() => SpawnerMgr.NpcCtrlsDict.Values.FirstOrDefault(npc => npc.IsAlive() && npc.unitData.tempId == GateKeeper);
}
