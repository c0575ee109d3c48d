namespace Client;

// What the server says of a disciple, as the scripts hand it over.
partial class PlayerData
{
    /// <summary>The server's record; what is missing reads as 0.</summary>
    internal void ReadRecord(LuaTable record)
    {
        (uid, tempId, name, secondName) = (record.Text("m_coatard_uuid"), Id("id"), record.Text("m_coatard_name"), record.Text("m_coatard_second_name"));
        (level, exp, strength) = (Whole("level"), record.Get<ulong?>("m_coatard_exp") ?? 0, Whole("strength"));
        (boundaryLevel, schoolType, appointPosition) = (Small("boundary_level"), Small("school_type"), Small("appoint_position"));
        (aiType, excuteTime, curSceneId) = ((E_AIType)Small("ai_type"), Id("ai_starttime"), Whole("mapid"));
        (healCompleteTime, fightValue, coinCount) = (Id("heal_completetime"), Long("fightvalue"), Whole("coin_cnt"));
        (spellpointCnt, spellpointCompletetime, fairymagicCnt) = (Whole("spellpoint_cnt"), Id("spellpoint_completetime"), Whole("fairymagic_cnt"));
        (lastStageId, recoverTimes, animalId) = (Id("last_stageid"), Whole("recover_times"), Id("animal_id"));

        attribute.coatardFinalSilveroutput = Long("final_silveroutput");
        attribute.coatardFinalLingguoutput = Long("final_lingguoutput");
        attribute.coatardFinalLingguconsume = Long("final_lingguconsume");
        attribute.coatardFinalKnockrate = record.Number("m_coatard_final_knockrate");
        attribute.coatardFinalKnockvalue = record.Number("m_coatard_final_knockvalue");
        finalAttrQualitySum = Whole("final_attrqualitysum");
        (coatardAddperSkill1Id, coatardAddperSkill2Id) = (Id("addper_skill1_id"), Id("addper_skill2_id"));
        (coatardAddperSkill3Id, coatardAddperSkill4Id, coatardAddperSkill5Id) = (Id("addper_skill3_id"), Id("addper_skill4_id"), Id("addper_skill5_id"));

        normalBattleTodayState = record["m_coatard_normalbattle_todaystate"] is true;
        revengeBattleTodayState = record["m_coatard_revengebattle_todaystate"] is true;
        revengeBattleRecoverTimes = Whole("revengebattle_recovertimes");
        (m_coatard_last_expellroundid, m_coatard_expell_recover_times) = (Id("last_expellroundid"), Whole("expell_recover_times"));
        (lastGuildBattleId, guildBattleRecoverTimes) = (Id("last_guildbattleid"), Whole("guildbattle_recover_times"));
        coatardLastSchoolparty = Id("last_schoolparty");

        int Whole(string key) => record.Whole("m_coatard_" + key);
        sbyte Small(string key) => record.Get<sbyte?>("m_coatard_" + key) ?? 0;
        uint Id(string key) => record.Get<uint?>("m_coatard_" + key) ?? 0;
        long Long(string key) => record.Get<long?>("m_coatard_" + key) ?? 0;
    }

    /// <summary>Takes over what the server says of him. What he does, his strength and his team are another matter.</summary>
    internal void Update(PlayerData news)
    {
        (name, secondName, tempId, raceType) = (news.name, news.secondName, news.tempId, news.raceType);
        (level, exp, boundaryLevel, schoolType) = (news.level, news.exp, news.boundaryLevel, news.schoolType);
        (curSceneId, excuteTime, healCompleteTime) = (news.curSceneId, news.excuteTime, news.healCompleteTime);
        (fightValue, coinCount, appointPosition, mountModelId) = (news.fightValue, news.coinCount, news.appointPosition, news.mountModelId);
        (spellpointCnt, spellpointCompletetime, fairymagicCnt) = (news.spellpointCnt, news.spellpointCompletetime, news.fairymagicCnt);
        (lastStageId, recoverTimes, animalId) = (news.lastStageId, news.recoverTimes, news.animalId);

        attribute.coatardFinalSilveroutput = news.CoatardFinalSilveroutput;
        attribute.coatardFinalLingguoutput = news.CoatardFinalLingguoutput;
        attribute.coatardFinalLingguconsume = news.CoatardFinalLingguconsume;
        attribute.coatardFinalKnockrate = news.CoatardFinalKnockrate;
        attribute.coatardFinalKnockvalue = news.CoatardFinalKnockvalue;
        finalAttrQualitySum = news.finalAttrQualitySum;
        (coatardAddperSkill1Id, coatardAddperSkill2Id) = (news.coatardAddperSkill1Id, news.coatardAddperSkill2Id);
        (coatardAddperSkill3Id, coatardAddperSkill4Id) = (news.coatardAddperSkill3Id, news.coatardAddperSkill4Id);
        coatardAddperSkill5Id = news.coatardAddperSkill5Id;

        (normalBattleTodayState, revengeBattleTodayState) = (news.normalBattleTodayState, news.revengeBattleTodayState);
        revengeBattleRecoverTimes = news.revengeBattleRecoverTimes;
        (m_coatard_last_expellroundid, m_coatard_expell_recover_times) = (news.m_coatard_last_expellroundid, news.m_coatard_expell_recover_times);
        (lastGuildBattleId, guildBattleRecoverTimes) = (news.lastGuildBattleId, news.guildBattleRecoverTimes);
        coatardLastSchoolparty = news.coatardLastSchoolparty;
    }
}
