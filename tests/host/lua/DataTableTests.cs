namespace Tests.Lua;

public class DataTableTests : CodeTest
{
    static DataTableManager Tables => LuaHelper.GetDataTableManager()!;

    public DataTableTests()
    {
        PackCode("lua.logic", ("DataTableManager", File.ReadAllText($"{Repository.Content}/scripts/Logic/DataTableManager.lua")));
        PackCode("lua.clienttexttemplate", ("ClientTextTemplate", "return { [7] = { szMsgContent = '你好' } }"));
        PackCode("lua.unit", ("Unit", "return { [3] = { nModelId = 2.5, music = { 'a', 'b' }, deep = { x = { y = { 5 } } } } }"));
        PackCode("lua.skillnewtemplate", ("SkillNewTemplate", """
            return {
              { iSkillType = 1, fDistance = 2.5, iBreak = 1, iCooldown = 1500, iSkillTarget = 8, iSkillHurtType = 2, sSkillAnimator = 'skill_01' },
              { iSkillType = 2 },
              { iSkillType = 256, fDistance = 3.5 },
            }
            """));
        StartScripts("function Main() end", "lua.logic");
        Lua.DoFile("Logic/DataTableManager");
    }

    [Fact]
    public void Rows_are_read_by_id_and_table()
    {
        using (var row = Tables.GetData(3, "Unit")!)
            Assert.Equal(2, row.Get<int>("nModelId"));
        using (var music = Tables.GetData(3, "Unit", "music")!)
            Assert.Equal(["a", "b"], music.ToArray()!);
        using (var deep = Tables.GetDeepData(3, "Unit", "deep", "x", "y")!)
            Assert.Equal(5, deep.Get<int>(1));
        Assert.Equal("你好", Tables.GetValueByTextTemplate(7));
        Assert.Equal(3, Tables.GetDataCount("SkillNewTemplate"));
        Assert.Empty(Errors);

        Assert.Null(Tables.GetData(4u, "Unit"));
        Assert.Null(Tables.GetDeepData(3, "Unit", "deep", "nope", "y"));
        Assert.Equal("", Tables.GetValueByTextTemplate(8));
        Assert.Null(Tables.GetAllData("Nope"));
        Assert.Equal(0, Tables.GetDataCount("Nope"));
    }

    [Fact]
    public void Skills_are_taken_over_once_before_the_first_scene()
    {
        App.RunFrames(1);
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 101);
        var skill = QVConfigMgr.Instance.GetSkillData(1)!;
        Assert.Equal((2, true, 1500f, E_SkillTargetType.Enemy, "skill_01"),
            (skill.atkDistance, skill.isCanBreak, skill.cooldownTime, skill.hurtData!.targetType, skill.animName));
        Assert.Null(QVConfigMgr.Instance.GetSkillData(2));
        Assert.Equal((4, E_SkillType.None, ""), (QVConfigMgr.Instance.GetSkillData(3)!.atkDistance, QVConfigMgr.Instance.GetSkillData(3)!.skillType, QVConfigMgr.Instance.GetSkillData(3)!.animName));

        Lua.DoString("require('Tables.SkillNewTemplate')[4] = { iSkillType = 1 }");
        Assert.Equal(4, Tables.GetDataCount("SkillNewTemplate"));
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 101);
        Assert.Null(QVConfigMgr.Instance.GetSkillData(4));
    }
}
