namespace Client;

/// <summary>What kind of fighter a disciple is.</summary>
[LuaBound]
public enum E_RaceType : sbyte
{
    Unknown = -1, None = 0, SwordGod = 1, SunFighter = 2, MoonRanger = 3, PeralGod = 4, Arcane = 5, GF = 6,
}

/// <summary>A disciple: who he is, what he does, how strong he is, and the counters that the scripts show.</summary>
[LuaBound]
public partial class PlayerData : UnitData, ICloneable
{
    /// <summary>Kept for the scripts.</summary>
    public int gridIndex;
    /// <summary>What he is to do. PlayerUnitCtrl.curExcuteAI says what he does.</summary>
    public E_AIType aiType;
    /// <summary>His post in the school.</summary>
    public sbyte appointPosition;
    public E_RaceType raceType;
    /// <summary>Server time at which he is well again; 0 when he is.</summary>
    public uint healCompleteTime;
    /// <summary>Server time at which his activity began; 0 for none yet.</summary>
    public uint excuteTime;
    /// <summary>How rested he is: from 60 on he needs no rest.</summary>
    public int strength;
    public ulong exp;
    /// <summary>How far he has come in his studies.</summary>
    public sbyte boundaryLevel;
    /// <summary>With 2, a closed shop does not send him on an adventure instead.</summary>
    public sbyte schoolType;
    /// <summary>For a visitor who buys, the price.</summary>
    public int coinCount;
    /// <summary>Where his activity takes place.</summary>
    public int curSceneId;
    /// <summary>The server has just sent him; his first activity takes up where the server left him.</summary>
    public bool isInitOnline;
    /// <summary>How strong he is in fights.</summary>
    public long fightValue;
    /// <summary>What he can do in a fight.</summary>
    public int[]? skillIds;
    /// <summary>He belongs to a team.</summary>
    public bool isExistTeam;
    /// <summary>The model that he rides; 0 for none.</summary>
    public int mountModelId;
    /// <summary>His strength in single numbers, without buffs.</summary>
    public QVAttribute attribute = CObjectPool<QVAttribute>.CreateObject();
    /// <summary>What buffs add.</summary>
    public QVAttribute addBuffAtt = CObjectPool<QVAttribute>.CreateObject();
    /// <summary>Points that he can spend on skills.</summary>
    public int spellpointCnt;
    /// <summary>Server time at which he gets the next of these points.</summary>
    public uint spellpointCompletetime;
    /// <summary>A doorman keeps the building here that he serves, a visitor who buys the item.</summary>
    public uint lastStageId;
    /// <summary>Kept for the scripts, like the counts for single kinds of battle: how often he has recovered.</summary>
    public int recoverTimes;
    /// <summary>Empty for those without one.</summary>
    public string secondName = "";
    /// <summary>A count of the server; kept for the scripts.</summary>
    public int fairymagicCnt;
    /// <summary>His spirit animal; 0 for none.</summary>
    public uint animalId;
    /// <summary>How well he is gifted, added up by the server.</summary>
    public int finalAttrQualitySum;
    /// <summary>How he stands today with these two kinds of battle, as the server sees it; kept for the scripts.</summary>
    public bool normalBattleTodayState, revengeBattleTodayState;
    /// <summary>As recoverTimes, for battles of revenge.</summary>
    public int revengeBattleRecoverTimes;
    /// <summary>The guild battle that he was last in; 0 for none.</summary>
    public uint lastGuildBattleId;
    /// <summary>As recoverTimes, for guild battles.</summary>
    public int guildBattleRecoverTimes;
    /// <summary>The banquet that he was last at; 0 for none.</summary>
    public uint coatardLastSchoolparty;
    /// <summary>The last round of an expulsion that he was in; 0 for none.</summary>
    public uint m_coatard_last_expellroundid;
    /// <summary>As recoverTimes, for expulsions.</summary>
    public int m_coatard_expell_recover_times;
    /// <summary>Skills that raise one of his values by a percentage; 0 for none.</summary>
    public uint coatardAddperSkill1Id, coatardAddperSkill2Id, coatardAddperSkill3Id, coatardAddperSkill4Id, coatardAddperSkill5Id;
    /// <summary>Kept for the scripts.</summary>
    public bool isTeamIgnoreSpecAI;
    /// <summary>He rides into fights.</summary>
    public bool isRideCombat;
    /// <summary>In a fight, the bar over his head shows percents.</summary>
    public bool isShowPercentBar;
    /// <summary>He waits for the player to give him something, and joins no team meanwhile.</summary>
    public bool isHasHandleNeed;
    /// <summary>What StartHP was set to; 0 or less leaves it to fightValue.</summary>
    public long m_startHP;

