namespace Client;

// What the server says about a purchase or a rest. An answer that comes when he has begun something else leaves him alone.
public sealed partial class PlayerUnitCtrl
{
    const int SoldText = 307;
    const string Price = "<img src={0} width='46' height='54'/> ";

    /// <summary>Told once how the purchase went that the scripts have sent him to.</summary>
    LuaFunction? m_excuteSuccessFunc;
    E_AIType orderedPurchase;

    static string MoneyIcon => string.Format(Price, Packages.AddressOf("CommonPack", "icon_common_lingshi"));

    /// <summary>Seconds until he goes on.</summary>
    static int Pause => RandomUtil.GetRandom(3, 5);

    /// <summary>He has bought something: pays, thanks, and goes on.</summary>
    /// <param name="isSameIndoor">It happens where the player looks.</param>
    /// <param name="npcId">The template of who served him; below 0 for nobody.</param>
    public void ExcuteAIResultSuccess(E_AIType aiType, bool isSameIndoor, int npcId, int buyItemId, int costCurrencyCount)
    {
        if (!EndPurchase(aiType))
            return;
        var activity = Activity.Of(aiType);
        int pause = Pause;
        if (activity.IsPriceShown && IsInMainScene)
            ShowIncome(activity.Place, costCurrencyCount);
        if (isSameIndoor)
        {
            Say(activity.Thanks, pause);
            if (npcId >= 0 && FindPerson((uint)npcId) is { } seller)
                ShowTrade(aiType, seller, buyItemId, costCurrencyCount);
        }
        TellBuyer(aiType);
        CallLater(nameof(CheckExcuteNextAI), pause);
    }

    /// <summary>He gets nothing of what he wanted to buy: complains, and goes on.</summary>
    public void ExcuteAIResultFailure(E_AIType aiType)
    {
        if (!EndPurchase(aiType))
            return;
        if (IsInMainScene)
            Say(Activity.Of(aiType).Complaint, 3);
        TellBuyer(aiType);
        if (aiType == E_AIType.BuyXuanXingShi)
            CallLater(nameof(DelayRideMoveOutSchool), 1);
        else
            CallLater(nameof(CheckExcuteNextAI), Pause);
    }

    /// <summary>He has sold what he had found, and goes on.</summary>
    public void ExcuteSaleItemSuccess()
    {
        if (!EndPurchase(E_AIType.SaleItem))
            return;
        int pause = Pause;
        if (IsInMainScene)
            Heads.UpdateSpecDialogInfo(Uid, LuaHelper.GetDataTableManager()!.GetValueByTextTemplate(SoldText), pause, true, false);
        TellBuyer(E_AIType.SaleItem);
        CallLater(nameof(CheckExcuteNextAI), pause);
    }

    /// <summary>He is rested and goes on.</summary>
    [ByName]
    public void ExcuteDaZuoSuccess()
    {
        if (curExcuteAI == E_AIType.DaZuo)
            EndRest();
    }

    /// <summary>He is well again and goes on.</summary>
    public void ExcuteHealingSuccess()
    {
        if (PlayerUnitData is not { } record)
            return;
        record.healCompleteTime = 0;
        if (curExcuteAI == E_AIType.Healing)
        {
            Heads.ClearOtherName(Uid);
            Minds.RemoveHealPointByGo(Object);
            EndRest();
        }
        else if (record.aiType == E_AIType.Healing)
        {
            record.aiType = E_AIType.Ramble;
            Minds.ReqUpdatePlayState(Uid, E_AIType.Ramble, GameConst.MainSceneID);
        }
    }

    /// <summary>Sends him to a shop at once.</summary>
    /// <param name="func">Called when the result has come.</param>
    public void ExcuteForceBuyAI(E_AIType aiType, LuaFunction? func)
    {
        if (PlayerUnitData is not { } record)
            return;
        CancelCalls(nameof(CheckExcuteNextAI));
        StopExcuteAI();
        DestroyRide();
        ReqUpdatePlayerAIInfo(aiType, CurSceneID, false);
        ForgetBuyer();
        (m_excuteSuccessFunc, orderedPurchase) = (func, aiType);
        var place = Minds.GetBuildMainNPCPos(aiType) + new Vector3(Chance.Range(-2f, 2), 0, Chance.Range(1f, 3));
        Heads.StopDialogInfo(Uid);
        curExcuteAI = record.aiType = aiType;
        AddAICooldown(aiType);
        if (aiType != E_AIType.DaZuo && IsInMainScene)
            Heads.UpdateDialogInfo(Uid, GetAIDialogId(aiType), 1, true, false);
        InitSpawnPos();
        WithModel(() => ReLoadForceBuyAI(aiType, GameConst.MainSceneID, place));
    }

