namespace Client;

// What is seen of him beside his model: the view over his head, what he says, the light in which he sits.
public sealed partial class PlayerUnitCtrl
{
    const string HealingLight = "fx_NadisAcupoint", RestingLight = "fx_NadisAcupoint_02";

    static readonly Vector3 LightPlace = new(0.011f, 0.695f, 0.474f);

    /// <summary>Of these only a few talk at the same time.</summary>
    bool IsLimitTalkUnit => PlayerUnitData?.unitType is E_UnitType.Player or E_UnitType.Robot;

    static string? LightOf(E_AIType aiType) => aiType switch
    {
        E_AIType.Healing => HealingLight,
        E_AIType.DaZuo => RestingLight,
        _ => null,
    };

    /// <summary>The row of "ServerParameter" with what he says during an activity; 0 for nothing.</summary>
    internal static int GetAIDialogId(E_AIType aiType) => aiType < E_AIType.SpecAI
        ? Activity.Of(aiType).Talk
        : Util.CallMethod("PlayerAIManager.GetAIDialogId", (sbyte)aiType) is [double row, ..] ? (int)row : 0;

    /// <summary>Takes the view from over his head.</summary>
    /// <param name="value">He goes away, and the scripts are told where.</param>
    [ByName]
    public void OnHideHeadInfo(bool value)
    {
        if (value && curExcuteAI != E_AIType.ExperRisk && PlayerUnitData is { } record)
            Util.CallMethod("PlayerAIManager.GoToTargetScene", (int)curExcuteAI, record.name, record.tempId, 0, Uid);
        Heads.HideHeadInfo(Uid);
    }

    /// <summary>For trees and scripts: he rests where he is shown, without a tree.</summary>
    [ByName]
    public void OnBehaviourDisable()
    {
        BehaviourTreeOwner?.StopTree();
        if (PlayerUnitData is not { } record || LightOf(curExcuteAI) == null || !IsInTargetScene(curExcuteAI))
            return;
        CheckExcuteAIFX();
        if (curExcuteAI == E_AIType.DaZuo)
        {
            PutAt(QVAIUtil.GetRandomDaZuoPos());
            Transform.LocalEuler = Vector3.Zero;
        }
        else if (Heads.TryGetHeadInfo(Uid, out var view))
        {
            view.HideTitle();
        }
        else
        {
            PersonModel.GetOrCreateHeadUnit(Object, record)?.InitInfo(Uid, record, 0.4f);
        }
    }

    /// <summary>Hangs the light on him in which people rest and heal.</summary>
    internal void CheckExcuteAIFX()
    {
        if (LightOf(curExcuteAI) is { } light && modelTran is { } model && model.Find(light) == null)
            HangLight(light);
    }

    void HangLight(string light)
    {
        LuaHelper.GetResManager()!.LoadPrefabAsync("BuildABs/Effect/" + light, light, loaded =>
        {
            if (loaded is not SceneObject copy)
                return;
            // another load of the same light may have been faster
            if (LightOf(curExcuteAI) != light || modelTran is not { } holder || holder.Find(light) != null)
            {
                copy.DestroyNow();
                return;
            }
            copy.Name = light;
            copy.Transform.SetParent(holder, keepWorld: false);
            copy.Transform.LocalPosition = LightPlace;
        });
    }

    /// <summary>Faces who serves him.</summary>
    internal void LookAtCreateNPC(E_AIType tempAIType)
    {
        if (tempAIType != E_AIType.Doorman)
            TurnTo(Minds.GetBuildMainNPCPos(tempAIType));
    }

    /// <summary>Ends a rest, whatever ended it.</summary>
    void StandUp()
    {
        if (modelTran is not { } model)
            return;
        animCom?.Set("bDazuo", false);
        model.Find(HealingLight)?.Object.DestroyNow();
        model.Find(RestingLight)?.Object.DestroyNow();
    }

    void ShowHead()
    {
        if (Heads.TryGetHeadInfo(Uid, out var view))
            view.Show();
    }

    void ShowHeadAtStart(PlayerData record, bool isNotInitInfo)
    {
        bool hasView = Heads.ContainsKey(Uid), talks = !isNotInitInfo && curExcuteAI != E_AIType.DaZuo;
        if (!hasView || !isNotInitInfo && !talks)
            CheckHeadInfo(talks);
        else if (talks && record.unitType != E_UnitType.Doorman)
            Heads.UpdateDialogInfo(Uid, GetAIDialogId(curExcuteAI), -1, IsLimitTalkUnit, false);
    }

    void CheckHeadInfo(bool showDialog)
    {
        if (modelTran is not { } model || PersonModel.GetOrCreateHeadUnit(model.Object, PlayerUnitData!) is not { } view)
            return;
        Heads.ShowTitle(Uid, PlayerUnitData!.boundaryLevel);
        if (showDialog)
            view.UpdateDialog(GetAIDialogId(curExcuteAI), 0, IsLimitTalkUnit, false);
    }

    /// <summary>Says one of the texts that a row of "ServerParameter" names.</summary>
    void Say(int row, float seconds)
    {
        if (row < 1)
            return;
        var tables = LuaHelper.GetDataTableManager()!;
        foreach (int[] range in tables.GetParameterEntries(row, 0, 1))
        {
            int text = range[0] < range[1] ? RandomUtil.GetRandom(range[0], range[1]) : range[0];
            Heads.UpdateSpecDialogInfo(Uid, tables.GetValueByTextTemplate(text), seconds, IsLimitTalkUnit, false);
        }
    }
}