    public PlayerData() => unitType = E_UnitType.Player;

    /// <summary>Silver that he earns; when schools meet, it counts as strength.</summary>
    public long CoatardFinalSilveroutput => attribute.coatardFinalSilveroutput;
    /// <summary>Grain that he brings in; when schools meet, it counts as strength.</summary>
    public long CoatardFinalLingguoutput => attribute.coatardFinalLingguoutput;
    /// <summary>Also what one blow takes off, of his to a monster and of a monster's to him.</summary>
    public long CoatardFinalLingguconsume => attribute.coatardFinalLingguconsume;
    /// <summary>Kept for the scripts: how likely his blows are heavy ones, and by how much.</summary>
    public float CoatardFinalKnockrate => attribute.coatardFinalKnockrate;
    /// <summary>See CoatardFinalKnockrate.</summary>
    public float CoatardFinalKnockvalue => attribute.coatardFinalKnockvalue;

    /// <summary>Life with which he goes into a fight.</summary>
    public long StartHP
    {
        get => m_startHP > 0 ? m_startHP : fightValue;
        set => m_startHP = value;
    }

    /// <summary>Takes these skills in place of those before; a text has commas between the ids.</summary>
    public void AddSkills(string skillIdStrs) => skillIds = SkillList.Read(skillIdStrs, skillIds);

    public void AddSkills(int[] skillIds) => this.skillIds = skillIds;

    /// <summary>For use again. Who he is stays, as do the counters of guild, party and expulsion.</summary>
    public void ClearData()
    {
        (aiType, raceType, appointPosition, boundaryLevel, schoolType) = (E_AIType.None, E_RaceType.None, 0, 0, 0);
        (healCompleteTime, excuteTime, spellpointCompletetime, lastStageId, animalId) = (0, 0, 0, 0, 0);
        gridIndex = strength = coinCount = curSceneId = mountModelId = spellpointCnt = recoverTimes = 0;
        fairymagicCnt = finalAttrQualitySum = revengeBattleRecoverTimes = 0;
        (exp, fightValue, m_startHP, skillIds, secondName) = (0, 0, 0, null, "");
        isInitOnline = isExistTeam = normalBattleTodayState = revengeBattleTodayState = false;
        isTeamIgnoreSpecAI = isRideCombat = isShowPercentBar = isHasHandleNeed = false;
        attribute.ResetData();
        addBuffAtt.ResetData();
    }

    /// <summary>The end of the record.</summary>
    public void Destroy()
    {
        QVAttribute.GiveBack(ref attribute);
        QVAttribute.GiveBack(ref addBuffAtt);
        ClearData();
    }

    public override string ToString() =>
        "弟子uuid:" + uid + "   名称：" + name + " 当前等级：" + level + " 位于哪个场景：" + curSceneId + "  座鸡：" + mountModelId;

    /// <summary>Who he is and how strong; not what he does.</summary>
    public virtual object Clone()
    {
        var copy = new PlayerData
        {
            uid = uid, tempId = tempId, name = name, excuteTime = excuteTime, strength = strength, exp = exp, level = level,
            boundaryLevel = boundaryLevel, schoolType = schoolType, coinCount = coinCount, fightValue = fightValue,
            spellpointCnt = spellpointCnt, spellpointCompletetime = spellpointCompletetime,
        };
        attribute.CopyFactorsTo(copy.attribute);
        return copy;
    }
}

/// <summary>A disciple of another school, whom the program plays.</summary>
[LuaBound]
public class RobotData : PlayerData
{
    // What he carries, for the scripts.
    /// <summary>Kept for the scripts.</summary>
    public uint weaponId, protectId, trumpId;

    public RobotData() => unitType = E_UnitType.Robot;
}