    void ReLoadForceBuyAI(E_AIType aiType, int targetSceneId, Vector3 moveTargetPos) => WithTree(E_AIType.ForceBuy, aiType, () =>
    {
        var board = BehaviourTreeOwner!.Tree!.LocalBoard;
        board.Set("GoToSceneID", 0);
        board.Set("CurSceneID", Scene.sceneID);
        board.Set("TargetSceneID", targetSceneId);
        board.Set("RambleCount", 2);
        board.Set("MoveTargetPos", moveTargetPos);
        board.Set("BuyAIType", (int)aiType);
        BehaviourTreeOwner.StartTree();
    });

    /// <summary>He has reached the shop that he was sent to.</summary>
    [ByName]
    public void OnForceBuyAIEnd(object? buyAIType)
    {
        StopExcuteAI();
        LookAtCreateNPC(curExcuteAI);
        if (!AskToBuy(curExcuteAI))
            CheckExcuteNextAI();
    }

    /// <summary>Asks the server, which answers later. False when there is nothing to buy or the shop is closed.</summary>
    bool AskToBuy(E_AIType aiType)
    {
        if (aiType is not (E_AIType.BuyWeapon or E_AIType.SaleItem) || !Minds.CheckCanExcuteAI(aiType))
            return false;
        hasAsked = true;
        Util.CallMethod("PlayerAIManager.ExcuteAI", Uid, (sbyte)aiType);
        return true;
    }

    /// <summary>A visitor's record says what he wants and what he pays.</summary>
    void BuyAsVisitor(PlayerData record)
    {
        if (record.coinCount < 1 || record.lastStageId == 0)
        {
            ExcuteAIResultFailure(curExcuteAI);
            return;
        }
        Util.CallMethod("PlayerAIManager.ExcuteAI", Uid, (sbyte)curExcuteAI, record.lastStageId, record.coinCount);
        ExcuteAIResultSuccess(curExcuteAI, IsInMainScene, Activity.Of(curExcuteAI).ShopNpc, (int)record.lastStageId, record.coinCount);
    }

    bool EndPurchase(E_AIType aiType)
    {
        if (curExcuteAI != aiType)
        {
            TellBuyer(aiType);
            return false;
        }
        StopExcuteAI();
        return true;
    }

    void EndRest()
    {
        StandUp();
        Minds.ReqUpdatePlayState(Uid, E_AIType.Ramble, GameConst.MainSceneID);
        OnExcuteAIEnd(null);
    }

    void ShowIncome(BUILDING_NAME_ID shop, int price)
    {
        foreach (var build in BuildDataMgr.Instance.GetBuildDataDict().Values)
        {
            if (!build.IsFunctionBuilding || build.buildTypeId != (int)shop)
                continue;
            if (HeadBuildInfoMgr.Instance.TryGetHeadInfo(build.uid ?? "", out var view))
                view.ShowAddNum($"{MoneyIcon}+{price}");
            return;
        }
    }

    /// <summary>What he has bought flies to him, and his money goes.</summary>
    void ShowTrade(E_AIType aiType, SceneObject seller, int item, int price)
    {
        if (aiType != E_AIType.LearSkill)
            Util.CallMethod("GuideManager.ShowGiveItem", item, OverHead(seller.Transform, 0.65f), OverHead(Transform, 0.9f));
        if (aiType != E_AIType.BuyXuanXingShi && Heads.TryGetHeadInfo(Uid, out var view))
            view.ShowAddNum($"{MoneyIcon}[color=#ff0000]-{price}[/color]");
    }

    static Vector2 OverHead(Transform person, float height)
    {
        var point = LuaHelper.GetPanelManager()!.WorldToStagePoint(GameUtil.FindChild(person, "HeadPoint", true), height);
        return new Vector2(point.X, point.Y);
    }

    static SceneObject? FindPerson(uint tempId) =>
        World.AllTagged(GameConst.NpcTag).Find(person => person.Get<NpcCombatCtrl>()?.unitData.tempId == tempId);

    void TellBuyer(E_AIType aiType)
    {
        if (aiType != orderedPurchase || m_excuteSuccessFunc is not { } told)
            return;
        m_excuteSuccessFunc = null;
        using (told)
            told.Call();
    }

    void ForgetBuyer()
    {
        m_excuteSuccessFunc?.Dispose();
        m_excuteSuccessFunc = null;
    }
}
