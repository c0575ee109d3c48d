/*
 * Copies the skill table of the scripts into QVConfigMgr when the first StartPreLoadModel arrives.
 * InitConfig walks the rows, ReadSkill turns each one that is not passive into a UnitSkillData,
 * and ToInt and ToFloat read its numbers.
 */
namespace Client;

public sealed partial class DataTableManager
{
    const string SkillTable = "SkillNewTemplate";
    const int KindMask = 0xff;

    readonly Listeners listeners = new();

    protected override void OnFirstFrame() => listeners.On<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        listeners.End();
    }

    /// <summary>The first scene that loads its models needs the skills; the table does not change after that.</summary>
    void OnStartPreLoadModel(int sceneId)
    {
        // Comes before End, so that a load that throws leaves the handler in place for the next
        // broadcast. A missing table does not throw: it gives no rows, and listening ends all the
        // same.
        InitConfig();
        listeners.End();
    }

    /// <summary>Takes over the skills that units use themselves; passive ones stay with the scripts.</summary>
    void InitConfig()
    {
        using var skills = GetAllData(SkillTable);
        foreach (var (id, row) in skills?.Pairs() ?? [])
        {
            if (row is not LuaTable fields)
                continue;
            // Each row is a reference into the scripts, released here once its values are copied.
            using (fields)
            {
                // Only the low eight bits name the kind: 259 (0x103) counts as 3. The test for
                // passive skills needs the masked value.
                int kind = ToInt(fields, "iSkillType") & KindMask;
                if (kind != (int)E_SkillType.Passive)
                    QVConfigMgr.Instance.AddSkillData(Convert.ToInt32(id), ReadSkill(Convert.ToInt32(id), (E_SkillType)kind, fields));
            }
        }
    }

    static UnitSkillData ReadSkill(int id, E_SkillType kind, LuaTable row) => new()
    {
        skillId = id,
        nodeId = ToInt(row, "iNodeId"),
        startTime = ToFloat(row, "iStartTime"),
        cooldownTime = ToFloat(row, "iCooldown"),
        castTime = ToFloat(row, "iCastTime"),
        skillType = kind,
        hurtData = new SkillHurtData
        {
            targetType = (E_SkillTargetType)ToInt(row, "iSkillTarget"),
            hurtType = (E_SkillHurtType)ToInt(row, "iSkillHurtType"),
            skillHurtCoe1 = ToFloat(row, "fSkillHurtCoefficient1"),
            skillHurtCoe2 = ToFloat(row, "fSkillHurtCoefficient2"),
        },
        isCanBreak = ToInt(row, "iBreak") == 1,
        atkDistance = ToInt(row, "fDistance"),
        animName = row.Get<string?>("sSkillAnimator") ?? "",
    };

    /// <summary>A missing number counts as 0; halves go to the even number.</summary>
    static int ToInt(LuaTable row, string field) => (int)Math.Round(row.Get<double?>(field) ?? 0);

    static float ToFloat(LuaTable row, string field) => (float)(row.Get<double?>(field) ?? 0);
}
