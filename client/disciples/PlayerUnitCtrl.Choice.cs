using System.Collections;

namespace Client;

// What comes next.
public sealed partial class PlayerUnitCtrl
{
    /// <summary>Weaker ones do not leave the school, and only stronger ones join a team that happens to gather.</summary>
    const int TooWeak = 4, LooksForTeams = 11;

    /// <summary>Activities that players give him to do, and he never chooses.</summary>
    static bool IsNeverChosen(E_AIType aiType) =>
        aiType is E_AIType.BuyProtect or E_AIType.BuyTrump or E_AIType.BuyPet or E_AIType.BuyElixir;

    /// <summary>Chooses the next activity and begins it. Whoever gathers for an adventure goes on gathering.</summary>
    [ByName]
    public void CheckExcuteNextAI()
    {
        m_isLoopCurAI = false;
        if (PlayerUnitData is not { } record || Scene.sceneType is not (E_SceneType.Main or E_SceneType.Indoor)
            || curExcuteAI == E_AIType.JoinTeam)
            return;
        if (record.unitType == E_UnitType.OutPlayer)
        {
            DelayRideMoveOutSchool();
            return;
        }
        if (memory.IsHasQueExcuteAI())
            Begin(record, NextInSequence());
        else if (ChooseFreely(record) is { } choice)
            Begin(record, choice);
    }

    /// <summary>Gets ready for an activity and begins it, or something else when it is not possible.</summary>
    /// <param name="isCheckPrev">After a purchase he goes back to the school first.</param>
    internal void CheckPrevAI(E_AIType tempAiType, bool isCheckPrev)
    {
        if (PlayerUnitData is not { } record)
            return;
        if (record.isHasHandleNeed && tempAiType is E_AIType.ExperRisk or E_AIType.JoinTeam)
            tempAiType = Pastime();
        // every adventure begins with a team
        if (tempAiType == E_AIType.ExperRisk)
            tempAiType = E_AIType.JoinTeam;
        if (tempAiType == E_AIType.JoinTeam && (!Minds.IsOpenAI(E_AIType.JoinTeam) || record.isExistTeam || teamId > LastPreviewTeam))
        {
            if (teamId < 0)
                TeamMembers.LookUp(this, record);
            tempAiType = Pastime();
        }
        Prepare(record, tempAiType, isCheckPrev);
    }

    internal Routine? StartDelayCheckPrevAI(E_AIType tempAiType, bool isCheckPrev, float delay)
    {
        return StartRoutine(Later());

        IEnumerator Later()
        {
            yield return new WaitSeconds(delay);
            CheckPrevAI(tempAiType, isCheckPrev);
        }
    }

    /// <summary>Lets an activity rest for as long as his strength asks for.</summary>
    internal void AddAICooldown(E_AIType aiType)
    {
        if (PlayerUnitData != null)
            memory.AddAICooldown(aiType, Minds.GetAITempCoolTime(PlayerUnitData.strength, aiType));
    }

    /// <summary>Plans what he does after an adventure: sell what he has found, then what the scripts say.</summary>
    internal void ResetSequeExcuteAI()
    {
        bool sells = IsHasRiskItem() && Minds.CheckCanExcuteAI(E_AIType.SaleItem);
        var wishes = new List<E_AIType>();
        if (Util.CallMethod("PlayerAIManager.GetSequeExcuteAI", Uid) is [LuaTable list, ..])
        {
            using (list)
            {
                foreach (object? wish in list.ToArray() ?? [])
                    wishes.Add((E_AIType)Convert.ToInt32(wish));
            }
        }
        memory.SetSequence(sells ? E_AIType.SaleItem : null, wishes.ToArray());
    }

    bool IsHasRiskItem() => Util.CallMethod("PlayerAIManager.IsHasRiskItem", Uid) is [true, ..];

    E_AIType NextInSequence()
    {
        while (memory.IsHasQueExcuteAI())
        {
            if (memory.TryDeqSequeExcuteAI(out var next) && Minds.CheckCanExcuteAI(next))
                return next;
        }
        curExcuteAI = E_AIType.None;
        return E_AIType.Ramble;
    }

    /// <summary>Nothing when he has joined a team instead.</summary>
    E_AIType? ChooseFreely(PlayerData record)
    {
        var drawn = Draw(record, memory.GetCooldownAIList());
        if (drawn == E_AIType.ExperRisk)
            return record.strength <= TooWeak ? E_AIType.Ramble : drawn;
        bool looksForTeam = curExcuteAI != E_AIType.Healing && prevExcuteAI != E_AIType.ExperRisk && record.strength >= LooksForTeams
            && teamId < 0 && !record.isExistTeam && Minds.IsOpenAI(E_AIType.JoinTeam);
        if (!looksForTeam || !IsMatchingTeam(Store.GetAllFreeTeam(true)))
            return drawn;
        CurSceneID = GameConst.MainSceneID;
        return null;
    }

    static E_AIType Draw(PlayerData record, List<E_AIType> resting) =>
        QVAIUtil.GetRandomAIByStrength(Minds.GetAICoolDataList(record.strength, resting, out int deducted), deducted);

    void Begin(PlayerData record, E_AIType choice)
    {
        if (choice == E_AIType.None || IsNeverChosen(choice))
            choice = E_AIType.Ramble;
        record.excuteTime = 0;
        if (choice == curExcuteAI)
        {
            record.aiType = choice;
            StartExcuteAI(false);
            return;
        }
        prevExcuteAI = curExcuteAI;
        if (!Minds.IsOpenAI(choice))
        {
            AddAICooldown(choice);
            choice = E_AIType.Ramble;
        }
        if (!IsInMainScene)
            PutAt(QVAIUtil.GetTargetInitSpawnPos(E_AIType.Ramble));
        CheckPrevAI(choice, true);
    }

    /// <summary>Something to do in place of an adventure.</summary>
    E_AIType Pastime() =>
        prevExcuteAI != E_AIType.Ramble ? E_AIType.Ramble : Chance.Range(0, 2) == 0 ? E_AIType.Dancing : E_AIType.PlaySword;

    void Prepare(PlayerData record, E_AIType aiType, bool isCheckPrev)
    {
        StopExcuteAI();
        if (!IsInMainScene)
        {
            record.curSceneId = CurSceneID = GameConst.MainSceneID;
            ShowModel(false);
            StartCheckExcuteAI(aiType);
            return;
        }
        if (aiType == E_AIType.JoinTeam
            || isCheckPrev && prevExcuteAI is E_AIType.BuyWeapon or E_AIType.SaleItem or E_AIType.BuyXuanXingShi)
            CurSceneID = GameConst.MainSceneID;
        if (modelTran != null)
            Appear(aiType);
        else
            FetchModel(aiType);
    }

    void FetchModel(E_AIType aiType) => WithModel(() => Appear(aiType));

    void Appear(E_AIType aiType)
    {
        ShowModel(true);
        ShowHead();
        if (aiType is not (E_AIType.ExperRisk or E_AIType.JoinTeam) && !isRiding)
            DiscipleNeeds.Check(Uid);
        StartCheckExcuteAI(aiType);
    }
}
