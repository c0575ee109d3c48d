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

    SetPosPusInfo? m_setPosPusInfo;

    /// <summary>Nothing before the first disciple of the scene stands at his place.</summary>
    public SetPosPusInfo? setPosPusInfo => m_setPosPusInfo;

    public void SetTranPlayerBornPos(QVPlayerAIController aiControl, PlayerData playerData, int initPosIndex, bool isRowDir, float posY)
    {
        var run = TranscriptMgr.Instance;
        m_setPosPusInfo ??= ReadSetUp(run.sceneType);
        var place = Util.CallMethod("CombatManager.GetSpecSetUpBornPos", run.sceneType, SceneMgr.sceneID, aiControl.setUpPos, initPosIndex)
            is [double x, double y, double z, ..]
            ? new Vector3((float)x, (float)y, (float)z)
            : QVCombatGridMgr.Instance.GetCombatSetUpCenterPosByIndex(aiControl.setUpPos, initPosIndex, 1, 1, isRowDir, true) with { Y = posY };
        (aiControl.rideAnimator.OrNull()?.Transform ?? aiControl.Transform).Position = place;
    }

    static SetPosPusInfo ReadSetUp(E_SceneType type)
    {
        using var row = Util.CallMethod("CombatManager.GetSetUpPosInfo", type, LuaHelper.GetSceneManager()!.sceneID)?[0] as LuaTable;
        return SetPosPusInfo.Read(row);
    }
}
