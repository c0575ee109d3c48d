namespace Client;

// Where disciples stand when a fight begins, and how they get there.
sealed partial class SpawnerManager
{
    /// <summary>How the scripts want a fight of this scene set up.</summary>
    public sealed class SetPosPusInfo
    {
        /// <summary>Places in a row.</summary>
        public float rowPosCnt;
        /// <summary>The cell at which the first place of the first row appears, and where it walks to.</summary>
        public int spawnGridIndex, targetGridIndex;
        public float spwanPosY, targetPosY;
        public int moveSpeed;
        public float followRefY;
        public Vector3 followOffset;
        /// <summary>The camera follows the middle of the first row.</summary>
        public bool isAutoFollow;
        /// <summary>The fallen go after a while.</summary>
        public bool isEnemyDeadVanish = true, isDeadVanish = true;
        /// <summary>They walk in.</summary>
        public bool isSetUpPos;
        public float targetRotX, targetRotY, targetRotZ;

        public static SetPosPusInfo Read(LuaTable? row)
        {
            var info = new SetPosPusInfo();
            if (row == null)
                return info;
            (info.isAutoFollow, info.isSetUpPos) = (row["isAutoFollow"] is true, row["isSetUpPos"] is true);
            (info.isEnemyDeadVanish, info.isDeadVanish) = (row["isEnemyDeadVanish"] is not false, row["isDeadVanish"] is not false);
            (info.targetRotX, info.targetRotY, info.targetRotZ) = (row.Number("targetRotX"), row.Number("targetRotY"), row.Number("targetRotZ"));
            if (info.isAutoFollow)
            {
                info.followRefY = row.Number("followRefY");
                info.followOffset = new Vector3(row.Number("followOffsetX"), row.Number("followOffsetY"), row.Number("followOffsetZ"));
            }
            if (info.isSetUpPos)
            {
                info.rowPosCnt = Math.Max(row.Number("rowCnt"), 1);
                (info.spawnGridIndex, info.targetGridIndex) = (row.Whole("spawnGridIndex"), row.Whole("targetGridIndex"));
                (info.spwanPosY, info.targetPosY, info.moveSpeed) = (row.Number("spwanPosY"), row.Number("targetPosY"), row.Whole("moveSpeed"));
            }
            return info;
        }
    }

    /// <summary>Nothing before the first disciple of the scene stands at his place.</summary>
    public SetPosPusInfo? setPosPusInfo { get; private set; }

    public void SetTranPlayerBornPos(QVPlayerAIController aiControl, PlayerData playerData, int initPosIndex, bool isRowDir, float posY)
    {
        var run = TranscriptMgr.Instance;
        setPosPusInfo ??= ReadSetUp(run.sceneType);
        var mover = aiControl.rideAnimator.OrNull()?.Transform ?? aiControl.Transform;
        if (run.sceneType == E_SceneType.WorldBoss)
            mover.Position = ActivityMgr.Instance.GetRandomPlayerPos(ACTIVITY_TYPE.AT_WORLDBOSS);
        else if (setPosPusInfo.isSetUpPos)
            WalkIn(aiControl, setPosPusInfo);
        else if (Util.CallMethod("CombatManager.GetSpecSetUpBornPos", run.sceneType, SceneMgr.sceneID, aiControl.setUpPos, initPosIndex)
            is [double x, double y, double z, ..])
            mover.Position = new Vector3((float)x, (float)y, (float)z);
        else
            mover.Position = QVCombatGridMgr.Instance.GetCombatSetUpCenterPosByIndex(
                aiControl.setUpPos, initPosIndex, 1, 1, isRowDir, true) with { Y = posY };
    }

    /// <summary>He rides in from the rows of the start to those of the fight.</summary>
    void WalkIn(QVPlayerAIController disciple, SetPosPusInfo info)
    {
        int place = disciple.setUpPos, row = (int)MathF.Ceiling(place / info.rowPosCnt), column = place % (int)info.rowPosCnt;
        var grid = GridManager.Instance;
        int targetCell = CellAt(info.targetGridIndex);
        var start = grid.GetWorldCenterPosByIndex(CellAt(info.spawnGridIndex)) with { Y = info.spwanPosY };
        var target = grid.GetWorldCenterPosByIndex(targetCell) with { Y = info.targetPosY };
        var angles = new Vector3(info.targetRotX, info.targetRotY, info.targetRotZ);
        if (disciple.rideAnimator.OrNull()?.Object is { } mount)
        {
            mount.Transform.Position = start;
            Util.PrepareRide(mount, disciple.Object.Get<PlayerCombatCtrl>(), target, info.moveSpeed, targetCell, angles, isStartMove: false);
        }
        else
        {
            Util.StartRideMount(disciple.Transform, start, target, playersGroup, info.moveSpeed, false, null, targetCell, angles);
        }
        if (info.isAutoFollow)
            FollowMiddle(disciple, info);

        int CellAt(int first) => grid.GetGridIndex(grid.GetRowByIndex(first) + row - 1, grid.GetColumnByIndex(first) + column - 1);
    }

    static void FollowMiddle(QVPlayerAIController disciple, SetPosPusInfo info)
    {
        float inFirstRow = Math.Min(TranscriptMgr.Instance.GetPlayerLiveCount(), info.rowPosCnt);
        if (disciple.setUpPos != (int)MathF.Ceiling(inFirstRow / 2))
            return;
        TranscriptMgr.Instance.followTarget = disciple.Transform;
        if (CameraController.Instance is not { } rig)
            return;
        rig.defaultFollowRefY = info.followRefY;
        rig.SetFollowTarget(disciple.Transform, info.followOffset, true, ConsiderAxis.None);
    }

    static SetPosPusInfo ReadSetUp(E_SceneType type)
    {
        using var row = Util.CallMethod("CombatManager.GetSetUpPosInfo", type, LuaHelper.GetSceneManager()!.sceneID)?[0] as LuaTable;
        return SetPosPusInfo.Read(row);
    }
}
