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
        public bool isEnemyDeadVanish, isDeadVanish;
        /// <summary>They walk in.</summary>
        public bool isSetUpPos;
        public float targetRotX, targetRotY, targetRotZ;
    }

    SetPosPusInfo? m_setPosPusInfo;

    /// <summary>Nothing before the first disciple of the scene stands at his place.</summary>
    public SetPosPusInfo? setPosPusInfo => m_setPosPusInfo;

    /// <param name="wait">In seconds.</param>
    public void DelayNotifyStartEnterCombat(float wait) => throw new NotImplementedException();

    public void NotifyStartEnterCombat() => throw new NotImplementedException();

    /// <summary>No first round follows a start of the fight that has just been called off.</summary>
    public void StopCalcuRoundDamage() => throw new NotImplementedException();

    /// <summary>Shows the units of the scene that were loaded ahead.</summary>
    public void InitPreSpawnData() => throw new NotImplementedException();

    /// <summary>Leads the disciples to the next wave.</summary>
    public void StartMoveWavePoint(int spacColum, int spacRow) => throw new NotImplementedException();

    /// <summary>Everybody cheers, or hangs his head.</summary>
    public void SetCombatEndUnitState(bool isVictory, bool isRobot, string victoryAnimName, string failureAnimName) =>
        throw new NotImplementedException();
}
