namespace Client;

/// <summary>What the scripts decide about names, numbers and hints over units and buildings.</summary>
static partial class Util
{
    /// <summary>Takes the eleven switches in their order; views made from now on follow them.</summary>
    [LuaBound]
    public static void InitGameConstDefine(LuaTable? data)
    {
        using (data)
        {
            if (data?.ToArray() is not { Length: >= 11 } values)
                return;
            GameConst.isBattleShowUnitName = Convert.ToBoolean(values[0]);
            GameConst.isBattleShowEnemyName = Convert.ToBoolean(values[1]);
            GameConst.isMainShowUnitName = Convert.ToBoolean(values[2]);
            GameConst.isPayavisitShowUnitName = Convert.ToBoolean(values[3]);
            GameConst.isMainShowOutDiscipleName = Convert.ToBoolean(values[4]);
            GameConst.isMainShowDoormanName = Convert.ToBoolean(values[5]);
            GameConst.isMainShowFuShenName = Convert.ToBoolean(values[6]);
            GameConst.isPayavisitShowFuShenName = Convert.ToBoolean(values[7]);
            GameConst.maxUnitTalkCnt = Convert.ToInt16(values[8]);
            GameConst.unitTalkDuration = Convert.ToInt16(values[9]);
            GameConst.isOpenFuShen = Convert.ToBoolean(values[10]);
        }
    }

    /// <summary>How the numbers of fights look: shortened damage, and percents in the bars of both sides.</summary>
    [LuaBound]
    public static void InitSetBattleConfig(bool isFormatDamage, bool isEnemyBarShowPercent, bool isPlayerBarShowPercent) =>
        (GameConst.isFormatDamage, GameConst.isEnemyBarShowPercent, GameConst.isPlayerBarShowPercent) =
            (isFormatDamage, isEnemyBarShowPercent, isPlayerBarShowPercent);

    /// <summary>Adds a line to the news of the school.</summary>
    [LuaBound]
    public static void NotifyGameLogRefresh(string content) => MsgEvent.Broadcast(Event_Name.OnGameLogRefresh, content);

    /// <summary>Always goes there little by little.</summary>
    [LuaBound]
    public static void SetCameraZoom(int amount, bool isTween) => CameraController.Instance?.SetCameraZoom(amount, true);
}
